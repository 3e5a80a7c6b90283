#pragma once
#include <optional>
#include <string>
#include <vector>

#include "models/jackpot/CollectableJackpotData.h"
#include "models/lobby/LobbyGameInfo.h"
#include "play/records/Bet.h"

namespace play {

// What the casino says of a game when its page opens.
struct LobbyGameData {
  std::vector<Bet> bets = WithBonusBets(field("bets"), field("bonusBets"));
  Decimal defaultBetAmount = AmongBets(field("defaultBetAmount"), bets);
  std::string description = field("description");
  bool locked = field("locked");
  bool started = field("started");    // a play waits to be finished
  bool textGame = field("textGame");  // it was played in the text mode
  std::vector<VipStatus> enableStatuses = models::ReadVipStatuses(raw("statuses"));
  int numberOfGameTrialBets = field("numberOfGameTrialBets");
  std::optional<int> trialBetsDelta = maybe("trialBetsDelta");  // trial spins left
  std::optional<CollectableJackpotData> jackpotData = maybe("jackpotInfo");

 private:
  static std::vector<Bet> WithBonusBets(std::vector<Bet> bets, const std::vector<BonusBet>& bonusBets);
  // The lowest bet in place of one that isn't offered.
  static Decimal AmongBets(Decimal amount, const std::vector<Bet>& bets);
};

}  // namespace play
