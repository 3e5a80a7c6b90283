#pragma once
#include <string>
#include <vector>

#include "slots/kit/respins/HoldAndWin.h"
#include "slots/kit/round/LineSlotView.h"

namespace slots {

// What a prize has paid at the end of the respins.
struct PaidPrize {
  int Pos = field("pos", -1);  // its cell; none for the prize of a full board ("Grand")
  std::string Prize = field("prize");
  Decimal PrizeValue = field("prize_value");

  bool IsGrand() const { return Pos < 0 || Prize == "Grand"; }
};

// The result of a slot with the usual respins.
struct RespinOutput : LineOutput {
  std::vector<RespinAnswer> Respins = field("respins");
  std::vector<PaidPrize> ShowPrizePay = field("show_prize_pay");
  int RsLeft = field("respins_left");
  bool IsGrandWon = false;  // older answers don't say it, but list what it pays
  RespinOutput();

  const PaidPrize* PaidOn(int cell) const;  // nullptr if this cell has paid nothing
  Decimal PrizeWin() const;
};

// The view of such a slot. Prizes that have paid show the exact amount.
class RespinSlotView : public LineSlotView {
 public:
  // The texts for the prizes of a window. `sent` are those that the casino has sent.
  std::vector<std::string> Labels(const RespinOutput& output, const std::vector<std::string>& sent) const;

 protected:
  std::shared_ptr<LineOutput> NewRecord() const override { return std::make_shared<RespinOutput>(); }
  std::string LabelOf(const PaidPrize& paid) const;
};

// The rules of a game with such a view derive from these.
class RespinRules : public LineRules {
 public:
  std::vector<std::string> Texts(const LineOutput& output, std::vector<std::string> usual) const override;
};

}  // namespace slots
