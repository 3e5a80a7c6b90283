#include "engine/base/Text.h"
#include "standin/House.h"
#include "standin/MetaMoney.h"

// Crystals and sparks of each player, the raffle and the pinata. The first bets in a sparkling slot bring sparks, and
// the last of them lets all of them fly to the balance.
namespace standin {
namespace {

constexpr long long day = 86'400'000;
constexpr int sparklingBets = 5;
const std::vector<std::string> sparkling = {"BRELLOW",  "GORVESSA",  "VESSOMAR", "BRASTOW",
                                            "ISTRELLE", "DUNMARROW", "TRAVESSIN"};

Json Amount(double amount, const char* type) { return Json::Object({{"amount", amount}, {"type", type}}); }
std::string In(long long time) { return std::to_string(Now() + time); }

void AddMoney(const Player& player, Json& balance) {
  if (player.demo) return;
  Json balances;
  for (const auto& [type, atStart] : metaMoneyAtStart)
    balances.Add(Json::Object({{"balance", MetaMoney(player, type)}, {"type", type}}));
  balance.Set("metaMoney", Json::Object({{"enabled", true}, {"balances", balances}}));
}

class Sparks {
 public:
  explicit Sparks(House& house) : house(house) {}

  void OnPlayed(Bet& bet) {
    std::string slot = engine::Upper(bet.game);
    if (bet.player.demo || bet.price == 0 || !std::ranges::count(sparkling, slot)) return;
    int count = ++all[bet.player.userId].bets[slot];
    if (count > sparklingBets) return;
    AddMetaMoney(bet.player, "TYPE_30", 3);
    bet.answer.Set("spark", Json::Object({{"sparkAccrualReasons", Json::List({"SPARKLING_SLOT"})},
                                          {"lastSparklingSlotBet", count == sparklingBets}}));
  }

  // ---- the raffle
  Json TellNext(Visit& visit) {
    Own& own = all[visit.player->userId];
    Json slots;
    for (const std::string& slot : sparkling)
      slots.Add(Json::Object({{"slot", slot}, {"played", own.bets[slot] >= sparklingBets}}));
    return Json::Object({{"prizePool", 125000},
                         {"periodEnd", In(day * 2 + 7'000'000)},
                         {"pinataAvailable", own.nextPinata <= Now()},
                         {"sparklingSlots", slots},
                         {"minerMultiplier", 1.5},
                         {"dailyMultiplier", 1.2},
                         {"betsRemainingForActiveDay", 3}});
  }
  Json TellStart(Visit&) { return Json::Object({{"startTime", In(day * 2)}}); }
  Json TellLast(Visit&) {
    return Json::Object(
        {{"lastRaffleDate", In(-day * 5)}, {"won", Amount(180, "CRYSTAL")}, {"collected", Amount(42, "SPARKS")}});
  }
  Json ListPast(Visit&) {
    Json history = Json::List({Json::Object({{"periodStart", In(-day * 5)},
                                             {"won", Amount(180, "CRYSTAL")},
                                             {"collected", Amount(42, "SPARKS")}})});  // the last one
    for (int i = 1; i <= 12; ++i)
      history.Add(Json::Object({{"periodStart", In(-day * (5 + 7 * i))},
                                {"won", Amount(15 * i, "CRYSTAL")},
                                {"collected", Amount(9 * i, "SPARKS")}}));
    return Json::Object({{"history", history}});
  }
  Json ListWinners(Visit&) {
    Json winners;
    for (int i = 0; i < 60; ++i)
      winners.Add(Json::Object({{"prize", Amount(5000.0 / (i + 1), "CRYSTAL")},
                                {"collected", Amount(900 - i * 12, "SPARKS")},
                                {"profile", Stranger(i + 1)},
                                {"me", i == 7}}));
    return Json::Object({{"winners", winners}});
  }

  // ---- the pinata
  Json TellPinata(Visit& visit) {
    long long next = all[visit.player->userId].nextPinata;
    return Json::Object({{"available", next <= Now()}, {"nextAvailableAt", std::to_string(next)}});
  }
  Json OpenPinata(Visit& visit) {
    long long& next = all[visit.player->userId].nextPinata;
    if (next > Now()) throw Refusal(400, "PINATA_NOT_AVAILABLE");
    next = Now() + day;
    AddMetaMoney(*visit.player, "TYPE_30", 25);
    return Json::Object({{"balance", Json::Object({{"amount", Json::List({Amount(25, "TYPE_30")})}})},
                         {"nextAvailableAt", std::to_string(next)},
                         {"playerBalance", house.games.Balance(*visit.player)}});
  }

 private:
  struct Own {
    std::map<std::string, int> bets;  // by slot
    long long nextPinata = 0;
  };
  House& house;
  std::map<int, Own> all;  // by player
};

const bool sparks = House::Open([](House& house) {
  auto sparks = std::make_shared<Sparks>(house);
  house.AddToBalance(AddMoney);
  house.Played([sparks](Bet& bet) { sparks->OnPlayed(bet); });
  house.Answer<Sparks>(sparks, {{"GET /api/v2/spark/raffle/next", &Sparks::TellNext},
                                {"GET /api/v2/spark/raffle/start-time", &Sparks::TellStart},
                                {"GET /api/v2/spark/raffle/summary", &Sparks::TellLast},
                                {"GET /api/v2/spark/raffle/history", &Sparks::ListPast},
                                {"GET /api/v2/spark/raffle/latest/winners", &Sparks::ListWinners},
                                {"GET /api/v2/pinata/status", &Sparks::TellPinata},
                                {"POST /api/v2/pinata/open", &Sparks::OpenPinata}});
});

}  // namespace
}  // namespace standin
