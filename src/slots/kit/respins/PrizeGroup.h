#pragma once
#include <string>
#include <vector>

#include "slots/kit/prizes/PrizeSymbol.h"
#include "slots/kit/respins/HoldAndWin.h"
#include "slots/kit/round/LineSlotView.h"

namespace slots {

// A prize and what it has collected: ["2", "0.5"] are two bets and a half, ["MINI", "0.5"] a jackpot and half a bet,
// which the kind "MINI+" of game.json writes.
struct GrownPrize {
  std::string own, collected;
  std::string Text() const;
  static std::vector<GrownPrize> Read(const Json& cells);
};

struct PrizeGroupRespin : RespinAnswer {
  std::vector<int> Active = field("active_symbols");  // the prizes that belong together after it
  std::vector<GrownPrize> Prizes = GrownPrize::Read(raw("windowmisc"));
  bool IsFull = false;  // each cell holds one
  PrizeGroupRespin();
};

struct PrizeGroupOutput : LineOutput {
  struct Feature {
    Decimal Win = field("respin_total_win"), Grand = field("grand");  // the second is a part of the first
    std::vector<PrizeGroupRespin> Respins = field("respins");
  };
  int RsLeft = field("respins_left");
  Feature Respins = field("respins");
  std::vector<int> Began;  // the cells that have won them
  std::vector<GrownPrize> Prizes = GrownPrize::Read(raw("windowmisc"));

  PrizeGroupOutput();
  const std::vector<int>& LastWindow() const override {
    return Respins.Respins.empty() ? Window : Respins.Respins.back().Window;
  }
  bool IsFull() const { return !Respins.Respins.empty() && Respins.Respins.back().IsFull; }
};

class PrizeGroupView : public LineSlotView {
 protected:
  std::shared_ptr<LineOutput> NewRecord() const override { return std::make_shared<PrizeGroupOutput>(); }
};

// On the board a prize doesn't say what it holds until the casino does.
class ClosedPrize : public PrizeSymbol {
 public:
  using PrizeSymbol::UpdateData;
  void UpdateData(const SlotIconWithMeta* data) override;
};

// Respins in which prizes that belong together grow: one that joins them opens, and all of them count up. The others
// stay dark and closed; they open in the end.
class PrizeGroup : public HoldAndWin {
 protected:
  RespinRound RoundOf(const LineOutput& output) const override;
  bool HasWonIt(int cell) const override;
  Routine CoBegin() override;
  Routine CoLanded(Respin respin, std::vector<int> fresh) override;
  Routine CoChange(std::vector<PrizeChange> changes) override;
  Routine CoPay(std::vector<PrizePay> pays) override;

 private:
  float joinTime = field("joinTime", 1.6f);  // all of them shine before they count
};

}  // namespace slots
