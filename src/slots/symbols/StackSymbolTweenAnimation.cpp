/*
 * Builds one sequence from the tween steps at the start and replays it on each Play, with the
 * pictures enabled only while it runs.
 */
#include "slots/symbols/StackSymbolTweenAnimation.h"

namespace slots {
namespace {
const Component::Known<StackSymbolTweenAnimation> known;
}

void StackSymbolTweenAnimation::OnStart() {
  ShowPictures(false);
  sequence = Sequence(this);
  // Without auto-kill the sequence outlives its end, so Play can restart it.
  sequence.SetAutoKill(false).Pause();
  if (tweenAnimation)
    for (const TweenStep& step : tweenAnimation->tweens) sequence.Append(step.Make(tweenAnimation->Host()));
}

void StackSymbolTweenAnimation::ShowPictures(bool on) {
  for (const Ref<Image>& image : {icon, additiveIcon})
    if (image) image->SetEnabled(on);
  if (icon && additiveIcon) additiveIcon->SetPicture(icon->GetPicture());
}

void StackSymbolTweenAnimation::Play() {
  ShowPictures(true);
  sequence.OnComplete([this] { OnCompleted(); });
  sequence.Restart();
}

void StackSymbolTweenAnimation::OnCompleted() {
  ShowPictures(false);
  Completed.Raise();
}

void StackSymbolTweenAnimation::Stop() {
  // Removed first so that stopping can't raise Completed. Play sets the callback again.
  sequence.OnComplete({});
  sequence.Rewind();
  ShowPictures(false);
}

}  // namespace slots
