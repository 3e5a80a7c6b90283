#pragma once
#include "engine/motion/TweenAnimation.h"
#include "engine/scene/Component.h"
#include "engine/ui/Image.h"

namespace slots {

// The light way to move a stack: tweens over its picture and a copy of it, one after the other.
class StackSymbolTweenAnimation : public Component {
 public:
  void OnStart() override;
  void Play();
  void Stop();  // says nothing
  Event<> Completed;

 private:
  void ShowPictures(bool on);
  void OnCompleted();
  Ref<TweenAnimation> tweenAnimation = field("tweenAnimation");
  Ref<Image> icon = field("icon"), additiveIcon = field("additiveIcon");
  Sequence sequence;
};

}  // namespace slots
