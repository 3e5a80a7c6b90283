#include "standin/Dealer.h"

namespace standin {
namespace {

std::map<std::string, Dealer>& Dealers() {
  static std::map<std::string, Dealer> all;
  return all;
}

}  // namespace

bool Dealer::Add(const std::string& game, Dealer dealer) { return Dealers().emplace(game, std::move(dealer)).second; }

const Dealer& Dealer::Of(const std::string& game) { return Dealers()[game]; }

std::string DrawName(engine::Random& dice, const Json& weights) {
  int sum = 0;
  for (const auto& [name, weight] : weights.Entries()) sum += int(weight.Int());
  int drawn = dice.Next(std::max(1, sum));
  for (const auto& [name, weight] : weights.Entries())
    if ((drawn -= int(weight.Int())) < 0) return name;
  return "";
}

int DrawWeighted(engine::Random& dice, const Json& weights) { return std::atoi(DrawName(dice, weights).c_str()); }

}  // namespace standin
