#include "slots/kit/round/WinOnTop.h"

#include "slots/kit/cells/Flight.h"

namespace slots {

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
    bool isBig = View()->IsBigWin(whole);  // then its celebration counts it, and the panel follows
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
    if (isBig) co_await View()->CoCelebrate(whole, before + whole);
    storage.SetWin(before + whole, isBig);
    if (!isBig) co_await Seconds(pause);
  }
  OnPaid();
}

}  // namespace slots
