#pragma once
#include <atomic>
#include <future>
#include <memory>
#include <vector>

#include "engine/base/Event.h"
#include "engine/sound/AudioSource.h"

namespace engine {

class AudioOutput;

// All voices that play.
class Mixer : public Owner {
 public:
  static Mixer& Shared();
  Mixer();
  ~Mixer() override;

  void SetPaused(bool paused);  // every voice stands still and goes on from there
  bool IsPaused() const { return paused; }
  Event<const AudioSource&> Started;
  static float Loudness() { return heard; }  // how loud the client is now, from 0 to 1; any thread may ask

 private:
  friend class AudioSource;
  void Start(AudioSource* audio);
  void End(AudioSource* audio, bool atOnce);
  void Advance();  // once a frame, after all components have run
  void KeepOutput();

  static inline std::atomic<float> heard = 0;
  std::vector<AudioSource*> audioSources;
  bool paused = false;
  std::unique_ptr<AudioOutput> output;  // nullptr without a sound device
  std::future<std::unique_ptr<AudioOutput>> opening;
  static constexpr double shortestPause = 3, longestPause = 60;
  double looked = 0, pause = shortestPause;  // when it was last looked for, and seconds until it is again
  bool isTold = false;                       // that there is none
};

}  // namespace engine
