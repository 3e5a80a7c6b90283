#include "games/vessomar/Vessomar.h"

#include "api/GameModule.h"
#include "engine/base/Decimal.h"
#include "engine/motion/Tween.h"
#include "services/text/NumberFormatHelper.h"

namespace games::vessomar {
namespace {

const GameModule::Known module({.game = GameName::Vessomar, .serverId = "vessomar"});

const Component::Known<VessomarSlotView> view("VessomarSlotView");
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

std::vector<std::string> VessomarSlotView::Labels(const PlayVessomarOutputParam& output, const std::vector<std::string>& sent) const {
  std::vector<std::string> labels;
  for (size_t cell = 0; cell < sent.size(); ++cell) {
    const Prizes& prizes = prizeGame->prizes;
    std::string label = prizes.Read(sent[cell], dataStorage->Bet());
    auto paid = std::ranges::find(output.ShowPrizePay, static_cast<int>(cell), &VessomarPrizeData::Pos);
    if (!label.empty() && paid != output.ShowPrizePay.end()) {
      label = prizes.Read(paid->Prize, dataStorage->Bet());
      if (!prizes.IsJackpot(label)) label = Decimal(paid->PrizeValue).Text();
    }
    labels.push_back(std::move(label));
  }
  return labels;
}

std::vector<std::string> VessomarSlotView::TextsOf(const LineOutput& output) const { return Labels(Of<PlayVessomarOutputParam>(output), Of<PlayVessomarOutputParam>(output).WindowMisc); }

// ---- respins

RespinRound VessomarRespins::RoundOf(const LineOutput& output) const {
  const auto& result = Of<PlayVessomarOutputParam>(output);
  if (result.Respins.empty()) return {};
  auto& slot = dynamic_cast<VessomarSlotView&>(*view);
  RespinRound found{.start = {result.Window, slot.Labels(result, result.WindowMisc)}, .left = result.RsLeft, .win = result.PrizeWin()};
  for (const VessomarRespin& one : result.Respins) {
    Respin respin{.landed = {one.Window, slot.Labels(result, one.WindowMisc)}, .left = one.RespinsLeft};
    for (size_t cell = 0; cell < one.Stops.size(); ++cell)
      if (one.Stops[cell] != -1) respin.turning.push_back(static_cast<int>(cell));
    found.respins.push_back(std::move(respin));
  }
  for (const VessomarPrizeData& prize : result.ShowPrizePay)
    if (prize.Pos >= 0) found.pays.push_back({prize.Pos, prize.PrizeValue});
  if (const VessomarPrizeData* grand = result.GrandPrize()) found.grand = grand->PrizeValue;
  return found;
}

void VessomarRespins::ShowSum(const PrizeWindow& window) {
  Decimal all;
  for (size_t cell = 0; cell < std::min(window.symbols.size(), window.prizes.size()); ++cell)
    if (game->prizes.Has(window.symbols[cell])) all = all + Decimal(game->prizes.Worth(window.prizes[cell], Decimal(view->DataStorage()->Bet()).ToDouble()));
  sumText->SetText(services::AmountText(all.ToDouble()));
  if (std::exchange(sum, all.ToDouble()) < all.ToDouble()) PunchScale(sumText->Host(), {0.3f, 0.3f}, 0.4f, 3);
  if (sumGroup->GetAlpha() == 0) FadeTo(sumGroup, 1, 0.3f);
}

Routine VessomarRespins::CoRespin(Respin respin) {
  if (sum == 0) ShowSum(round.start);
  return HoldAndWin::CoRespin(std::move(respin));
}

Routine VessomarRespins::CoLanded(Respin respin, std::vector<int> fresh) {
  ShowSum(respin.landed);
  return HoldAndWin::CoLanded(std::move(respin), std::move(fresh));
}

void VessomarRespins::OnClose() {
  sum = 0;
  KillTweens(sumGroup);
  sumGroup->SetAlpha(0);
}

}  // namespace games::vessomar
