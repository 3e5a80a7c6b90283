/*
 * Plays a stacked symbol by its type, either as a frame sequence or, without full animations, as
 * the tween at the same index. Both ways set isPlay and subscribe to an end event. That event or
 * Stop leads to the same cleanup, which unsubscribes, hides the canvas group and clears isPlay.
 */
#include "slots/spare/StackedSymbolsAnimations.h"

#include <fmt/format.h>

#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "slots/symbols/SymbolContainer.h"

namespace slots {
namespace {

const Component::Known<StackedSymbolsAnimations> known;

}  // namespace

void StackedSymbolsAnimations::Play(StackedSymbolType type, float offset, int index) {
  auto pair = std::find_if(animations.begin(), animations.end(), [&](const auto& one) { return one.Type == type; });
  if (pair == animations.end())
    return MQLogger::LogError(
        fmt::format("There is no StackedSymbolTypeAnimationPair data for type:'{0}'", NameOf(type)));
  if (FrameAnimationSequence* sequence = At(pair->Animation, index).Get()) {
    sequence->Host()->SetPosition({0, offset});
    currentAnimationCanvasGroup = sequence->Get<CanvasGroup>();
    if (currentAnimationCanvasGroup) currentAnimationCanvasGroup->SetAlpha(1);
    if (SymbolContainer::UseFullAnimations()) {
      // Subscribing, listing and isPlay come before Play, because a sequence without parts raises
      // SequenceCompleted inside that call. Set afterwards, isPlay would stay true.
      sequence->SequenceCompleted.Subscribe(this, &StackedSymbolsAnimations::OnSequenceCompleted);
      currentAnimations.push_back(sequence);
      isPlay = true;
      return sequence->Play();
    }
  }
  currentTweenAnimation = At(pair->TweenAnimation, index).Get();
  if (!currentTweenAnimation) return;
  isPlay = true;
  currentTweenAnimation->Completed.Subscribe(this, &StackedSymbolsAnimations::OnTweenCompleted);
  currentTweenAnimation->Play();
}

void StackedSymbolsAnimations::Stop() {
  if (!isPlay) return;
  if (currentTweenAnimation) {
    currentTweenAnimation->Stop();
    // The tween's Stop doesn't raise Completed, so the cleanup is called by hand.
    OnTweenCompleted();
  }
  OnSequenceCompleted();
}

void StackedSymbolsAnimations::OnSequenceCompleted() {
  // The first sequence to finish stops all that are listed. The list is emptied before the loop,
  // so a further call finds nothing to stop.
  for (FrameAnimationSequence* sequence : std::exchange(currentAnimations, {})) {
    if (!sequence) continue;
    sequence->SequenceCompleted.Unsubscribe(this, &StackedSymbolsAnimations::OnSequenceCompleted);
    sequence->Stop();
    if (auto* group = sequence->Get<CanvasGroup>()) group->SetAlpha(0);
  }
  isPlay = false;
}

void StackedSymbolsAnimations::OnTweenCompleted() {
  if (currentTweenAnimation)
    currentTweenAnimation->Completed.Unsubscribe(this, &StackedSymbolsAnimations::OnTweenCompleted);
  currentTweenAnimation = nullptr;
  if (currentAnimationCanvasGroup) currentAnimationCanvasGroup->SetAlpha(0);
  isPlay = false;
}

}  // namespace slots
