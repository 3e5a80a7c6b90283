#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "games/quarvel/Output.h"
#include "slots/kit/prizes/PrizeSymbol.h"
#include "slots/reels/Reel.h"

namespace games::quarvel {

// Draws what is seen on turning reels: gods, and the prizes on rings and pictures. The chances are in game.json.
class QuarvelProbabilitiesService : public Component {
 public:
  void SetGame(std::string gameMode, QuarvelBonusType running) {
    mode = std::move(gameMode);
    bonus = running;
  }
  QuarvelBonusType GetRandomBonusType() const;
  std::string GetRandomMeta(int reel) const;  // the prize on a ring
  std::string GetRandomSixBonusMeta() const;  // the prize on a picture of the last reel

 private:
  std::string Draw(const std::string& kind, const std::string& of) const;

  struct Game {  // the part of game.json that is needed here
    std::map<std::string, std::map<std::string, std::vector<std::pair<std::string, int>>>> chances = field("chances");
  };
  Asset<Game> game = field("game");
  std::string mode = "BG";
  QuarvelBonusType bonus = QuarvelBonusType::NoBonus;
};

// Writes random prizes on rings and pictures while the reel turns.
class QuarvelReel : public Reel {
 protected:
  void UpdateData(SymbolContainer* symbol, const SlotIconWithMeta& data) override;
};

// A symbol with a label: on a ring it says money, a multiplier or free spins. On a tall picture of the last reel, it
// says what this picture pays if it is on all six reels.
class QuarvelSymbol : public LineSymbol {
 public:
  using LineSymbol::UpdateData;
  void UpdateData(const SlotIconWithMeta* data) override;
  void ShowWinAnimation(SlotWinLineAnimationType animationType) override;

 private:
  void ShowLabel(const std::string& kind, const std::string& number, const Place& place);

  std::map<std::string, Color> smoke = field("smoke");  // the colour behind each kind of label; money has several
  Ref<PrizeLabel> label;                                // made when it is needed for the first time
  Ref<TweenAnimation> glow;                             // the glow of a ring that lands or pays; made likewise
};

}  // namespace games::quarvel
