#pragma once
#include "engine/scene/World.h"
#include "engine/sound/SoundClip.h"

namespace engine {

// Plays one clip at a time. Fields may change while it plays. Main thread only.
// It keeps time on the engine's own clock, so it also "plays" where there is no sound device, and in tests.
class AudioSource {
 public:
  AudioSource() = default;
  AudioSource(const AudioSource&) = delete;
  ~AudioSource() { Stop(); }

  SoundClip clip;
  float volume = 1;
  float pitch = 1;     // also the speed; below 0 plays forward all the same
  float pan = 0;       // -1 left to 1 right
  int priority = 128;  // 0 is heard last to be dropped when too many sounds play, 256 first
  bool mute = false;
  bool loop = false;

  void Play();  // from the start
  void Stop();
  bool IsPlaying() const { return playing; }
  double Time() const { return time; }  // seconds into the clip

 private:
  friend class Mixer;
  bool playing = false;
  double time = 0;
};

}  // namespace engine
