#include "slots/kit/respins/RespinReels.h"

#include "engine/base/Lists.h"
#include "engine/motion/Tween.h"
#include "slots/kit/prizes/PrizeSymbol.h"

namespace slots {
namespace {
const Component::Known<RespinReels> known;
}

void RespinReels::OnCreate() {
  ClassicReelsSpinner::OnCreate();
  firstReelKeepsItsSpeed = false;
}

int RespinReels::TurnOf(int reel) const {
  auto at = std::ranges::find(turning, reel);
  return at == turning.end() ? -1 : static_cast<int>(at - turning.begin());
}

void RespinReels::SetStrip(std::vector<int> strip, std::vector<int> others) {
  for (ReelBase* reel : reels)
    reel->SetReelSequence(strip, strip.empty() ? 0 : Random::Shared().Next(static_cast<int>(strip.size())));
  if (giant) giant->SetReelSequence(std::move(strip), 0);
  fillers = std::move(others);
}

void RespinReels::Show(const std::vector<int>& window, const std::vector<std::string>& prizes) {
  turning.clear();
  SetReelsStopped();
  StartUpdates();
  for (Reel* reel : Reels()) {
    reel->SetupReel(ReelBase::randomStart);
    reel->ResetPositions();
  }
  SetDefaultFinalSymbols();
  if (giant) {
    giant->ResetReel();
    giant->SetIndexesByPosition();
  }
  for (size_t cell = 0; cell < std::min(window.size(), reels.size()); ++cell)
    if (IsShown(static_cast<int>(cell))) ShowCell(static_cast<int>(cell), window[cell], At(prizes, cell));
  HideTwins();
}

void RespinReels::Clear() {
  Destroy();
  for (ReelBase* reel : reels)
    for (const auto& cells : {reel->GetAllSymbols(), reel->GetAllTwinSymbols()})
      for (SymbolContainer* cell : cells)
        if (auto* prize = dynamic_cast<PrizeSymbol*>(cell)) prize->Unload();
}

int RespinReels::SymbolOf(int cell) const {
  ReelBase* reel = ReelAt(cell);
  const SlotIcon* symbol = reel ? reel->GetSymbolInfo(0) : nullptr;
  return symbol ? symbol->Id : -1;
}

void RespinReels::Dim(const std::vector<int>& but) {
  Brighten();
  for (int cell = 0; cell < ReelsCount(); ++cell) {
    ReelBase* reel = ReelAt(cell);
    SymbolContainer* symbol = reel && !Contains(but, cell) ? reel->GetSymbolOnReel(0) : nullptr;
    CanvasGroup* group = symbol ? symbol->Group() : nullptr;
    if (!group || group->GetAlpha() < 1) continue;  // it is hidden, since its copy above the shadow is shown
    FadeTo(group, 0.3f, 0.15f);
    dimmed.emplace_back(group);
  }
}

void RespinReels::Brighten() {
  for (const Ref<CanvasGroup>& one : std::exchange(dimmed, {}))
    if (one) {
      KillTweens(one);
      one->SetAlpha(1);
    }
}

void RespinReels::Turn(std::vector<int> cells) {
  std::erase_if(cells, [this](int cell) { return !IsShown(cell); });
  turning = std::move(cells);
  SpinReels();
}

void RespinReels::PlanStops() {
  if (turning.empty()) return;
  currentStopDelay = std::min(stopReelDelay, mostStopTime / static_cast<float>(turning.size()));
  for (size_t i = 0; i < turning.size(); ++i)
    stopTimeDelays.at(static_cast<size_t>(turning[i])) = currentStopDelay * static_cast<float>(i);
}

void RespinReels::Land(std::vector<int> window, const std::vector<std::string>& prizes) {
  for (int& symbol : window)
    if (symbol < 0) symbol = Random::Shared().Pick(fillers, symbol);
  SetFinalSymbols(window);
  SetSymbolMeta(prizes);
  SetReelsStopping();
}

}  // namespace slots
