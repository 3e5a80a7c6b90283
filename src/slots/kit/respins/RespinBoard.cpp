#include "slots/kit/respins/RespinBoard.h"

#include "engine/base/Lists.h"
#include "engine/motion/Tween.h"
#include "slots/kit/round/LineSlotView.h"

namespace slots {
namespace {
using enum SlotWinLineAnimationType;

// When the board closes, cells without a prize (-1 in `last`) show the symbols of the spin again. But if a prize now
// covers a part of a tall symbol, its other cells get small symbols, as half a symbol can't be shown.
void ReplaceCut(std::vector<int>& last, const std::vector<int>& spun, const SlotGameConfig& config) {
  const std::vector<int> small = config.GetSymbolsIdByType(SlotSymbolType::Low);
  const int width = config.reelsAmount, count = static_cast<int>(std::min(last.size(), spun.size()));
  auto isCut = [&](int cell, int step) {
    int id = spun[cell];
    while ((cell += step) >= 0 && cell < count && spun[cell] == id)
      if (last[cell] >= 0) return true;
    return false;
  };
  for (int cell = 0; cell < count; ++cell)
    if (last[cell] < 0 && (Contains(config.doubleSymbols, spun[cell]) || Contains(config.tripleSymbols, spun[cell])) &&
        (isCut(cell, -width) || isCut(cell, width)))
      last[cell] = small.empty() ? -1 : small[cell % std::ssize(small)];
}

}  // namespace

void RespinBoard::OnCreate() {
  view = GetInParents<LineSlotView>();
  canvas->SetEnabled(false);
}

bool RespinBoard::IsOpen() const { return canvas->IsEnabled(); }

void RespinBoard::Fill(const PrizeWindow& window) {
  std::vector<int> passing = view->Strip(strip, 0), fillers = passing;
  std::erase_if(fillers, [this](int symbol) { return game->prizes.Has(symbol); });
  reels->SetStrip(std::move(passing), std::move(fillers));
  reels->Show(window.symbols, window.prizes);
  canvas->SetEnabled(true);
  for (int cell : PrizeCells()) Hold(cell);
  prizes.clear();
  Keep(window);
}

void RespinBoard::ShowAgain(const PrizeWindow& window) {
  reels->Show(window.symbols, window.prizes);
  Keep(window);
}

void RespinBoard::ShowOnReels() {
  PrizeWindow last;
  const std::vector<int> blank = view->Config()->GetSymbolsIdByType(SlotSymbolType::Blank);
  for (int cell = Above(); cell < reels->ReelsCount(); ++cell) {
    int symbol = reels->SymbolOf(cell);
    last.symbols.push_back(Contains(blank, symbol) ? -1 : symbol);
    last.prizes.push_back(PrizeOn(cell));
  }
  ReplaceCut(last.symbols, view->Output()->Window, *view->Config());
  view->Board().ShowWindow(last.symbols, last.prizes);
}

void RespinBoard::Clear() {
  PutBack();
  if (words) words->Hide();
  hasSaidDark = false;
  if (!IsOpen()) return;
  lit.clear();
  for (int cell = 0; cell < reels->ReelsCount(); ++cell)
    if (SymbolContainer* twin = reels->ReelAt(cell)->GetTwinSymbol(0)) twin->ApplyVisualEffect(false);
  reels->HideTwins();
  canvas->SetEnabled(false);
  reels->Clear();
}

std::string RespinBoard::PrizeOn(int cell) const {
  auto prize = prizes.find(cell);
  return prize == prizes.end() ? "" : prize->second;
}

std::vector<int> RespinBoard::PrizeCells() const {
  std::vector<int> cells;
  int width = view->Config()->reelsAmount;
  for (int reel = 0; reel < width; ++reel)
    for (int cell = reel; cell < reels->ReelsCount(); cell += width)
      if (HoldsPrize(cell)) cells.push_back(cell);
  return cells;
}

int RespinBoard::Above() const {
  return std::max(0, reels->ReelsCount() - view->Config()->reelsAmount * view->Config()->symbolsPerReel);
}

// ---- what prizes do on it

void RespinBoard::Hold(int cell) {
  reels->ReelAt(cell)->ShowTwin(0);  // its copy, which is drawn above the frame's plate
  reels->ReelAt(cell)->ShowMaskAndFrame(0, ColorOf(cell), 0);
}

void RespinBoard::Light(int cell, bool on) {
  if (on) {
    lit.insert(cell);
    Hold(cell);
  } else reels->ReelAt(cell)->HideMaskAndFrameImmediately(0);
  if (SymbolContainer* twin = reels->ReelAt(cell)->GetTwinSymbol(0)) twin->ApplyVisualEffect(!on);
  if (!on && words && !darkTerm.empty() && !std::exchange(hasSaidDark, true)) words->Teach(darkTerm);
}

void RespinBoard::Keep(const PrizeWindow& window) {
  for (size_t cell = 0; cell < window.prizes.size(); ++cell) prizes[static_cast<int>(cell)] = window.prizes[cell];
  ShowSum();
}

void RespinBoard::Change(const PrizeChange& one) {
  reels->ShowCell(one.cell, one.symbol < 0 ? reels->SymbolOf(one.cell) : one.symbol, prizes[one.cell] = one.prize);
  Hold(one.cell);
  reels->ReelAt(one.cell)->ShowTwinAnimation(0, Short);
  view->PlaySound("Prize_Transform");
  ShowSum();
}

Routine RespinBoard::CoFall(PrizeFall fall) {
  if (fall.cells.empty()) co_return;
  auto twin = [this](int cell) -> Object* {
    ReelBase* reel = reels->ReelAt(cell);
    return reel && reel->GetTwinSymbol(0) ? reel->GetTwinSymbol(0)->Host() : nullptr;
  };
  std::vector<int> changed;
  float longest = 0;
  view->PlaySound("Prize_Add");
  for (auto [from, to] : fall.cells) {
    if (!twin(from) || !twin(to)) continue;
    falling.emplace_back(twin(from), twin(from)->Rect().position);
    AddUnique(changed, from);
    AddUnique(changed, to);
    reels->ReelAt(from)->HideMaskAndFrameImmediately(0);
    MoveWorldTo(twin(from), twin(to)->WorldPosition(), FallTime(from)).SetEase(Ease::OutBounce);
    longest = std::max(longest, FallTime(from));
  }
  co_await Seconds(longest);
  PutBack();
  for (int cell : changed) {
    size_t at = static_cast<size_t>(cell);
    int symbol = at < fall.after.symbols.size() ? fall.after.symbols[at] : -1;
    bool holds = game->prizes.Has(symbol);
    if (holds) prizes[cell] = at < fall.after.prizes.size() ? fall.after.prizes[at] : "";
    else prizes.erase(cell);
    reels->ShowCell(cell, holds || empty < 0 ? symbol : empty, holds ? prizes[cell] : "");
    if (holds) Hold(cell);
    else {
      reels->ReelAt(cell)->HideTwin(0, true);
      reels->ReelAt(cell)->HideMaskAndFrameImmediately(0);
    }
  }
  co_await Seconds(0.15f);
}

void RespinBoard::PutBack() {
  for (const auto& [object, place] : std::exchange(falling, {}))
    if (object) {
      KillTweens(object);
      object->SetPosition(place);
    }
}

}  // namespace slots
