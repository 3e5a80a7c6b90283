/*
 * Pays a game of a single draw: the input picks a prize table, one random number picks at most one
 * prize from it, and the answer tells the table and the money won.
 */
#include "standin/Dealer.h"
#include "standin/Games.h"

namespace standin {
namespace {

struct Prize {
  double bets, chance;
};
// By volatility. Each returns the same in the long run.
const std::vector<Prize> prizes[] = {
    {{1.2, 0.3}, {2, 0.2}, {5, 0.038}}, {{2, 0.15}, {5, 0.07}, {20, 0.015}}, {{5, 0.06}, {20, 0.0175}, {100, 0.003}}};

Json Tell(Deal& deal) {
  long long volatility = deal.input.IsNull() ? 1 + deal.dice.Next(3) : deal.input.Int();
  if (volatility < 1 || volatility > std::ssize(prizes)) throw Refusal(400, "INVALID_INPUT");
  double draw = deal.dice.NextDouble(), won = 0;
  // The prize whose chance takes the draw below zero wins. With volatility 1, a draw of 0.4 keeps
  // 0.1 after the first prize and falls below zero at the second, which pays 2 bets; 0.6 outlasts
  // all three and wins nothing. Without the test for draw >= 0, later prizes would overwrite the
  // winner.
  for (const Prize& prize : prizes[volatility - 1])
    if (draw >= 0 && (draw -= prize.chance) < 0) won = prize.bets;
  return Json::Object({{"input", volatility}, {"playPrize", MoneyNumber(std::llround(won * double(deal.bet)))}});
}

const bool dealt = Dealer::Add("zandorin", {.answer = Tell});

}  // namespace
}  // namespace standin
