/*
 * Offers free wheel spins to a player who runs out of money. A signal from the balance model
 * starts a delayed routine, which checks again and then asks the server; the answer, or the change
 * in the wheel balances if it was lost, leads to Give. Give confirms the wheels and has the player
 * told once nothing else is under way.
 */
#include "features/gifts/BonusNoMoneyController.h"

#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/RemoteConfig.h"
#include "core/names/PageId.h"
#include "core/names/RemoteConfigParam.h"
#include "core/pages/Underway.h"
#include "engine/data/Localization.h"
#include "models/GameData.h"
#include "models/PlayerBalanceModel.h"
#include "services/popups/ShowPopup.h"
#include "shell/notifications/IPicturePopup.h"
#include "shell/pages/IPageNavigator.h"
#include "shell/popups/ReadyPopups.h"

namespace features::gifts {
namespace {
const Component::Known<BonusNoMoneyController> known;
const Decimal& RealMoney() { return GetModel<PlayerBalanceModel>()->PlayerBalance.Balance; }
}  // namespace

void BonusNoMoneyController::OnStart() {
  GetModel<PlayerBalanceModel>()->NoMoneyBalance.Subscribe(this, &BonusNoMoneyController::OnNoMoney);
  // The wait belongs to the player it began for, so a change of player ends it.
  IPlayer::Changed.Subscribe(this, [this] { waiting.Stop(); });
  asking.waits = confirming.waits = confirmingSuper.waits = OtherOffers();
}

void BonusNoMoneyController::OnNoMoney() {
  auto* remote = GetController<RemoteConfig>();
  if (IsDemo() || !remote || !remote->GetBoolValue(RemoteConfigParam::ZeroBalanceBonusEnabled)) return;
  // A second signal during the wait doesn't start it anew.
  if (!waiting.IsRunning())
    waiting = CoTryGiveBonus(remote->GetFloatValue(RemoteConfigParam::ZeroBalanceTime), RealMoney());
}

// The balance is a copy, while RealMoney returns a reference to the living one; a reference here
// would be compared with itself. Starting at 0.20, a balance of 0.20 goes on to the request and
// 5.20 ends the routine.
Routine BonusNoMoneyController::CoTryGiveBonus(float seconds, Decimal balance) {
  co_await Seconds(seconds);
  if (IsDemo() || shell::IsAtCashier() || RealMoney() > balance) co_return;
  // Although it is a GET, this request credits the wheels. When its answer gets lost, the balance tells of them.
  auto request = Quietly(Make(GET, {"BonusNoMoney", "/api/v2/subscription/getBonusForOutOfCoins"}));
  asking.Send(
      request, [this](const ReqEvtArgs& answer) { OnAnswer(answer); }, AskForBalance(),
      [this, before = WheelBalances()](const ReqEvtArgs&) { Give(before.Since()); });
}

void BonusNoMoneyController::OnAnswer(const ReqEvtArgs& answer) {
  const Json& body = answer.parsedContent;
  // An answer without a count gives nothing and shows nothing.
  if (!answer.IsSuccessResponse() || !body.Has("bonusCount")) return;
  Give({ReadValue<BonusBalanceType>(body["bonus_currency_type"]), ReadValue<int>(body["bonusCount"])});
}

void BonusNoMoneyController::Give(const GivenWheels& given) {
  if (!given.IsWheel()) return;
  for (auto [order, wheel] : {std::pair(&confirming, BonusBalanceType::WHEEL_OF_FORTUNE),
                              {&confirmingSuper, BonusBalanceType::SUPER_WHEEL}})  // also what waited there before
    order->Send(GivenWheels{wheel}.Confirmation(), {}, AskForBalance(), {});
  Analytic::Send({"mq_zero_balance_bonus_given"});
  // The popup may have to wait, so the player is noted now, and somebody else who has logged in by
  // then isn't told.
  WhenNothingIsUnderway(WhileAlive(this, [this, given, player = CurrentPlayer()] {
    if (player == CurrentPlayer()) Tell(given);
  }));
}

void BonusNoMoneyController::Tell(const GivenWheels& given) {
  const char* text = given.IsSuper() ? "BonusNoMoney_PopupTextSuper" : "BonusNoMoney_PopupText";
  auto open = [] {
    // Both kinds of wheel lead to this page, which isn't opened a second time when it is already
    // visible.
    if (VisiblePage() != PageId::SuperWheel) OpenPage(PageId::SuperWheel);
  };
  IPopup* popup =
      ShowPopup(PopupData::NotificationInApp, "BonusNoMoney_PopupTitle", text, {"BonusNoMoney_PopupButtonText", open});
  // A popup that can't show a picture still appears, with its text alone.
  if (auto* pictured = dynamic_cast<IPicturePopup*>(popup)) pictured->SetSprite(Picture::Find(given.Picture()));
}

}  // namespace features::gifts
