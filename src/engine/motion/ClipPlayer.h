#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/motion/TweenAnimation.h"
#include "engine/scene/Component.h"

namespace engine {

// A clip as data: tweens, a row of pictures, or both, with marks on the way.
struct Clip {
  std::string name = field("name");
  float length = field("length", 0.0f);  // 0: as long as its tweens or pictures
  bool loop = field("loop", false);
  std::vector<TweenStep> tweens = field("tweens");
  std::vector<std::string> pictures = field("pictures");  // a name with "*" counts from 0: "coin/turn*", with `count`
  int count = field("count", 0);
  float rate = field("rate", 20.0f);   // pictures a second
  Ref<Object> shown = field("shown");  // what shows the pictures; by default its own object
  std::vector<std::pair<std::string, float>> marks = field("marks");
};

// Plays something by name and tells when it is done or passes a mark. It stands in for every kind of prepared
// animation: state machines ("isPlay" on and off), skeletons (tracks), sheets of pictures. What is missing is done on
// the next frame.
class ClipPlayer : public Component {
 public:
  std::vector<Clip> clips = field("clips");
  std::string automatic = field("auto");

  void OnEnable() override;
  void OnDisable() override;
  void OnFrame() override;

  bool Has(std::string_view name) const { return Find(name) != nullptr; }
  float Length(std::string_view name) const;
  // A new clip on a track ends the one before it, without its `done`.
  void Play(const std::string& name, bool loop = false, std::function<void()> done = {}, int track = 0);
  void Clear(int track = 0);
  void ClearAll();
  bool IsPlaying(std::string_view name = {}) const;
  float Place(int track = 0) const;                        // seconds into the clip
  void SetTimeScale(float factor) { timeScale = factor; }  // 0: frozen

  Event<std::string> Ended;   // at each end of a pass
  Event<std::string> Passed;  // with the mark's name

 private:
  struct Track {
    int number;
    std::string name;
    const Clip* clip;
    bool loop;
    float place = 0, length = 0;
    std::function<void()> done;
    std::vector<Tween> tweens;
    bool fresh = true;
    uint64_t serial;
  };
  const Clip* Find(std::string_view name) const;
  Track* On(int number);
  void Begin(Track& track);
  void Show(const Track& track);
  Track* TrackOf(uint64_t serial);  // nullptr once it was cleared or replaced
  void Advance(uint64_t serial);
  void End(Track& track);
  std::vector<Track> tracks;
  float timeScale = 1;
  uint64_t serials = 0;
};

}  // namespace engine
