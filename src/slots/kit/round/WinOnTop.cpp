#include "slots/kit/round/WinOnTop.h"

#include "slots/kit/cells/Flight.h"

namespace slots {
namespace {
const Component::Known<WinOnTopView> known;
}

Decimal WinOnTop::Whole(const LineOutput& result) const {
  return result.CumulWin - View()->WonBefore() - result.DeferredWin();
}

Decimal WinOnTop::WinOf(const LineOutput& result) const { return Whole(result) - SumOf(result.LineWins); }

void WinOnTop::Stop() {
  SpinFeature::Stop();
  if (panel) Flights::Below(panel).Clear();
}

Routine WinOnTop::CoPlay(LineOutputPtr result) {
  if (Decimal more = WinOf(*result); more > 0) {
    SlotDataStorage& storage = *View()->DataStorage();
    Parts parts = PartsOf(*result);
    Decimal before = View()->WonBefore(), whole = Whole(*result);
    isBig = View()->IsBigWin(whole);
    if (parts.money > 0) {
      ShowMoney();
      if (panel) co_await Seconds(flight);
      if (!isBig) storage.SetWin(before + whole - more + parts.money);
      co_await Seconds(pause);
    }
    if (parts.times > 1) {
      ShowTimes();
      co_await Seconds(panel ? flight : pause / 2);
    }
    if (isBig) co_await View()->CoCelebrate(whole);
    storage.SetWin(before + whole, isBig);
    if (!isBig) co_await Seconds(pause);
  }
  OnPaid();
}

void WinOnTopView::ShowWinAnimation(Decimal win, std::function<void()> callback) {
  LineOutputPtr result = Output();
  bool isMore = result && Steps().StillToWin(*result) > 0;
  isMore ? SlotView::ShowWinAnimation(0, std::move(callback))
         : LineSlotView::ShowWinAnimation(win, std::move(callback));
}

}  // namespace slots
