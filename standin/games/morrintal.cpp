#include "standin/Dealer.h"
#include "standin/Games.h"

namespace standin {
namespace {

// Every card returns the same in the long run.
Json Turn(Deal& deal) {
  const Json& pays = deal.data["coeffs"];
  long long card = deal.input.IsNull() ? 1 + deal.dice.Next(int(pays.Size())) : deal.input.Int();
  if (card < 1 || card > static_cast<long long>(pays.Size())) throw Refusal(400, "INVALID_INPUT");
  double times = pays[int(card - 1)].Double();
  bool wins = deal.dice.Chance(0.95 / times);
  return Json::Object({{"input", card}, {"playPrize", MoneyNumber(wins ? std::llround(times * double(deal.bet)) : 0)}});
}

const bool dealt = Dealer::Add("morrintal", {.answer = Turn});

}  // namespace
}  // namespace standin
