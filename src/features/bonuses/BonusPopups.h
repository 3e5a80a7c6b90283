#pragma once
#include <string>

#include "features/bonuses/BonusInfo.h"
#include "services/popups/PopupUniversal.h"
#include "services/popups/ShowPopup.h"

namespace features::bonuses {

// Two lines more than a question has: an amount, and what it means.
struct BonusLines {
  std::string amount, meaning;
};

class PopupBonuses : public PopupUniversal {
 public:
  void Initialize(int variantId) override;
  void UpdateData(const Param& data) override;  // BonusLines

 private:
  Ref<Text> amount = field("amount"), meaning = field("meaning");
};

// Everything about a bonus before it is taken.
class PopupBonusCardDetails : public PopupUniversal {
 public:
  void UpdateData(const Param& data) override;  // a BonusInfo

 private:
  Ref<Text> percent = field("percent"), least = field("least"), most = field("most"), withdraw = field("withdraw"),
            wager = field("wager");
};

// "Bet 667 BYN more by 10.01.2027 11:20": until then the bonus isn't the player's money.
std::string LeftToPlay(const BonusHistoryInfo& account);

std::string Times(const Decimal& factor);  // "5x the bonus"

// "Only in: Lumbrin, Orvenna", where bets for it count; nothing if they do everywhere.
std::string GamesText(const BonusInfo& bonus);

// The same below how much of it can be withdrawn: what still holds once it is his.
std::string ConditionsText(const BonusInfo& bonus);

IPopup* TellBonus(const char* title, const std::string& text, BonusLines lines = {});

}  // namespace features::bonuses
