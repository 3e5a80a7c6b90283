/*
 * Tosses five coins against the faces the player sends and answers with a prize set by the number
 * of matches.
 */
#include "engine/data/Field.h"
#include "standin/Dealer.h"
#include "standin/Games.h"

namespace standin {
namespace {

constexpr size_t coins = 5;

Json Toss(Deal& deal) {
  auto expected = engine::ReadValue<std::vector<int>>(deal.input);
  // Without input the player bets on five zeros; this must precede the size check.
  if (deal.input.IsNull()) expected.assign(coins, 0);
  if (expected.size() != coins || std::ranges::any_of(expected, [](int face) { return face != 0 && face != 1; }))
    throw Refusal(400, "INVALID_INPUT");
  std::vector<int> tossed;
  int matches = 0;
  for (int face : expected) {
    tossed.push_back(deal.dice.Next(2));
    matches += tossed.back() == face;
  }
  // Indexed by 0 to 5 matches; 1.5 at a bet of 100 pays 150.
  double pays = deal.data["coeffs"][matches].Double();
  return Json::Object(
      {{"input", expected}, {"output", tossed}, {"playPrize", MoneyNumber(std::llround(pays * double(deal.bet)))}});
}

const bool dealt = Dealer::Add("skivvet", {.answer = Toss});

}  // namespace
}  // namespace standin
