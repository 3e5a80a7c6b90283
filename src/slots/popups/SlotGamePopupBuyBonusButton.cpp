#include "slots/popups/SlotGamePopupBuyBonusButton.h"

#include <fmt/format.h>

#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/RemoteConfig.h"
#include "engine/base/Log.h"
#include "play/panel/BetView.h"
#include "slots/game/SlotDataStorage.h"
#include "slots/popups/SlotGameGrandPopup.h"
#include "slots/popups/SlotGamePopup.h"
#include "slots/view/SlotView.h"

namespace slots {
namespace {

const Component::Known<SlotGamePopupBuyBonusButton> known("SlotGamePopupBuyBonusButton");

template <class T>
T* Active(const std::vector<Ref<T>>& popups) {
  for (const auto& one : popups)
    if (one && one->IsActive()) return one;
  return nullptr;
}

}  // namespace

void SlotGamePopupBuyBonusButton::OnStart() {
  slotView = GetInParents<SlotView>();
  Object* game = slotView ? slotView->Host() : Host();
  betView = game->GetBelow<play::BetView>(Inactive::Include);
  for (auto* popup : game->GetAllBelow<SlotGamePopup>(Inactive::Include)) popups.push_back(popup);
  for (auto* popup : game->GetAllBelow<SlotGameGrandPopup>(Inactive::Include)) grandPopups.push_back(popup);
  if (!betView) MQLogger::LogError("Can't find BetView");
  if (!slotView) MQLogger::LogError("Can't find SlotView");
  if (popups.empty()) MQLogger::LogError("Can't find Popups");
  if (!betView || !slotView) return;

  for (const auto& popup : popups) popup->BuyBonusClicked.Subscribe(this, &SlotGamePopupBuyBonusButton::OnBuyBonus);
  slotView->OnSetFinalSymbols.Subscribe(this, &SlotGamePopupBuyBonusButton::OnResult);
  betView->ActiveStatusChanged.Subscribe(this, &SlotGamePopupBuyBonusButton::OnPanelActive);
  if (auto* remote = GetController<RemoteConfig>())
    remote->RemoteValuesReceived.Subscribe(this, &SlotGamePopupBuyBonusButton::OnRemoteValues);
  OnRemoteValues();
  OfferEverywhere(showButton.BuyBonusImmediately, showButton.OpenPopup, 0);
}

void SlotGamePopupBuyBonusButton::OnRemoteValues() {
  if (auto* remote = GetController<RemoteConfig>())
    showButton = remote->GetDeserializableJsonValue<BuyBonusData>(RemoteConfigParam::ShowBuyBonusButton);
}

// Whoever leaves before the bonus that he chose has begun finds an ordinary spin when he returns.
void SlotGamePopupBuyBonusButton::OnPanelActive(bool isActive) {
  if (isActive) return;
  StopRoutines();
  if (betView->BuyBonusActive() && slotView->DataStorage()) slotView->SetInput(defaultInput);
}

bool SlotGamePopupBuyBonusButton::IsDefaultInput() const {
  return defaultInputs.empty() ? input == defaultInput : std::ranges::find(defaultInputs, input) != defaultInputs.end();
}

SlotGamePopupBuyBonusButton::Offer SlotGamePopupBuyBonusButton::Current() const {
  bool bought = !IsDefaultInput(), buyNow = showButton.BuyBonusImmediately && bought;
  return {buyNow, !buyNow && showButton.OpenPopup, !buyNow && showButton.OpenPopup && bought};
}

void SlotGamePopupBuyBonusButton::OnResult() {
  betView->ResetBuyBonusState();
  SlotDataStorage* storage = slotView->DataStorage();
  if (!storage) return;
  input = SlotDataStorage::ToIntOrDefault(storage->Input());
  betValue = storage->Bet();
  Offer offer = Current();
  bool isOffered = showButton.OpenPopup && IsDefaultInput();
  OfferEverywhere(offer.buyNow, offer.showPopup, isOffered ? BonusPrice() : Decimal(betValue).ToDouble());
}

void SlotGamePopupBuyBonusButton::OfferEverywhere(bool activate, bool repeat, double price) {
  for (const auto& popup : popups)
    if (popup) popup->ActivateBuyBonusButton(activate, repeat, price);
}

double SlotGamePopupBuyBonusButton::BonusPrice() const {
  const auto& bets = betView->GetBets();
  auto bet = std::ranges::find(bets, betValue, &play::Bet::amount);
  if (bet == bets.end() || !bet->bonusBet) return 0;
  const play::BonusBet& bonus = *bet->bonusBet;
  if (bonus.enabled.empty() || !bonus.enabled.begin()->second) return 0;
  return bonus.prices.empty() ? bonus.price : bonus.prices.begin()->second;
}

void SlotGamePopupBuyBonusButton::OnBuyBonus() {
  SlotDataStorage* storage = slotView->DataStorage();
  if (!storage) return;
  Offer offer = Current();
  const char* event = offer.buyNow       ? "mq_buy_bonus_after_win_popup"
                      : offer.resetInput ? "mq_show_bonus_popup_after_buy_bonus"
                                         : "mq_show_bonus_popup_after_base_bonus";
  Analytic::Send({event, {{"lastWin", storage->Win()}}});
  MQLogger::Log(fmt::format("PopupBonusButton: Click for buy bonus button: {} [input] {} [bet] {}",
                            offer.buyNow       ? "BuyBonus"
                            : offer.resetInput ? "ShowPopupAndResetInput"
                                               : "ShowPopup",
                            input, Json(betValue).Text()));
  if (offer.buyNow) slotView->SetInput(input);
  if (offer.resetInput) slotView->SetInput(defaultInput);
  if (offer.buyNow || offer.showPopup)
    betView->StartGameAfterPopup(offer.buyNow ? betValue : storage->Bet(), offer.buyNow, offer.showPopup);
  CoGoOn(Active(popups), offer.showPopup);
}

// Grand popups may follow one another, each after a pause.
Routine SlotGamePopupBuyBonusButton::CoGoOn(Ref<SlotGamePopup> closing, bool showPopup) {
  co_await Until([closing] { return !closing || !closing->IsActive(); });
  while (!grandPopups.empty()) {
    co_await Seconds(delayBeforePopupShow);
    Ref<SlotGameGrandPopup> grand = Active(grandPopups);
    if (!grand) break;
    co_await Until([grand] { return !grand || !grand->IsActive(); });
  }
  if (showPopup && buyButtonController) buyButtonController->ShowPopup();
  if (slotView) slotView->FinishBonusGame();
}

}  // namespace slots
