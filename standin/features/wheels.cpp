#include "engine/base/Home.h"
#include "engine/base/Text.h"
#include "standin/Answers.h"
#include "standin/House.h"
#include "standin/MetaMoney.h"

// The bonus wheels. What a player has of them stands in what is kept for him: "wheels": {"WHEEL_OF_FORTUNE": {"own": 3,
// "given": 0}}, and "wheelStops": {"SUPER_WHEEL": [12]} says where his next ones stop. Bets earn one of fortune each
// hundred.
namespace standin {
namespace {

constexpr Cents betsForWheel = 100'00;

struct Wheel {
  std::string path, currency, sectors;  // "superWheel", "SUPER_WHEEL"
};
const std::vector<Wheel> wheels = {{"wheelOfFortune", "WHEEL_OF_FORTUNE", "fortune"},
                                   {"superWheel", "SUPER_WHEEL", "super"},
                                   {"secretWheel1", "SECRET_WHEEL_1", "secret1"},
                                   {"secretWheel2", "SECRET_WHEEL_2", "secret2"}};

Json& Purse(Player& player, const std::string& currency) {
  if (!player.kept.Find("wheels")) player.kept.Set("wheels", Json::Object());
  Json& all = player.kept.At("wheels");
  if (!all.Find(currency)) all.Set(currency, Json::Object({{"own", 0}, {"given", 0}}));
  return all.At(currency);
}

void Give(Player& player, const std::string& currency, long long count) {
  Json& purse = Purse(player, currency);
  purse.Set("given", purse["given"].Int() + count);
}

const Json* Turned(const Player& player, const Wheel& wheel) {
  const Json* play = player.kept["turnedWheels"].Find(wheel.path);
  return play && play->IsObject() ? play : nullptr;
}

const bool open = House::Open([](House& house) {
  auto sectors =
      std::make_shared<const Json>(ReadJsonFile(engine::ProjectHome() / "standin/answers/tables/wheels.json"));
  auto dice = std::make_shared<engine::Random>(7);

  house.Purse([](const Player& player, Json& balance) {
    if (player.demo) return;
    if (!balance["bonusBalances"].IsArray()) balance.Set("bonusBalances", Json::List());
    for (const Wheel& wheel : wheels) {
      const Json& purse = player.kept["wheels"][wheel.currency];
      if (purse.IsObject()) AddBonusBalance(balance, wheel.currency, purse["own"].Int(), purse["given"].Int());
    }
    balance.Set("dailyBetsSum", MoneyNumber(player.kept["betsForWheel"].Int()));
  });
  house.Played([](Bet& bet) {
    if (bet.player.demo) return;
    Cents sum = bet.player.kept["betsForWheel"].Int() + bet.price;
    if (sum >= betsForWheel) Give(bet.player, "WHEEL_OF_FORTUNE", sum / betsForWheel);
    bet.player.kept.Set("betsForWheel", sum % betsForWheel);
  });
  house.Add("GET /api/v2/profile", [](Visit& visit, Json& profile) {
    if (visit.player->demo) return;
    Json bonus = Json::Object(
        {{"id", 4},
         {"type", "DAILY_BETS_SUM"},
         {"active", true},
         {"config",
          Json::Object({{"params", Json::List({Json::Object(
                                       {{"bets_sum", 100}, {"bonus_currency_type", "WHEEL_OF_FORTUNE"}})})}})}});
    if (!profile["wheelOfFortuneBonusTypes"].IsArray()) profile.Set("wheelOfFortuneBonusTypes", Json::List());
    profile.At("wheelOfFortuneBonusTypes").Add(bonus);
  });
  // What the casino gives away elsewhere.
  house.Add("GET /api/v2/subscription/getBonusForOutOfCoins", [](Visit& visit, Json& answer) {
    Give(*visit.player, answer["bonus_currency_type"].Text(), answer["bonusCount"].Int());
  });
  house.Add("POST /api/v2/subscription_bonus/long_play/add",
            [](Visit& visit, Json& answer) { Give(*visit.player, answer["currency"].Text(), answer["count"].Int()); });

  house.Add("GET /api/v2/lobby", [](Visit& visit, Json& lobby) {
    if (!lobby["games"].IsArray()) return;
    for (const char* name : {"WHEEL_OF_FORTUNE", "SUPER_WHEEL"}) {
      bool started = Turned(*visit.player, *std::ranges::find(wheels, name, &Wheel::currency)) != nullptr;
      lobby.At("games").Add(
          Json::Object({{"name", name}, {"locked", false}, {"started", started}, {"statuses", Json::List()}}));
    }
  });
  house.Answer("GET /api/v2/lobby/wheels", [=, &house](Visit& visit) {
    Json all = Json::Object();
    for (const Wheel& wheel : wheels)
      all.Set(wheel.currency, Json::Object({{"locked", visit.player->demo},
                                            {"description", ""},
                                            {"started", Turned(*visit.player, wheel) != nullptr},
                                            {"config", (*sectors)[wheel.sectors]}}));
    return all.Set("playerBalance", house.games.Balance(*visit.player));
  });

  for (const Wheel& wheel : wheels) {
    std::string path = "/api/v2/" + wheel.path;
    house.Answer("POST " + path + "/confirmBonusBalance", [=, &house](Visit& visit) {
      Json& purse = Purse(*visit.player, wheel.currency);
      purse.Set("own", purse["own"].Int() + purse["given"].Int()).Set("given", 0);
      return Json::Object({{"playerBalance", house.games.Balance(*visit.player)}});
    });
    house.Answer("POST " + path + "/play", [=, &house](Visit& visit) {
      Player& player = *visit.player;
      if (Turned(player, wheel)) throw Refusal(400, "NOT_FINISHED_PLAY_EXISTS");
      Json& purse = Purse(player, wheel.currency);
      if (purse["own"].Int() < 1) throw Refusal(400, "BONUS_NOT_ENOUGH");
      purse.Set("own", purse["own"].Int() - 1);
      const Json& list = (*sectors)[wheel.sectors];
      Json won = dice->Pick(list.Items());
      if (player.kept["wheelStops"][wheel.currency].Size() > 0) {
        auto& stops = player.kept.At("wheelStops").At(wheel.currency).Items();
        for (const Json& sector : list.Items())
          if (sector["id"].Int() == stops.front().Int()) won = sector;
        if (stops.front().IsObject()) won = stops.front();
        stops.erase(stops.begin());
      }
      Json play = Json::Object({{"betAmount", 1},
                                {"input", nullptr},
                                {"output", won},
                                {"playPrize", won["prize_type"].Text() == "money" ? won["amount"] : Json(0)}});
      if (!player.kept.Find("turnedWheels")) player.kept.Set("turnedWheels", Json::Object());
      player.kept.At("turnedWheels").Set(wheel.path, play);
      return play.Set("playerBalance", house.games.Balance(player));
    });
    house.Answer("GET " + path + "/recover", [=, &house](Visit& visit) {
      const Json* play = Turned(*visit.player, wheel);
      if (!play) throw Refusal(400, "CURRENT_PLAY_NOT_EXISTS");
      return Json(*play).Set("playerBalance", house.games.Balance(*visit.player));
    });
    house.Answer("POST " + path + "/finish", [=, &house](Visit& visit) {
      Player& player = *visit.player;
      const Json* play = Turned(player, wheel);
      if (!play) throw Refusal(400, "CURRENT_PLAY_NOT_EXISTS");
      player.balance += ReadCents((*play)["playPrize"]);
      if ((*play)["output"]["prize_type"].Text() == "upgrade")
        Purse(player, "SUPER_WHEEL").Set("own", Purse(player, "SUPER_WHEEL")["own"].Int() + 1);
      auto meta = metaMoneyNames.find(engine::Upper((*play)["output"]["prize_type"].Text()));
      if (meta != metaMoneyNames.end()) AddMetaMoney(player, meta->second, (*play)["output"]["amount"].Double());
      player.kept.At("turnedWheels").Remove(wheel.path);
      return Json::Object({{"playerBalance", house.games.Balance(player)}});
    });
  }
});

}  // namespace
}  // namespace standin
