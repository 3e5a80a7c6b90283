#pragma once
#include "engine/base/Event.h"
#include "engine/sound/Voice.h"

namespace engine {

class Speaker;

// All voices that play.
class Mixer : public Owner {
 public:
  static Mixer& Shared();
  Mixer();
  ~Mixer() override;

  void SetPaused(bool paused);  // every voice stands still and goes on from there
  bool IsPaused() const { return paused; }
  Event<const Voice&> Started;
  static float Heard() { return heard; }  // how loud the client is now, from 0 to 1; any thread may ask

 private:
  friend class Voice;
  void Start(Voice* voice);
  void End(Voice* voice, bool atOnce);
  void Advance();  // once a frame, after all components have run

  static inline std::atomic<float> heard = 0;
  std::vector<Voice*> voices;
  bool paused = false;
  std::unique_ptr<Speaker> speaker;  // nullptr without a sound device
};

}  // namespace engine
