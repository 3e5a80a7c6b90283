#include "play/panel/BoughtBonus.h"

#include <fmt/format.h>

#include "core/Analytic.h"
#include "engine/base/Log.h"

namespace play {

void BoughtBonus::StartGameAfterPopup(Decimal newBet, bool startsGame, bool showsPopup) {
  MQLogger::Log(fmt::format("BetView: Set bonus data, bet - {}", Json(newBet).Text()));
  bonusBet = newBet;
  startGameFromPopup = startsGame;
  showBuyBonusPopup = showsPopup;
}

void BoughtBonus::EmulateOnPlayClickedFromPopup() {
  if (startGameFromPopup) {
    Analytic::Send({"mq_emulate_play"});
    MQLogger::Log(fmt::format("BetView: Emulate play from popup button with bet - {}", Json(bonusBet).Text()));
    BonusBegins.Raise();
    BonusPaid.Raise(bonusBet);
  }
  ResetBuyBonusState();
}

void BoughtBonus::ResetBuyBonusState() {
  MQLogger::Log("BetView: Reset bonus variables");
  startGameFromPopup = showBuyBonusPopup = false;
  BonusStateCleared.Raise();
}

}  // namespace play
