#include "play/panel/SlotGameSpinCounter.h"

#include "core/ControllersManager.h"
#include "engine/motion/TweenAnimation.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "play/AutoSpinsController.h"
#include "services/text/NumberFormatHelper.h"

namespace play {
namespace {
const Component::Known<SlotGameSpinCounter> known("SlotGameSpinCounter");
}

SlotGameSpinCounter::SlotGameSpinCounter() = default;

void SlotGameSpinCounter::Activate(const Param& param) {
  BlockAutoSpins();
  auto write = [this](double amount) { counterField->SetText(NumberFormatHelper::Instance().GetCurrencyOptionalFormat(amount)); };
  if (auto* count = param.Get<int>()) SetCounterValue(*count);
  else if (!counterField) {}
  else if (auto* exact = param.Get<double>()) write(*exact);
  else if (auto* amount = param.Get<float>()) write(*amount);
  else if (auto* text = param.Get<std::string>()) counterField->SetText(*text);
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
  if (std::exchange(value, newValue) != newValue && isActive) Play(changeTweenId);
  if (counterField) counterField->SetText(std::to_string(value));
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
