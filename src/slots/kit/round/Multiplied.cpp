#include "slots/kit/round/Multiplied.h"

#include <numeric>

#include "services/text/NumberFormatHelper.h"

namespace slots {
namespace {

Decimal Sum(const LineWin& win) {
  return std::max<Decimal>(1, std::accumulate(win.By.begin(), win.By.end(), Decimal()));
}
Decimal Product(const LineWin& win) {
  return std::accumulate(win.By.begin(), win.By.end(), Decimal(1), std::multiplies<>());
}
// For a line with several multipliers whose win includes them: returns what they come to together. Another win of as
// many of the same symbols shows it, if that has one multiplier at most: without any both would pay the same. Returns 0
// if there is no such win.
Decimal Together(const LineWin& win, const std::vector<LineWin>& wins) {
  for (const LineWin& one : wins)
    if (one.By.size() < 2 && one.WinningSymbol == win.WinningSymbol && one.Pc == win.Pc)
      for (Decimal several : {Sum(win), Product(win)})
        if (one.Win * several == win.Win * Sum(one)) return several;
  return 0;
}

}  // namespace

void MultipliedLines::Settle(std::vector<LineWin>& wins) const {
  Decimal plain, added, multiplied;
  for (const LineWin& one : wins) {
    plain += one.Win;
    added += one.Win * Sum(one);
    multiplied += one.Win * Product(one);
  }
  auto fits = [this](Decimal sum) { return sum == told || (won && sum + others == *won); };
  const bool isHeld = won && (plain + others == *won || *won < std::min(added, multiplied));
  const bool adds = !isHeld && fits(added), multiplies = !isHeld && !adds && fits(multiplied);
  for (LineWin& one : wins) {
    const Decimal sum = Sum(one), product = Product(one);
    if (isHeld) {
      const Decimal several = sum == product ? sum : times > 0 ? times : Together(one, wins);
      one.Times = several == sum || several == product ? several : Decimal(1);
    } else {
      one.Win = one.Win * (one.Times = adds ? sum : multiplies ? product : Decimal(1));
    }
  }
}

std::string ProductText(Decimal product, Decimal times) {
  return services::AmountText(product.DividedBy(times, 2)) + " × " + times.Trimmed().Text() + " = " +
         services::AmountText(product);
}

}  // namespace slots
