#include "slots/kit/round/WinOnTop.h"

#include "slots/kit/cells/Flight.h"

namespace slots {

Decimal WinOnTop::Whole(const LineOutput& result) const {
  return Decimal(result.CumulWin) - Decimal(View()->WonBefore()) - Decimal(result.DeferredWin());
}

double WinOnTop::WinOf(const LineOutput& result) const {
  return (Whole(result) - SumOf(result.LineWins)).ToDouble();
}

void WinOnTop::Stop() {
  SpinFeature::Stop();
  if (panel) Flights::Below(panel).Clear();
}

Routine WinOnTop::CoPlay(LineOutputPtr result) {
  if (double more = WinOf(*result); more > 0) {
    SlotDataStorage& storage = *View()->DataStorage();
    Parts parts = PartsOf(*result);
    Decimal before = Decimal(View()->WonBefore()), whole = Whole(*result);
    if (parts.money > 0) {
      ShowMoney();
      if (panel) co_await Seconds(flight);
      storage.SetWin((before + whole - Decimal(more) + Decimal(parts.money)).ToDouble());
      co_await Seconds(pause);
    }
    if (parts.times > 1) {
      ShowTimes();
      co_await Seconds(panel ? flight : pause / 2);
    }
    storage.SetWin((before + whole).ToDouble());
    co_await Seconds(pause);
    co_await View()->CoCelebrate(whole.ToDouble());
  }
  OnPaid();
}

void WinOnTopView::ShowWinAnimation(double win, std::function<void()> callback) {
  LineOutputPtr result = Output();
  bool isMore = result && Steps().StillToWin(*result) > 0;
  isMore ? SlotView::ShowWinAnimation(0, std::move(callback))
         : LineSlotView::ShowWinAnimation(win, std::move(callback));
}

}  // namespace slots
