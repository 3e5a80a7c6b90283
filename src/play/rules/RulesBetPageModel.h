#pragma once
#include <memory>
#include <vector>

#include "play/records/Bet.h"
#include "play/rules/BetWinsModels.h"

namespace play {

// The bet for which the rules show a game's pay table. Functions that change it return whether the bet is in the list.
class RulesBetPageModel {
 public:
  RulesBetPageModel(GameName name, Decimal defaultBet, const std::vector<play::Bet>& bets);

  Decimal Bet() const { return bet; }
  bool ChangeBet(Decimal newBet);  // if it isn't in the list, the lowest bet is chosen
  bool IncreaseBet() { return ChangeTo(Position() + 1); }
  bool DecreaseBet() { return ChangeTo(Position() - 1); }
  bool HasPrevBet() const { return Position() > 0; }
  bool HasNextBet() const { return Position() < static_cast<int>(bets.size()) - 1; }
  Decimal GetWinValue(int column, int row) const { return gameModel->GetWinValue(bet, column, row); }
  const IBetWinsModel& GameModel() const { return *gameModel; }  // for pages that show the whole table

 private:
  int Position() const;  // the bet's place in the list, or -1
  bool ChangeTo(int index);

  std::vector<Decimal> bets;
  Decimal bet;
  std::shared_ptr<IBetWinsModel> gameModel;
};

}  // namespace play
