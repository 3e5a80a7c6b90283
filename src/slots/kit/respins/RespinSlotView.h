#pragma once
#include <string>
#include <vector>

#include "slots/kit/respins/HoldAndWin.h"
#include "slots/kit/round/LineSlotView.h"

namespace slots {

// What a prize has paid in the end.
struct PaidPrize {
  int Pos = field("pos", -1);  // none, or any with "Grand": the prize of a full board
  std::string Prize = field("prize");
  Decimal PrizeValue = field("prize_value");

  bool IsGrand() const { return Pos < 0 || Prize == "Grand"; }
};

// The result of a slot whose respins are the plain ones.
struct RespinOutput : LineOutput {
  std::vector<RespinAnswer> Respins = field("respins");
  std::vector<PaidPrize> ShowPrizePay = field("show_prize_pay");
  int RsLeft = field("respins_left");
  bool IsGrandWon = false;  // a text, whatever it says; older answers only list what it pays
  RespinOutput();

  const PaidPrize* PaidOn(int cell) const;  // nullptr: none
  Decimal PrizeWin() const;
};

// The view of such a slot: prizes that have paid say the exact amount.
class RespinSlotView : public LineSlotView {
 public:
  // What is written on the prizes of a window, as the casino sends it with `sent`.
  std::vector<std::string> Labels(const RespinOutput& output, const std::vector<std::string>& sent) const;

 protected:
  std::shared_ptr<LineOutput> NewRecord() const override { return std::make_shared<RespinOutput>(); }
  std::string LabelOf(const PaidPrize& paid) const;
};

// Those of a game with such a view derive from these.
class RespinRules : public LineRules {
 public:
  std::vector<std::string> Texts(const LineOutput& output, std::vector<std::string> usual) const override;
};

}  // namespace slots
