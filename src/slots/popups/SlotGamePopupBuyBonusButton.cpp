#include "slots/popups/SlotGamePopupBuyBonusButton.h"

#include <fmt/format.h>

#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/RemoteConfig.h"
#include "core/names/RemoteConfigParam.h"
#include "engine/base/Log.h"
#include "play/BetGame.h"
#include "play/interfaces/ITurboGameManager.h"
#include "play/panel/BetView.h"
#include "slots/game/SlotDataStorage.h"
#include "slots/popups/SlotGamePopup.h"
#include "slots/view/SlotView.h"

namespace slots {
namespace {
const Component::Known<SlotGamePopupBuyBonusButton> known;
}

void SlotGamePopupBuyBonusButton::OnStart() {
  popup = Get<SlotGamePopup>();
  slotView = GetInParents<SlotView>();
  Object* game = slotView ? slotView->Host() : nullptr;
  shop = game ? game->GetBelow<BuyButtonController>(Inactive::Include) : nullptr;
  betView = game ? game->GetBelow<play::BetView>(Inactive::Include) : nullptr;
  if (!popup || !shop || !betView) return;  // this game sells no bonus
  popup->BuyBonusClicked.Subscribe(this, &SlotGamePopupBuyBonusButton::OnTap);
  slotView->FinalSymbolsSet.Subscribe(this, &SlotGamePopupBuyBonusButton::OnResult);
  betView->ActiveStatusChanged.Subscribe(this, &SlotGamePopupBuyBonusButton::OnPanelActive);
  betView->Bonus().BonusBegins.Subscribe(this, &SlotGamePopupBuyBonusButton::OnBonusBegins);
  if (auto* remote = GetController<RemoteConfig>())
    remote->RemoteValuesReceived.Subscribe(this, &SlotGamePopupBuyBonusButton::OnRemoteValues);
  OnRemoteValues();
}

void SlotGamePopupBuyBonusButton::OnRemoteValues() {
  if (auto* remote = GetController<RemoteConfig>())
    allowed = remote->GetDeserializableJsonValue<BuyBonusData>(RemoteConfigParam::ShowBuyBonusButton);
}

void SlotGamePopupBuyBonusButton::OnPanelActive(bool isActive) {
  if (!isActive) StopRoutines();
}

SlotGamePopupBuyBonusButton::Offer SlotGamePopupBuyBonusButton::Decide() const {
  auto* turbo = FindController<play::ITurboGameManager>();
  const SlotDataStorage* storage = slotView->DataStorage();
  bool isOver = storage && storage->FsAmount() < 1;  // false if free spins follow
  if (!isOver || !shop->Sells() || (turbo && turbo->IsReplay())) return {};
  int input = SlotDataStorage::ToIntOrDefault(storage->Input());
  Decimal price = shop->PriceNow(input);
  if (allowed.BuyBonusImmediately && price > 0) return {input, price, false, betView->Bet()};
  return {input, 0, allowed.OpenPopup};
}

void SlotGamePopupBuyBonusButton::OnResult() {
  betView->Bonus().ResetBuyBonusState();
  isTapped = false;
  said = Decide();
  popup->ActivateBuyBonusButton(said.price > 0, said.opensOffer, said.price);
}

void SlotGamePopupBuyBonusButton::OnTap() {
  SlotDataStorage* storage = slotView->DataStorage();
  if (!storage) return;
  isTapped = true;
  bool wasBought = shop->PriceNow(said.input) > 0;
  const char* event = said.price > 0 ? "mq_buy_bonus_after_win_popup"
                      : wasBought    ? "mq_show_bonus_popup_after_buy_bonus"
                                     : "mq_show_bonus_popup_after_base_bonus";
  Analytic::Send({event, {{"lastWin", storage->Win()}}});
  MQLogger::Log(fmt::format("PopupBonusButton: Click for buy bonus button: {} [input] {} [bet] {}",
                            said.price > 0 ? "BuyBonus"
                            : wasBought    ? "ShowPopupAndResetInput"
                                           : "ShowPopup",
                            said.input, said.price.Text()));
  betView->Bonus().StartGameAfterPopup(said.price, said.price > 0, said.opensOffer);
  if (said.opensOffer) CoOpenOffer();
}

// Only the button that was tapped sets the bonus, as a game may have several.
void SlotGamePopupBuyBonusButton::OnBonusBegins() {
  if (isTapped) shop->Expect(said.input, said.bet);
}

// Opens the offer when the round is over, as another popup may still follow this one.
Routine SlotGamePopupBuyBonusButton::CoOpenOffer() {
  auto* game = GetInParents<play::BetGame>();
  while ((popup && popup->IsActive()) || (game && game->IsBusy())) co_await NextFrame();
  if (shop) shop->ShowPopup();
}

}  // namespace slots
