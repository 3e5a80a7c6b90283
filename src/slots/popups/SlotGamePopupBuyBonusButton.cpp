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

bool SlotGamePopupBuyBonusButton::MayOffer() const {
  auto* turbo = FindController<play::ITurboGameManager>();
  const SlotDataStorage* storage = slotView->DataStorage();
  const bool isOver = storage && storage->FsAmount() < 1;  // false if free spins follow
  return isOver && shop->Sells() && !(turbo && turbo->IsReplay());
}

void SlotGamePopupBuyBonusButton::OnResult() {
  StopRoutines();  // he has played on instead
  if (!MayOffer()) return popup->ActivateBuyBonusButton(false, false, 0);
  input = SlotDataStorage::ToIntOrDefault(slotView->DataStorage()->Input());
  bet = betView->Bet();
  price = shop->PriceNow(input);
  namesPrice = allowed.BuyBonusImmediately && price > 0;
  popup->ActivateBuyBonusButton(namesPrice, allowed.OpenPopup && !namesPrice, price);
}

void SlotGamePopupBuyBonusButton::OnTap() {
  const SlotDataStorage* storage = slotView->DataStorage();
  if (!storage) return;
  const char* event = namesPrice  ? "mq_buy_bonus_after_win_popup"
                      : price > 0 ? "mq_show_bonus_popup_after_buy_bonus"
                                  : "mq_show_bonus_popup_after_base_bonus";
  Analytic::Send({event, {{"lastWin", storage->Win()}}});
  MQLogger::Log(fmt::format("PopupBonusButton: Click for buy bonus button: {} [input] {} [bet] {}",
                            namesPrice  ? "BuyBonus"
                            : price > 0 ? "ShowPopupAndResetInput"
                                        : "ShowPopup",
                            input, price.Text()));
  if (betView->HasAutomaticSpins()) betView->StopAutomaticSpins(play::AutomaticSpins::bonus);
  CoOpenOffer();
}

// Opens the offer when the round is over, as another popup may still follow this one.
Routine SlotGamePopupBuyBonusButton::CoOpenOffer() {
  auto* game = GetInParents<play::BetGame>();
  while ((popup && popup->IsActive()) || (game && game->IsBusy())) co_await NextFrame();
  if (shop) shop->ShowPopupAt(bet);
}

}  // namespace slots
