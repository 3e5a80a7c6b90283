#pragma once
#include <optional>
#include <utility>
#include <vector>

#include "play/records/Bet.h"

namespace play {

// The bets that a game offers, and the one that he has chosen. Some games let him pay a multiple of each bet for
// better odds: the casino gets the multiple, and he sees the bet. Nothing here draws: `BetView::UpdateBetShow` does.
class BetChoice {
 public:
  void Init(Decimal newDefault, const std::vector<play::Bet>& newBets);
  // Finds the player's present bet in a new list. He gets the default one if it isn't there, or if `toDefault`.
  void KeepBet(bool toDefault);
  // Call it before `Init`, as the panel may be new, or a former player's: the bet at which he has left this game, or 0.
  void Recall(Decimal his);

  Decimal Bet() const { return ShownBet(paid); }  // as he sees it
  Decimal Paid() const { return paid; }           // as the casino gets it
  Decimal ShownBet(const Decimal& price) const { return price.DividedBy(multiplier, 4).Trimmed(); }
  Decimal DefaultBet() const { return defaultBet; }
  const std::vector<play::Bet>& GetBets() const { return bets; }  // by their amounts
  const std::vector<play::Bet>& GetBaseBets() const { return baseBets; }
  bool HasMultiples() const { return multiplier > 1; }

  void UpdateBets(std::vector<play::Bet> newBets, Decimal betMultiplier);
  void SetBaseBets() { UpdateBets(baseBets, 1); }

  // ---- his own bet, while he plays at another one: that of a bonus, or of a round that has waited
  void ComeBackTo(Decimal his) { own = his; }  // as he sees it; whatever lower one he reads meanwhile takes its place
  Decimal Own() const { return own.value_or(Bet()); }
  std::optional<Decimal> TakeOwn() { return std::exchange(own, {}); }  // nothing: he plays at it

  // ---- the nearest bet that there is
  Decimal StakeOf(Decimal shown) const;     // of the bet that he reads so, or else of the next one below
  Decimal HighestFor(Decimal money) const;  // as he sees it; 0 if it is enough for none
  static Decimal AtLeast(const std::vector<play::Bet>& bets, Decimal wanted);  // or else the highest

  int Find(Decimal amount) const;  // -1 if it isn't in the list
  int CurrentBetIndex() const { return index; }
  void SetCurrentBetIndex(int betIndex) { index = betIndex; }
  bool UpdateCurrentBetIndex();  // false if the player's bet isn't in the list
  bool HasNext(int by) const;    // whether there is a lower bet (-1), or a higher one (1)
  bool Choose();                 // the bet at the index is played next; false if there is none

 private:
  std::vector<play::Bet> bets, baseBets;
  Decimal paid = 0, defaultBet = 0, multiplier = 1;
  std::optional<Decimal> own;
  int index = 0;
};

}  // namespace play
