#include "games/vessomar/Vessomar.h"

#include "api/GameModule.h"
#include "engine/base/Decimal.h"

namespace games::vessomar {
namespace {

const GameModule::Known module({.game = GameName::Vessomar, .serverId = "vessomar"});

const Component::Known<VessomarSlotView> view("VessomarSlotView");
const Component::Known<VessomarExpansion> expansion("VessomarExpansion");
const Component::Known<VessomarRespins> respins("VessomarRespins");

constexpr const char* grandPrize = "Grand";

}  // namespace

// ---- the result

// The expanding symbol has its own fields.
PlayVessomarOutputParam::PlayVessomarOutputParam() {
  if (!AwardsFreeSpins()) Special.reset();
}

double PlayVessomarOutputParam::PrizeWin() const {
  Decimal sum;
  for (const VessomarPrizeData& prize : ShowPrizePay) sum = sum + Decimal(prize.PrizeValue);
  return Respins.empty() ? 0 : sum.ToDouble();
}

const VessomarPrizeData* PlayVessomarOutputParam::GrandPrize() const {
  auto grand = std::ranges::find(ShowPrizePay, grandPrize, &VessomarPrizeData::Prize);
  return grand == ShowPrizePay.end() ? nullptr : &*grand;
}

// ---- the reels

std::vector<std::string> VessomarSlotView::Labels(const PlayVessomarOutputParam& output,
                                                  const std::vector<std::string>& sent) const {
  std::vector<std::string> labels;
  for (size_t cell = 0; cell < sent.size(); ++cell) {
    const Prizes& prizes = prizeGame->prizes;
    std::string label = prizes.Read(sent[cell], PlayedBet());
    auto paid = std::ranges::find(output.ShowPrizePay, static_cast<int>(cell), &VessomarPrizeData::Pos);
    if (!label.empty() && paid != output.ShowPrizePay.end()) label = LabelOf(*paid);
    labels.push_back(std::move(label));
  }
  return labels;
}

std::string VessomarSlotView::LabelOf(const VessomarPrizeData& paid) const {
  std::string label = prizeGame->prizes.Read(paid.Prize, PlayedBet());
  return prizeGame->prizes.IsJackpot(label) ? label : Decimal(paid.PrizeValue).Text();
}

std::optional<std::string> VessomarSlotView::CoveringLabel(const PlayVessomarOutputParam& output, int cell) const {
  if (!IsPrize(output.SpecialSymbol())) return "";
  if (output.ShowPrizePay.empty()) return Prizes::none;
  auto paid = std::ranges::find(output.ShowPrizePay, cell, &VessomarPrizeData::Pos);
  return paid == output.ShowPrizePay.end() ? std::nullopt : std::optional(LabelOf(*paid));
}

std::vector<std::string> VessomarSlotView::TextsOf(const LineOutput& output) const {
  return Labels(Of<PlayVessomarOutputParam>(output), Of<PlayVessomarOutputParam>(output).WindowMisc);
}

// ---- respins

RespinRound VessomarRespins::RoundOf(const LineOutput& output) const {
  const auto& result = Of<PlayVessomarOutputParam>(output);
  if (result.Respins.empty()) return {};
  auto& slot = dynamic_cast<VessomarSlotView&>(*view);
  RespinRound found{.start = {result.Window, slot.Labels(result, result.WindowMisc)},
                    .left = result.RsLeft,
                    .win = result.PrizeWin()};
  for (const RespinAnswer& one : result.Respins)
    found.respins.emplace_back(Usual(one)).landed.prizes = slot.Labels(result, one.WindowMisc);
  for (const VessomarPrizeData& prize : result.ShowPrizePay)
    if (prize.Pos >= 0) found.pays.push_back({prize.Pos, prize.PrizeValue});
  if (const VessomarPrizeData* grand = result.GrandPrize()) found.grand = grand->PrizeValue;
  return found;
}

}  // namespace games::vessomar
