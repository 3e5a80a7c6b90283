#include "slots/kit/round/WinOnTop.h"

#include "slots/kit/cells/Flight.h"

namespace slots {

void WinOnTop::Stop() {
  SpinFeature::Stop();
  if (panel) Flights::Below(panel).Clear();
}

Routine WinOnTop::CoPlay(LineOutputPtr result) {
  if (Decimal more = Brought(); more > 0) {
    Parts parts = PartsOf(*result);
    if (parts.money > 0) {
      ShowMoney();
      if (panel) co_await Seconds(flight);
      View()->Count(parts.money);
      co_await Seconds(View()->TimeAfter(parts.money, pause));
    }
    if (parts.times > 1) {
      ShowTimes();
      co_await Seconds(panel ? flight : pause / 2);
    }
    View()->Count(more - parts.money);
    if (more > parts.money) co_await Seconds(View()->TimeAfter(more, pause));
  }
  OnPaid();
}

}  // namespace slots
