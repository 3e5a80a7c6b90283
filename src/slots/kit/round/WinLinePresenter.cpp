#include "slots/kit/round/WinLinePresenter.h"

#include "engine/base/Lists.h"
#include "engine/scene/StopAll.h"
#include "slots/kit/round/LineSlotView.h"
#include "slots/reels/ReelBase.h"

namespace slots {

void WinLinePresenter::Show(LineSlotView* on, SlotWinLines* with, std::vector<Win> shown, SlotWinLineAnimationType type,
                            Manner how, std::function<void()> call) {
  Stop();
  view = on, drawer = with, manner = how;
  wins = std::move(shown);
  done = std::move(call);
  Routine run = type == SlotWinLineAnimationType::Lazy ? CoOneByOne() : CoAll(type);
  if (!run.IsRunning()) End();  // the game is being closed
}

void WinLinePresenter::Stop() {
  StopAll(lines);
  StopRoutines();
  if (view) view->OnLineAlone({});
  done = nullptr;
}

void WinLinePresenter::End() {
  if (auto call = std::exchange(done, nullptr)) call();
}

float WinLinePresenter::Duration(SlotWinLineAnimationType type) const { return view->Config()->GetWinTime(type, 0); }

std::vector<int> WinLinePresenter::ShowCells(const Win& win, SlotWinLineAnimationType type, bool framed) {
  std::vector<int> symbols;
  std::vector<std::pair<ReelBase*, int>> places;  // a giant stands for several cells
  for (int cell : win.cells) AddUnique(places, view->ReelAndRow(cell));
  for (size_t i = 0; i < places.size(); ++i) {
    auto [reel, row] = places[i];
    const SlotIcon* symbol = reel ? reel->GetSymbolInfo(row) : nullptr;
    if (!symbol) continue;
    symbols.push_back(symbol->Id);
    if (framed)
      reel->ShowWinAnimationWithTwin(row, type, win.color, i == (places.size() - 1) / 2 ? win.score : 0, true, true, win.times);
    else
      reel->ShowWinAnimationWithTwin(row, type, true);
  }
  return symbols;
}

void WinLinePresenter::HideCells(const Win& win) {
  for (int cell : win.cells) {
    auto [reel, row] = view->ReelAndRow(cell);
    if (!reel) continue;
    reel->StopWinAnimationWithTwin(row);
    reel->HideTwin(row, true);
    reel->HideMaskAndFrame(row);
  }
}

Routine WinLinePresenter::CoAll(SlotWinLineAnimationType type) {
  co_await NextFrame();
  lines = view->CoShowLines(type);
  co_await lines;
  End();
}

Routine WinLinePresenter::CoShowTogether(SlotWinLineAnimationType type) {
  view->HideTwins();
  view->LinesShine.Raise();
  if (wins.empty()) co_return;
  view->Dim(true);
  std::vector<int> symbols;
  for (const Win& win : wins) {
    std::vector<int> shown = ShowCells(win, type, manner.framed);
    symbols.insert(symbols.end(), shown.begin(), shown.end());
    if (drawer) drawer->ShowLine(win.line, false, false);
  }
  view->PlaySound(view->LineSound(symbols));
  co_await Seconds(Duration(type));
  if (drawer) drawer->HideAllLines();
  if (view->StaysLit()) co_return;
  co_await view->CoBrighten();
  for (const Win& win : wins) HideCells(win);
}

Routine WinLinePresenter::CoOneByOne() {
  co_await Seconds(manner.lazyDelay);
  if (view->ReelsSpinner()->State() == ReelState::Spin) {
    done = nullptr;
    co_return;
  }
  if (view->IsInSeries() || view->ShowsTotal() || wins.empty()) {
    End();
    co_return;
  }
  view->Dim(true);
  for (size_t i = 0;; i = (i + 1) % wins.size()) co_await CoShowAlone(wins[i], SlotWinLineAnimationType::Lazy);
}

Routine WinLinePresenter::CoShowInTurn(SlotWinLineAnimationType type, float mostTime) {
  view->HideTwins();
  view->LinesShine.Raise();
  if (wins.empty()) co_return;
  view->Dim(true);
  float seconds = std::min(Duration(type), mostTime / static_cast<float>(wins.size()));
  for (size_t i = 0; i < wins.size(); ++i) {
    std::vector<int> symbols;
    for (int cell : wins[i].cells)
      if (auto [reel, row] = view->ReelAndRow(cell); reel && reel->GetSymbolInfo(row)) symbols.push_back(reel->GetSymbolInfo(row)->Id);
    view->PlaySound(view->LineSound(symbols));
    co_await CoShowAlone(wins[i], type, seconds);
  }
  co_await view->CoBrighten();
}

Routine WinLinePresenter::CoShowAmongAll(SlotWinLineAnimationType type, float mostTime) {
  view->HideTwins();
  view->LinesShine.Raise();
  if (wins.empty()) co_return;
  view->Dim(true);
  float seconds = std::min(Duration(type), mostTime / static_cast<float>(wins.size()));
  double again = 0;
  for (size_t i = 0; i < wins.size(); ++i) {
    if (Time().game >= again) {
      for (const Win& one : wins) ShowCells(one, type, false);
      again = Time().game + Duration(type);
    }
    std::vector<int> symbols;
    for (size_t at = 0; at < wins[i].cells.size(); ++at) {
      auto [reel, row] = view->ReelAndRow(wins[i].cells[at]);
      if (!reel) continue;
      reel->ShowMaskAndFrame(row, wins[i].color, at == (wins[i].cells.size() - 1) / 2 ? wins[i].score : 0, false, wins[i].times);
      if (const SlotIcon* symbol = reel->GetSymbolInfo(row)) symbols.push_back(symbol->Id);
    }
    view->PlaySound(view->LineSound(symbols));
    if (drawer) drawer->ShowLine(wins[i].line, false, false);
    co_await Seconds(std::max(0.1f, seconds));
    if (drawer) drawer->HideLine(wins[i].line, true);
    for (int cell : wins[i].cells)
      if (auto [reel, row] = view->ReelAndRow(cell); reel) reel->HideMaskAndFrameImmediately(row);
  }
  co_await view->CoBrighten();
  for (const Win& win : wins) HideCells(win);
}

Routine WinLinePresenter::CoShowAlone(Win win, SlotWinLineAnimationType type, float seconds) {
  ShowCells(win, type, true);
  view->OnLineAlone(win.cells);
  if (drawer) drawer->ShowLine(win.line, false, false);
  co_await Seconds(std::max(0.1f, seconds > 0 ? seconds : Duration(type)));
  if (drawer) drawer->HideLine(win.line, true);
  view->OnLineAlone({});
  HideCells(win);
  do co_await NextFrame();
  while (drawer && drawer->IsLineShown(win.line));
}

}  // namespace slots
