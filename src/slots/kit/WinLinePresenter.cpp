#include "slots/kit/WinLinePresenter.h"

#include "slots/kit/LineSlotView.h"
#include "slots/reels/ReelBase.h"

namespace slots {

void WinLinePresenter::Show(const Stage& on, std::vector<Win> shown, SlotWinLineAnimationType type, std::function<void()> call) {
  Stop();
  view = on.view, table = on.table, drawer = on.drawer, lazyDelay = on.lazyDelay;
  wins = std::move(shown);
  done = std::move(call);
  Routine run = type == SlotWinLineAnimationType::Lazy ? CoOneByOne() : CoAll(type);
  if (!run.IsRunning()) End();  // the game is being closed
}

void WinLinePresenter::Stop() {
  StopRoutines();
  done = nullptr;
}

void WinLinePresenter::End() {
  if (auto call = std::exchange(done, nullptr)) call();
}

float WinLinePresenter::Duration(SlotWinLineAnimationType type) const { return view->Config()->GetWinTime(type, 0); }

// A line that the table doesn't know still counts as won; it only has no cells to show.
std::vector<int> WinLinePresenter::ShowCells(const Win& win, SlotWinLineAnimationType type, bool framed) {
  std::vector<int> symbols;
  IReelsSpinner* reels = view->ReelsSpinner();
  for (int i = 0; i < std::min(reels->ReelsCount(), win.cells); ++i) {
    int row = table ? table->RowOf(win.line, i) : -1;
    ReelBase* reel = reels->ReelAt(i);
    const SlotIcon* symbol = row < 0 ? nullptr : reel->GetSymbolInfo(row);
    if (!symbol) continue;
    symbols.push_back(symbol->Id);
    if (framed) reel->ShowWinAnimationWithTwin(row, type, table->ColorOf(win.line), i == 0 ? win.score : 0, true);
    else reel->ShowWinAnimationWithTwin(row, type, true);
  }
  return symbols;
}

void WinLinePresenter::HideCells(const Win& win) {
  IReelsSpinner* reels = view->ReelsSpinner();
  for (int i = 0; i < std::min(reels->ReelsCount(), win.cells); ++i)
    if (int row = table ? table->RowOf(win.line, i) : -1; row >= 0) {
      reels->ReelAt(i)->StopWinAnimationWithTwin(row);
      reels->ReelAt(i)->HideTwin(row, true);
      reels->ReelAt(i)->HideMaskAndFrame(row);
    }
}

Routine WinLinePresenter::CoAll(SlotWinLineAnimationType type) {
  co_await NextFrame();
  view->HideShadowAndTwins();
  view->ShowShadow();
  std::vector<int> symbols;
  for (const Win& win : wins) {
    std::vector<int> shown = ShowCells(win, type, false);
    symbols.insert(symbols.end(), shown.begin(), shown.end());
    if (drawer && table) drawer->ShowLine(table->IndexOf(win.line), false, false);
  }
  view->PlaySound(view->Sounds().OfLines(symbols));
  co_await Seconds(Duration(type));
  if (drawer) drawer->HideAllLines();
  co_await NextFrame();
  for (const Win& win : wins) HideCells(win);
  view->HideShadow();
  End();
}

Routine WinLinePresenter::CoOneByOne() {
  co_await Seconds(lazyDelay);
  if (view->ReelsSpinner()->State() == ReelState::Spin) {
    done = nullptr;
    co_return;
  }
  if (view->IsInSeries() || view->ShowsTotal() || wins.empty()) {
    End();
    co_return;
  }
  view->ShowShadow();
  for (size_t i = 0;; i = (i + 1) % wins.size()) {
    ShowCells(wins[i], SlotWinLineAnimationType::Lazy, true);
    int index = table ? table->IndexOf(wins[i].line) : -1;
    if (drawer) drawer->ShowLine(index, false, false);
    co_await Seconds(std::max(0.1f, Duration(SlotWinLineAnimationType::Lazy)));
    if (drawer) drawer->HideLine(index, true);
    HideCells(wins[i]);
    do co_await NextFrame();
    while (drawer && drawer->IsLineShown(index));
  }
}

}  // namespace slots
