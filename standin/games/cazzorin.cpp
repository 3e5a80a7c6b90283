#include "engine/data/Assets.h"
#include "engine/data/Field.h"
#include "standin/Answers.h"
#include "standin/Dealer.h"
#include "standin/Games.h"

namespace standin {
namespace {

constexpr int reels = 3, rows = 3, cherry = 1, seven = 7;
const std::map<int, int> multipliers = {{14, 2}, {15, 5}, {16, 25}};

const std::vector<std::vector<int>>& Strips() {
  static const auto strips = engine::ReadValue<std::vector<std::vector<int>>>(
      ReadJsonFile(engine::AssetRoot() / "games/cazzorin/strips.json")["Base_default"]);
  return strips;
}

Json Pull(Deal& deal) {
  std::vector<int> stops, window(reels * rows);
  for (int reel = 0; reel < reels; ++reel) {
    const auto& strip = Strips()[size_t(reel)];
    // On a symbol, or between two.
    int length = int(strip.size()), stop = 2 * deal.dice.Next(length / 2) + (deal.dice.Chance(0.15) ? 1 : 0);
    stops.push_back(stop);
    for (int row = 0; row < rows; ++row)
      window[size_t(row * reels + reel)] = strip[size_t((stop + 1 - row + length) % length)];
  }
  auto pays = [&](int symbol, int count) { return deal.data["coeffs"][std::to_string(symbol)][count - 1].Double(); };
  auto money = [&](double bets) { return std::llround(bets * double(deal.bet)); };
  int first = window[reels], second = window[reels + 1], third = window[reels + 2];
  auto times = multipliers.find(third);
  int multiplier = times == multipliers.end() ? 1 : times->second;

  Json output = Json::Object({{"window", window}, {"stops", stops}});
  Cents prize = 0;
  std::vector<int> cherries = CellsOf(window, cherry);
  if (first == second && first > cherry && (third == first || multiplier > 1)) {
    prize = money(multiplier > 1 ? pays(first, 2) * multiplier : pays(first, 3));
    output.Set(
        "line_wins",
        Json::List({Json::Object(
            {{"line", 1}, {"symb", first}, {"deg", reels}, {"multiplier", multiplier}, {"win", MoneyText(prize)}})}));
  } else if (cherries.size() > 1) {
    int by = cherries.size() == 2 && cherries.back() % reels != reels - 1 ? multiplier : 1;
    prize = money(pays(cherry, int(std::min<size_t>(cherries.size(), reels))) * by);
    output.Set(
        "cherry_wins",
        Json::List({Json::Object({{"win", MoneyText(prize)}, {"multiplier", by}, {"cherry_positions", cherries}})}));
  } else if (first == seven) {
    prize = money(pays(seven, 1));
    output.Set("consolation_wins",
               Json::List({Json::Object({{"win", MoneyText(prize)}, {"symb", seven}, {"position", reels}})}));
  }
  return Json::Object(
      {{"input", nullptr}, {"output", std::move(output)}, {"playPrize", MoneyNumber(prize)}, {"textGame", false}});
}

const bool dealt = Dealer::Add("cazzorin", {.answer = Pull});

}  // namespace
}  // namespace standin
