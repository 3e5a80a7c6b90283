/*
 * Keeps the dealers of games that are dealt in their own way, and draws places, names and numbers
 * for them. Add and Of share one registry; DrawName and DrawWeighted both rest on DrawPlace.
 */
#include "standin/Dealer.h"

#include <cstdlib>

#include "engine/base/Text.h"

namespace standin {
namespace {

std::map<std::string, Dealer>& Dealers() {
  // Made at first use, because Add may run while static objects of other files are still being set
  // up, in no fixed order.
  static std::map<std::string, Dealer> all;
  return all;
}

}  // namespace

bool Dealer::Add(const std::string& game, Dealer dealer) { return Dealers().emplace(game, std::move(dealer)).second; }

// A game that nobody added gets an empty dealer here. The reference may be kept, since a map never
// moves its elements.
const Dealer& Dealer::Of(const std::string& game) { return Dealers()[game]; }

size_t DrawPlace(engine::Random& dice, const Json& weights) {
  int sum = 0;
  for (const Json& weight : weights.Items()) sum += int(weight.Int());
  for (const auto& [name, weight] : weights.Entries()) sum += int(weight.Int());
  int drawn = dice.Next(std::max(1, sum));
  size_t place = 0, last = std::max<size_t>(1, weights.Size()) - 1;
  // With [40, 30] a draw of 39 stays at place 0, as 39 - 40 is below 0, and 40 moves on to 1. The
  // last place takes what remains, so an empty table gives 0.
  while (place < last &&
         (drawn -= int((weights.IsArray() ? weights.Items()[place] : weights.Entries()[place].second).Int())) >= 0)
    ++place;
  return place;
}

std::string DrawName(engine::Random& dice, const Json& weights) {
  return weights.Size() > 0 ? weights.Entries()[DrawPlace(dice, weights)].first : "";
}

// A name that isn't a number counts as 0, and so does the empty name of an empty table.
int DrawWeighted(engine::Random& dice, const Json& weights) { return std::atoi(DrawName(dice, weights).c_str()); }

int DrawNumber(engine::Random& dice, const Json& numbers) { return int(dice.Pick(numbers.Items()).Int()); }

Cents JackpotPays(const Deal& deal, const std::string& name) {
  // The file gives the prize in bets, read as hundredths: 20 becomes 2000, which at a bet of 50
  // cents pays 1000 cents.
  return ReadCents(deal.data["prizes"]["jackpots"][engine::Upper(name)]) * deal.bet / 100;
}

}  // namespace standin
