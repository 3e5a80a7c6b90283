#pragma once
#include <optional>
#include <vector>

#include "engine/scene/Template.h"
#include "slots/kit/cells/CellStep.h"

namespace slots {

// A symbol that gathers what others hold. Something flies from it to each of them; as it arrives they light up, reel by
// reel from the top, and their money counts into the win. With "when": "BeforeFreeSpins" it gathers free spins instead.
class PrizeCollector : public CellStep {
 public:
  PrizeCollector() : CellStep(When::AfterLines, BigWinGroup::Lines) {}
  Decimal WinAmount(const LineOutput& result) const override;
  Decimal Guesses(const LineOutput& result) const override;
  std::vector<LineWin> AtRest(const LineOutput& result) const override;
  Routine CoPlay(LineOutputPtr result) override;

 protected:
  struct Haul {
    int from;  // the place of the symbol that collects
    std::vector<int> cells = {};
  };
  // Which symbols collect in this result, and which places each reaches; places without a prize are left out later.
  virtual std::vector<Haul> HaulsOf(const LineOutput& result) const = 0;
  virtual void Begin(const Haul& haul) { Show(haul.from, SlotWinLineAnimationType::Full); }  // before anything flies
  virtual Worth Pays(const LineOutput& result, int cell) const;  // in money; free spins pay none

 private:
  std::vector<Haul> Filled(const LineOutput& result) const;
  // Cell by cell, which together have paid `total`.
  std::vector<std::pair<int, Worth>> Paid(const LineOutput& result, std::optional<Decimal> total = {}) const;
  Routine CoSend(std::vector<Haul> hauls);

  Asset<PrizeGame> game = field("game");
  Template flying = field("flying");
  float pause = field("pause", 0.5f);  // before it begins
  float flight = field("flight", 0.55f);
  float between = field("between", 0.28f);  // one and the next
  float arc = field("arc", 130.0f);         // the highest
  float rest = field("rest", 0.8f);         // while all that was gathered shows
  size_t gathered = 0;
};

}  // namespace slots
