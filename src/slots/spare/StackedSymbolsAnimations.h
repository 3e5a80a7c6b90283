// No page uses it yet.
#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/CanvasGroup.h"
#include "slots/symbols/FrameAnimationSequence.h"
#include "slots/symbols/StackSymbolTweenAnimation.h"

namespace slots {

NAMED_ENUM(StackedSymbolType, Double = 0, Tpiple = 1, Quadruple = 2, Quintuple = 3, WildTriple = 4, ScatterTriple = 5,
           PrizeTriple = 6, JackpotTriple = 7)

struct StackedSymbolTypeAnimationPair {
  StackedSymbolType Type = field("type", StackedSymbolType::Double);
  std::vector<Ref<FrameAnimationSequence>> Animation = field("animation");
  std::vector<Ref<StackSymbolTweenAnimation>> TweenAnimation = field("tweenAnimation");  // at the same places
};

// Moves a symbol that covers several cells of a reel.
class StackedSymbolsAnimations : public Component {
 public:
  void Play(StackedSymbolType type, float offset, int index);  // `offset`: its height on the reel
  void Stop();
  bool IsPlay() const { return isPlay; }

 private:
  void OnSequenceCompleted();  // of one: all end together
  void OnTweenCompleted();

  std::vector<StackedSymbolTypeAnimationPair> animations = field("animations");
  std::vector<Ref<FrameAnimationSequence>> currentAnimations;
  Ref<StackSymbolTweenAnimation> currentTweenAnimation;
  Ref<CanvasGroup> currentAnimationCanvasGroup;
  bool isPlay = false;
};

}  // namespace slots
