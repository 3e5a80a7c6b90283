#include "slots/kit/respins/RespinSlotView.h"

#include "engine/base/Decimal.h"

namespace slots {
namespace {
const Component::Known<RespinSlotView> known;
const Component::Known<RespinRules> rules;
}  // namespace

RespinOutput::RespinOutput() {
  const Json grand = raw("Grand");
  IsGrandWon = grand.IsNull() ? std::ranges::any_of(ShowPrizePay, &PaidPrize::IsGrand) : !grand.Text().empty();
}

const PaidPrize* RespinOutput::PaidOn(int cell) const {
  auto paid =
      std::ranges::find_if(ShowPrizePay, [cell](const PaidPrize& one) { return one.Pos == cell && !one.IsGrand(); });
  return paid == ShowPrizePay.end() ? nullptr : &*paid;
}

Decimal RespinOutput::PrizeWin() const {
  Decimal sum;
  for (const PaidPrize& prize : ShowPrizePay) sum += prize.PrizeValue;
  return Respins.empty() ? 0 : sum;
}

std::vector<std::string> RespinSlotView::Labels(const RespinOutput& output,
                                                const std::vector<std::string>& sent) const {
  std::vector<std::string> labels;
  for (size_t cell = 0; cell < sent.size(); ++cell) {
    std::string label = prizeGame->prizes.Read(sent[cell], PlayedBet());
    const PaidPrize* paid = output.PaidOn(static_cast<int>(cell));
    labels.push_back(label.empty() || !paid ? label : LabelOf(*paid));
  }
  return labels;
}

std::string RespinSlotView::LabelOf(const PaidPrize& paid) const {
  std::string label = prizeGame->prizes.Read(paid.Prize, PlayedBet());
  return prizeGame->prizes.IsJackpot(label) ? label : paid.PrizeValue.Text();
}

std::vector<std::string> RespinRules::Texts(const LineOutput& output, std::vector<std::string> usual) const {
  const auto* result = dynamic_cast<const RespinOutput*>(&output);  // nullptr if the game has a record of its own
  const auto* view = dynamic_cast<const RespinSlotView*>(View());
  return result && view ? view->Labels(*result, result->WindowMisc) : usual;
}

}  // namespace slots
