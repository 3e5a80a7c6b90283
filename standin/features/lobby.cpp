#include <cmath>

#include "engine/base/Home.h"
#include "engine/base/Text.h"
#include "standin/Answers.h"
#include "standin/Dealer.h"
#include "standin/House.h"

// What the lobby tells besides its tiles: a game for whoever can't decide, and what is won everywhere.
namespace standin {
namespace {

// As often as the file that names the games says.
const bool surprise = House::Open([](House& house) {
  const Json config = ReadJsonFile(engine::ProjectHome() / "standin/answers/random-game.json");
  const Json weights = config["GET /api/v2/lobby/random/config"]["gameNameToWeight"];
  house.Answer("GET /api/v2/lobby/random/select",
               [&house, weights](Visit&) { return Json::Object({{"name", DrawName(house.dice, weights)}}); });
});

constexpr long long minute = 60'000, day = 1440 * minute;
constexpr long long pause = 5 * minute;  // between two wins of others
constexpr int winsPerGreatOne = 24, betsOfBigWin = 20;

struct Win {
  std::string game;
  Cents amount;
  long long at;
};

// Others win every five minutes, at any moment the same. What the players of this casino win stands in its kept "wins",
// the newest first: {"game": "BRELLOW", "amount": 12050, "at": ...}.
class Wins {
 public:
  explicit Wins(House& house) : house(house) {}

  void OnPlayed(const Bet& bet) const;
  Json TellTile(Visit&) const;
  Json TellPage(Visit&) const;

 private:
  std::vector<Win> Since(long long moment, Cents least) const;  // the newest first
  static Json Write(const std::vector<Win>& wins, size_t most);
  Json Best(long long days, size_t most) const {
    auto wins = Since(house.Now() - days * day, Great());
    std::ranges::sort(wins, std::greater(), &Win::amount);
    return Write(wins, most);
  }
  Json Lately(size_t most) const { return Write(Since(house.Now() - day, 0), most); }
  Cents Great() const { return house.market.Sum(1000'00); }

  House& house;
  const std::vector<std::string> games = engine::ReadValue<std::vector<std::string>>(
      ReadJsonFile(engine::ProjectHome() / "standin/answers/tables/great-wins.json"));
};

// Free spins count together with the spin that won them.
void Wins::OnPlayed(const Bet& bet) const {
  const Play& play = bet.player.plays[bet.game];
  if (bet.player.demo || play.freeSpins > 0 || play.series < betsOfBigWin * play.bet) return;
  Json& own = house.kept.At("wins");
  if (!own.IsArray()) own = Json::List();
  auto& all = own.Items();
  all.insert(all.begin(),
             Json::Object({{"game", engine::Upper(bet.game)}, {"amount", play.series}, {"at", house.Now()}}));
  std::erase_if(all, [this](const Json& one) { return one["at"].Int() < house.Now() - 30 * day; });
}

std::vector<Win> Wins::Since(long long moment, Cents least) const {
  std::vector<Win> wins;
  for (const Json& one : house.kept["wins"].Items())
    if (one["at"].Int() >= moment && one["amount"].Int() >= least)
      wins.push_back({one["game"].Text(), one["amount"].Int(), one["at"].Int()});
  for (long long number = house.Now() / pause; number * pause >= moment; --number) {
    const bool isGreat = number % winsPerGreatOne == 0;
    if (!isGreat && least > 0) continue;
    engine::Random dice{uint64_t(number)};
    const std::string game = dice.Pick(games);
    const double share = dice.NextDouble(),  // small ones from 20 to 900, great ones from 1000 to half a million
        sum = isGreat ? 1000 / (0.002 + 0.998 * share) : 20 * std::pow(45, share);
    wins.push_back({game, house.market.Sum(std::llround(100 * sum)), number * pause});
  }
  std::ranges::sort(wins, std::greater(), &Win::at);
  return wins;
}

Json Wins::Write(const std::vector<Win>& wins, size_t most) {
  Json list = Json::List();
  for (const Win& one : wins)
    if (list.Size() < most)
      list.Add(Json::Object({{"game", one.game}, {"amount", MoneyNumber(one.amount)}, {"recorded", one.at}}));
  return list;
}

Json Wins::TellTile(Visit&) const {
  return Json::Object({{"topEntries", Write(Since(house.Now() - 7 * day, Great()), 6)}, {"ticker", Lately(10)}});
}

// The game of the day is the one that has paid most since yesterday.
Json Wins::TellPage(Visit&) const {
  std::map<std::string, Cents> paid;
  for (const Win& one : Since(house.Now() - day, 0)) paid[one.game] += one.amount;
  const auto best = std::ranges::max_element(paid, {}, [](const auto& one) { return one.second; });
  return Json::Object({{"weeklyTop", Best(7, 25)},
                       {"monthlyTop", Best(30, 40)},
                       {"ticker", Lately(14)},
                       {"topGame", Json::Object({{"game", best->first}, {"totalWins", MoneyNumber(best->second)}})}});
}

const bool wins = House::Open([](House& house) {
  auto wins = std::make_shared<Wins>(house);
  house.Played([=](Bet& bet) { wins->OnPlayed(bet); });
  house.Answer("GET /api/v2/leaderboards/short", [=](Visit& visit) { return wins->TellTile(visit); });
  house.Answer("GET /api/v2/leaderboards/full", [=](Visit& visit) { return wins->TellPage(visit); });
});

}  // namespace
}  // namespace standin
