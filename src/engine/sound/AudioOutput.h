#pragma once
#include <future>
#include <memory>

#include "engine/sound/AudioSource.h"

namespace engine {

// Makes voices heard through OpenAL. Clips are decoded on threads of their own and kept; long ones only while they
// play.
class AudioOutput {
 public:
  // Beside the frames, as a sound server may take half a minute to answer. nullptr without a sound device.
  static std::future<std::unique_ptr<AudioOutput>> Open();
  ~AudioOutput();

  // Each frame, as long as it plays. Returns how loud it is at this moment of its clip, from 0 to 1.
  float Update(const AudioSource& audio, float loudness);
  void End(const AudioSource& audio, bool atOnce);  // or let the last moments run out
  void SetPaused(bool paused);
  bool IsConnected() const;  // false: its device is gone, such as headphones

 private:
  AudioOutput();
  struct State;
  std::unique_ptr<State> state;
};

}  // namespace engine
