#pragma once
#include <optional>
#include <string>
#include <vector>

#include "models/jackpot/CollectableJackpotData.h"
#include "models/lobby/LobbyGameInfo.h"
#include "play/records/Bet.h"

namespace play {

// The casino's data about a game, sent when its page opens.
struct LobbyGameData {
  std::vector<Bet> bets = WithBonusBets(field("bets"), field("bonusBets"));
  Decimal defaultBetAmount = AmongBets(field("defaultBetAmount"), bets);
  std::string description = field("description");
  bool locked = field("locked");
  bool started = field("started");    // whether there is an unfinished play
  bool textGame = field("textGame");  // whether that was played in text mode
  std::vector<VipStatus> enableStatuses = models::ReadVipStatuses(raw("statuses"));
  int numberOfGameTrialBets = field("numberOfGameTrialBets");
  std::optional<int> trialBetsDelta = maybe("trialBetsDelta");  // how many trial spins are left
  std::optional<CollectableJackpotData> jackpotData = maybe("jackpotInfo");

 private:
  static std::vector<Bet> WithBonusBets(std::vector<Bet> bets, const std::vector<BonusBet>& bonusBets);
  // Returns the amount if it is one of the bets, or else the lowest bet.
  static Decimal AmongBets(Decimal amount, const std::vector<Bet>& bets);
};

}  // namespace play
