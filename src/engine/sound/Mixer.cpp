#include "engine/sound/Mixer.h"

#include "engine/scene/World.h"
#include "engine/sound/Speaker.h"

namespace engine {

void Voice::Play() {
  Stop();
  playing = true;
  time = 0;
  Mixer::Shared().Start(this);
}

void Voice::Stop() {
  if (playing) Mixer::Shared().End(this, true);
}

Mixer& Mixer::Shared() {
  static Mixer& shared = *new Mixer;
  return shared;
}

Mixer::Mixer() : speaker(Speaker::Open()) {
  // Voices may end later than this, but a clip still being read mustn't reach for a device that is gone.
  std::atexit([] { Shared().speaker.reset(); });
}
Mixer::~Mixer() = default;

void Mixer::SetPaused(bool now) {
  paused = now;
  if (paused) heard = 0;
  if (speaker) speaker->SetPaused(now);
}

void Mixer::Start(Voice* voice) {
  voices.push_back(voice);
  Started.Raise(*voice);
  World::Current().Motion.Subscribe(this, &Mixer::Advance);
}

void Mixer::End(Voice* voice, bool atOnce) {
  voice->playing = false;
  std::erase(voices, voice);
  if (speaker) speaker->End(*voice, atOnce);
}

void Mixer::Advance() {
  if (paused) return;
  double step = Time().realDelta;
  float power = 0;
  std::vector<Voice*> ended;
  for (Voice* voice : voices) {
    float now = speaker ? speaker->Hear(*voice, voice->mute ? 0 : voice->volume) : 0;
    power += now * now;
    voice->time += step * std::abs(voice->pitch);
    double length = voice->clip.Length();
    if (voice->time < length) continue;
    if (voice->loop && length > 0) voice->time = std::fmod(voice->time, length);
    else ended.push_back(voice);
  }
  heard = std::sqrt(power);
  for (Voice* voice : ended) End(voice, false);
}

}  // namespace engine
