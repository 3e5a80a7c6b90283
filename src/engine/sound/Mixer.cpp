#include "engine/sound/Mixer.h"

#include <cstdlib>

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

Mixer::Mixer() : output(AudioOutput::Open()) {
  // Voices may end later than this, but a clip still being read mustn't reach for a device that is gone.
  std::atexit([] { Shared().output.reset(); });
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
  if (Time().real - looked < pause) return;
  looked = Time().real;
  const bool isThere = output && output->IsConnected();
  if (!isThere) {
    output.reset();
    output = AudioOutput::Open();
  }
  pause = output ? shortestPause : std::min(pause * 2, longestPause);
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
