#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "api/Asking.h"
#include "core/Names.h"
#include "core/prizes/PrizeNames.h"
#include "engine/data/Field.h"
#include "features/lootboxes/LootBoxes.h"
#include "models/balance/BonusBalanceData.h"

namespace features::lootboxes {

struct ThingType {
  std::string title = field("title"), titleEng = field("title_eng");
  bool material = field("material");  // a thing that is sent
  std::string imageUrl = field("image_url");
};
struct OutputLootBoxAnswer {
  ThingType prizeType = field("prize_type");
};
struct LootBoxAnswer {
  std::vector<OutputLootBoxAnswer> output = field("output");
};

// A box on its way to the player: without an answer the casino hasn't told yet what it holds.
struct LootBoxAnswerType {
  std::optional<LootBoxAnswer> lootBoxAnswer;
  BonusBalanceType type = BonusBalanceType::None;
};

// One kind of box: what the player has of it, and what the casino does with it. Each call is answered once.
class LootBoxCardProxy : public Owner {
 public:
  LootBoxCardProxy(GameName game, BonusBalanceType type) : game(game), type(type) {}

  BonusBalanceType Type() const { return type; }
  double Balance() const { return BonusBalance() ? BonusBalance()->Balance() : 0; }
  double UnconfirmedBalance() const { return BonusBalance() ? BonusBalance()->UnconfirmedBalance() : 0; }

  using WhenOpen = std::function<void(const std::optional<LootBoxAnswer>&)>;  // without an answer no box is open
  // Takes the boxes that were given; joins one under way. True: the casino has also said how many he has.
  void ConfirmBalance(std::function<void(bool)> done);
  void Play(WhenOpen done);  // opens one
  // One that was opened before, and never taken. False: the casino hasn't said whether there is one.
  void RecoverUnfinished(std::function<void(bool, const std::optional<LootBoxAnswer>&)> done);
  void Finish(std::function<void(bool)> done);        // its prizes are the player's
  void LetGo();                                       // questions; orders go on
  bool IsHalfOpen() const { return isHalfOpen; }      // a box was left open, and its prizes are being asked for
  bool StandsOpen() const { return standsOpen; }      // one is open, and its prizes weren't taken yet
  bool WasExplained() const { return wasExplained; }  // the player was told already why the last one didn't open

 private:
  const BonusBalanceData* BonusBalance() const;
  std::string Address(const std::string& step) const;
  Request Recovery() const;  // of one that stands open
  Request Check() const;     // whether one does
  GameName game;
  BonusBalanceType type;
  std::vector<std::function<void(bool)>> waitingForBalance;
  Order confirming{this}, playing{this, {"output"}}, finishing{this};
  Question unfinished{this}, finished{this};
  bool isHalfOpen = false, standsOpen = false, wasExplained = false;
};

}  // namespace features::lootboxes
