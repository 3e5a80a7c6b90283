#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "games/quarvel/Output.h"
#include "slots/kit/prizes/PrizeSymbol.h"
#include "slots/reels/Reel.h"

namespace games::quarvel {

// What passes by while the reels turn: which god, and what rings and pictures promise. "chances" in game.json.
class QuarvelProbabilitiesService : public Component {
 public:
  void SetGame(std::string gameMode, QuarvelBonusType running) {
    mode = std::move(gameMode);
    bonus = running;
  }
  QuarvelBonusType GetRandomBonusType() const;
  std::string GetRandomMeta(int reel) const;  // of a ring
  std::string GetRandomSixBonusMeta() const;  // of a picture at the end of its way

 private:
  std::string Draw(const std::string& kind, const std::string& of) const;

  struct Game {  // what it reads of game.json
    std::map<std::string, std::map<std::string, std::vector<std::pair<std::string, int>>>> chances = field("chances");
  };
  Asset<Game> game = field("game");
  std::string mode = "BG";
  QuarvelBonusType bonus = QuarvelBonusType::NoBonus;
};

// Writes something on rings and pictures that only pass by.
class QuarvelReel : public Reel {
 protected:
  void UpdateData(SymbolContainer* symbol, const SlotIconWithMeta& data) override;
};

// A cell with what stands on its ring: money, a multiplier, free spins. A tall picture on the last reel says what it
// pays when it stands on all six.
class QuarvelSymbol : public LineSymbol {
 public:
  using LineSymbol::UpdateData;
  void UpdateData(const SlotIconWithMeta* data) override;
  void ShowWinAnimation(SlotWinLineAnimationType animationType) override;

 private:
  void ShowLabel(const std::string& kind, const std::string& number, const Place& place);

  std::map<std::string, Color> smoke = field("smoke");  // behind each kind of label; money also by its size
  Ref<PrizeLabel> label;                                // made when the first comes
  Ref<TweenAnimation> glow;                             // of a ring that lands, or pays for longer; likewise
};

}  // namespace games::quarvel
