#include "engine/sound/Mixer.h"

#include <cstdlib>

#include "engine/base/Log.h"
#include "engine/scene/World.h"
#include "engine/sound/AudioOutput.h"

namespace engine {

void AudioSource::Play() {
  Stop();
  playing = true;
  time = 0;
  Mixer::Shared().Start(this);
}

void AudioSource::Stop() {
  if (playing) Mixer::Shared().End(this, true);
}

Mixer& Mixer::Shared() {
  static Mixer& shared = *new Mixer;
  return shared;
}

Mixer::Mixer() : opening(AudioOutput::Open()) {
  // Voices may end later than this, but a clip still being read mustn't reach for a device that is gone. Nobody waits
  // for a sound server that doesn't answer.
  std::atexit([] {
    Mixer& shared = Shared();
    shared.output.reset();
    if (shared.opening.valid() && shared.opening.wait_for(std::chrono::seconds(1)) == std::future_status::ready)
      shared.opening.get().reset();
  });
}
Mixer::~Mixer() = default;

void Mixer::SetPaused(bool now) {
  paused = now;
  if (paused) heard = 0;
  if (output) output->SetPaused(now);
}

void Mixer::Start(AudioSource* audio) {
  audioSources.push_back(audio);
  Started.Raise(*audio);
  World::Current().Motion.Subscribe(this, &Mixer::Advance);
}

void Mixer::End(AudioSource* audio, bool atOnce) {
  audio->playing = false;
  std::erase(audioSources, audio);
  if (output) output->End(*audio, atOnce);
}

// Devices come and go: a headset that is taken off, a sound server that starts again.
void Mixer::KeepOutput() {
  if (opening.valid()) {
    if (opening.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return;
    output = opening.get();
    if (!output && !std::exchange(isTold, true)) MQLogger::Log("no sound device: sounds run silently");
    pause = output ? shortestPause : std::min(pause * 2, longestPause);
    looked = Time().real;
  }
  if (Time().real - looked < pause) return;
  looked = Time().real;
  if (output && output->IsConnected()) return;
  output.reset();
  opening = AudioOutput::Open();
}

void Mixer::Advance() {
  if (!paused) KeepOutput();  // else nobody hears what goes on
  double step = Time().realDelta;
  float power = 0;
  std::vector<AudioSource*> ended;
  for (AudioSource* audio : audioSources) {
    float now = output && !paused ? output->Update(*audio, audio->mute ? 0 : audio->volume) : 0;
    power += now * now;
    audio->time += step * std::abs(audio->pitch);
    double length = audio->clip.Length();
    if (audio->time < length) continue;
    if (audio->loop && length > 0) audio->time = std::fmod(audio->time, length);
    else ended.push_back(audio);
  }
  heard = std::sqrt(power);
  for (AudioSource* audio : ended) End(audio, false);
}

}  // namespace engine
