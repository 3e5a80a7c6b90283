#include "slots/kit/round/Multiplied.h"

namespace slots {
namespace {

Decimal Sum(const LineWin& win) {
  return std::max<Decimal>(1, std::accumulate(win.By.begin(), win.By.end(), Decimal()));
}
Decimal Product(const LineWin& win) {
  return std::accumulate(win.By.begin(), win.By.end(), Decimal(1), std::multiplies<>());
}

}  // namespace

void MultipliedLines::Settle(std::vector<LineWin>& wins) const {
  Decimal plain, added, multiplied;
  for (const LineWin& one : wins) plain += one.Win, added += one.Win * Sum(one), multiplied += one.Win * Product(one);
  auto fits = [this](Decimal sum) { return sum == told || (won && sum + others == *won); };
  const bool isHeld = won && (plain + others == *won || *won < std::min(added, multiplied));
  const bool adds = !isHeld && fits(added), multiplies = !isHeld && !adds && fits(multiplied);
  for (LineWin& one : wins) {
    const Decimal sum = Sum(one), product = Product(one);
    if (isHeld) one.Times = sum == product || sum == times ? sum : product == times ? product : Decimal(1);
    else one.Win = one.Win * (one.Times = adds ? sum : multiplies ? product : Decimal(1));
  }
}

}  // namespace slots
