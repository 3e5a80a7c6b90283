#pragma once
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"

namespace engine {

// One tween as data. `at` is its start within its set; `what` is one of
//   move, moveX, moveY, moveLocal, scale, rotate, size, fade, color, fill, shake, punchScale, punchMove, path
struct TweenStep {
  std::string id = field("id");
  std::string what = field("what");
  Ref<Object> target = field("target");  // by default its own object
  Json from = raw("from");               // by default from where it is
  Json to = raw("to");
  float at = field("at", 0.0f);
  float duration = field("duration", 0.25f);
  Curve ease = field("ease");
  int loops = field("loops", 1);
  bool yoyo = field("yoyo", false);
  int vibrato = field("vibrato", 10);

  Tween Make(Object* host) const;
  void JumpToStart(Object* host) const;
};

// Motion that belongs to an object and is written in its template: sets of tweens by id ("show", "hide", "pulse").
//   {"is": "TweenAnimation", "tweens": [{"id": "show", "what": "scale", "from": 0.5, "to": 1, "ease": "OutBack"}]}
// A set can be played forward, backwards, rewound and played again; an unknown id is done at once and logged.
class TweenAnimation : public Component {
 public:
  std::vector<TweenStep> tweens = field("tweens");
  std::string automatic = field("auto");  // played each time the object becomes active
  bool realTime = field("realTime", false);

  void OnEnable() override;
  void OnDisable() override { OnShown(false); }
  void OnShown(bool isShown) override;

  bool Has(const std::string& id) const;
  float Duration(const std::string& id) const;
  Tween Play(const std::string& id, std::function<void()> done = {});  // from its start, with its delays
  Tween PlayBackwards(const std::string& id, std::function<void()> done = {});
  void Complete(const std::string& id);
  void Rewind(const std::string& id);
  void Stop(const std::string& id);
  void StopAll();
  void Unload();  // each set costs some kilobytes from its first time on
  bool IsPlaying(const std::string& id) const;

  Event<std::string> Ended;  // with the id

  // The nearest one at or below `object` that knows the id.
  static TweenAnimation* Find(const Object* object, const std::string& id);

 private:
  Tween Get(const std::string& id);
  std::map<std::string, Sequence> sets;
  std::map<std::string, Tween> returns;  // what waits for the end of a way back
};

}  // namespace engine
