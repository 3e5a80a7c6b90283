// Tovarrin: three lanterns that touch start respins. The wilder the player wants it, the rarer they are and the more
// they hold.
#include "standin/PrizeGroup.h"

namespace standin {
namespace {

constexpr int lantern = 11;

int Volatility(const Deal& deal) { return std::clamp(int(deal.input.Int(1)), 1, 3); }

void Place(Deal& deal) {
  if (!HasPrizeGroup(deal) || deal.dice.Next(Volatility(deal)) == 0) return;
  for (size_t cell = 0; cell < deal.spin.window.size(); ++cell)
    if (deal.spin.window[cell] == lantern) deal.spin.window[cell] = deal.spin.inners[cell % deal.spin.inners.size()];
}

const bool dealt =
    Dealer::Add("tovarrin", {.window = Place, .wins = [](Deal& deal) { PayPrizeGroup(deal, Volatility(deal)); }});

}  // namespace
}  // namespace standin
