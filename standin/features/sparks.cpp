#include "engine/base/Text.h"
#include "standin/House.h"
#include "standin/MetaMoney.h"

// Crystals and sparks of each player, the raffle and the pinata. The first bets in a sparkling slot bring sparks, and
// the last of them lets all of them fly to the purse.
namespace standin {
namespace {

constexpr int sparklingBets = 5;
const std::vector<std::string> sparkling = {"BRELLOW",  "GORVESSA",  "VESSOMAR", "BRASTOW",
                                            "ISTRELLE", "DUNMARROW", "TRAVESSIN"};

struct Sparks {
  std::map<std::string, int> bets;  // by slot
  long long nextPinata = 0;
};

Json Amount(double amount, const char* type) { return Json::Object({{"amount", amount}, {"type", type}}); }

Json Face(int id, const char* first, const char* second) {
  return Json::Object(
      {{"user_id", id},
       {"first_name", first},
       {"second_name", second},
       {"sex", id % 2 ? "MALE" : "FEMALE"},
       {"avatar", Json::Object({{"body", id % 3 + 1}, {"head", 1}, {"eyes", 1}, {"mouth", 1}, {"hair", 1}})}});
}

const bool sparks = House::Open([](House& house) {
  auto all = std::make_shared<std::map<int, Sparks>>();
  constexpr long long day = 86'400'000;

  house.Purse([](const Player& player, Json& balance) {
    if (player.demo) return;
    Json balances;
    for (const auto& [type, atStart] : metaMoneyAtStart)
      balances.Add(Json::Object({{"balance", MetaMoney(player, type)}, {"type", type}}));
    balance.Set("metaMoney", Json::Object({{"enabled", true}, {"balances", balances}}));
  });

  house.Played([=](Bet& bet) {
    std::string slot = engine::Upper(bet.game);
    if (bet.player.demo || bet.price == 0 || !std::ranges::count(sparkling, slot)) return;
    Sparks& own = (*all)[bet.player.userId];
    int count = ++own.bets[slot];
    if (count > sparklingBets) return;
    AddMetaMoney(bet.player, "TYPE_30", 3);
    bet.answer.Set("spark", Json::Object({{"sparkAccrualReasons", Json::List({"SPARKLING_SLOT"})},
                                          {"lastSparklingSlotBet", count == sparklingBets}}));
  });

  house.Answer("GET /api/v2/spark/raffle/next", [=](Visit& visit) {
    const Sparks& own = (*all)[visit.player->userId];
    Json slots;
    for (const std::string& slot : sparkling) {
      auto played = own.bets.find(slot);
      slots.Add(
          Json::Object({{"slot", slot}, {"played", played != own.bets.end() && played->second >= sparklingBets}}));
    }
    return Json::Object({{"prizePool", 125000},
                         {"periodEnd", std::to_string(Now() + day * 2 + 7'000'000)},
                         {"pinataAvailable", own.nextPinata <= Now()},
                         {"sparklingSlots", slots},
                         {"minerMultiplier", 1.5},
                         {"dailyMultiplier", 1.2},
                         {"betsRemainingForActiveDay", 3}});
  });
  house.Answer("GET /api/v2/spark/raffle/start-time",
               [=](Visit&) { return Json::Object({{"startTime", std::to_string(Now() + day * 2)}}); });
  house.Answer("GET /api/v2/spark/raffle/summary", [=](Visit&) {
    return Json::Object({{"lastRaffleDate", std::to_string(Now() - day * 5)},
                         {"won", Amount(180, "CRYSTAL")},
                         {"collected", Amount(42, "SPARKS")}});
  });
  house.Answer("GET /api/v2/spark/raffle/history", [=](Visit&) {
    Json history = Json::List({Json::Object({{"periodStart", std::to_string(Now() - day * 5)},
                                             {"won", Amount(180, "CRYSTAL")},
                                             {"collected", Amount(42, "SPARKS")}})});  // the one of the summary
    for (int i = 1; i <= 12; ++i)
      history.Add(Json::Object({{"periodStart", std::to_string(Now() - day * (5 + 7 * i))},
                                {"won", Amount(15 * i, "CRYSTAL")},
                                {"collected", Amount(9 * i, "SPARKS")}}));
    return Json::Object({{"history", history}});
  });
  house.Answer("GET /api/v2/spark/raffle/latest/winners", [=](Visit& visit) {
    constexpr const char* names[][2] = {{"Brave", "Otter"}, {"Silent", "Comet"}, {"Lucky", "Fox"},
                                        {"Golden", "Owl"},  {"Merry", "Whale"},  {"Swift", "Hare"}};
    Json winners;
    for (int i = 0; i < 60; ++i)
      winners.Add(Json::Object({{"prize", Amount(5000.0 / (i + 1), "CRYSTAL")},
                                {"collected", Amount(900 - i * 12, "SPARKS")},
                                {"profile", Face(i + 1, names[i % 6][0], names[i % 6][1])},
                                {"me", i == 7}}));
    return Json::Object({{"winners", winners}});
  });
  house.Answer("GET /api/v2/spark/configuration", [](Visit&) {
    return *Json::Parse(
        R"({"sparkHunt": {"hoursInterval": 4, "amount": 2}, "lumbrin": {"hoursInterval": 1, "amount": 1},
      "minerMultiplier": {"maxMinerMultiplier": 3, "minerGain": {"grand": 0.5, "major": 0.3, "minor": 0.1}},
      "dailyActivityMultiplier": {"multiplierRate": 0.1, "examples": [{"days": 3, "multiplier": 1.3}, {"days": 7, "multiplier": 1.7}, {"days": 14, "multiplier": 2.4}]},
      "raffle": {"daysInterval": 7}, "sparklingSlot": {"maxBets": 5}})");
  });

  auto status = [=](const Player& player) {
    long long next = (*all)[player.userId].nextPinata;
    return Json::Object({{"available", next <= Now()}, {"nextAvailableAt", std::to_string(next)}});
  };
  house.Answer("GET /api/v2/pinata/status", [=](Visit& visit) { return status(*visit.player); });
  house.Answer("POST /api/v2/pinata/open", [=, &house](Visit& visit) {
    Sparks& own = (*all)[visit.player->userId];
    if (own.nextPinata > Now()) throw Refusal(400, "PINATA_NOT_AVAILABLE");
    own.nextPinata = Now() + day;
    AddMetaMoney(*visit.player, "TYPE_30", 25);
    return Json::Object({{"balance", Json::Object({{"amount", Json::List({Amount(25, "TYPE_30")})}})},
                         {"nextAvailableAt", std::to_string(own.nextPinata)},
                         {"playerBalance", house.games.Balance(*visit.player)}});
  });
});

}  // namespace
}  // namespace standin
