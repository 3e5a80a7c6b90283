#include "play/panel/SlotGameSpinCounter.h"

#include "core/ControllersManager.h"
#include "engine/motion/TweenAnimation.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "play/AutoSpinsController.h"
#include "play/panel/ShownValue.h"

namespace play {
namespace {
const Component::Known<SlotGameSpinCounter> known;
}

SlotGameSpinCounter::SlotGameSpinCounter() = default;

void SlotGameSpinCounter::Activate(const Param& param) {
  BlockAutoSpins();
  if (auto* count = param.Find<int>()) SetCounterValue(*count);
  else if (auto text = ShownValue(param).text; text && counterField) counterField->SetText(*text);
  if (canvasGroup) canvasGroup->SetAlpha(1);
  if (anim && anim->Has(hideTweenId)) anim->Stop(hideTweenId);
  Play(showTweenId);
  isActive = true;
  ActiveStateChanged.Raise(true);
}

void SlotGameSpinCounter::Deactivate() {
  isActive = false;
  ActiveStateChanged.Raise(false);
  Play(hideTweenId, WhileAlive(this, [this] {
         if (canvasGroup && !isActive) canvasGroup->SetAlpha(0);
       }));
  BlockAutoSpins();
}

void SlotGameSpinCounter::SetCounterValue(int newValue) {
  value = newValue;
  const std::string left = std::to_string(value);
  if (counterField && counterField->GetText() != left) {
    counterField->SetText(left);
    if (isActive) Play(changeTweenId);
  }
  CounterValueChanged.Raise(value);
}

void SlotGameSpinCounter::Play(const std::string& tweenId, std::function<void()> done) {
  if (anim && anim->Has(tweenId)) anim->Play(tweenId, std::move(done));
  else if (done) done();
}

void SlotGameSpinCounter::BlockAutoSpins() {
  auto* autoSpins = isFsWinPopup ? GetController<AutoSpinsController>() : nullptr;
  if (autoSpins) autoSpins->SetAutoSpinsBlocker(this);
}

}  // namespace play
