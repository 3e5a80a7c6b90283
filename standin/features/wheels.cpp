#include "engine/base/Home.h"
#include "engine/base/Text.h"
#include "standin/Answers.h"
#include "standin/House.h"

// The bonus wheels, which are paid for with those in the player's purse. "wheelStops": {"SUPER_WHEEL": [12]} says where
// his next ones stop. Each hundred that he bets in a day earns one of fortune.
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

const std::map<std::string, std::array<const char*, 3>> things = {
    {"ipad_mini", {"Tablet", "Планшет", "wheels/things/tablet"}},
    {"roborock_e2", {"Robot vacuum cleaner", "Робот-пылесос", "wheels/things/robot"}},
    {"elepaq_generator_45kv", {"Generator", "Генератор", "wheels/things/generator"}}};

const Json* Turned(const Player& player, const Wheel& wheel) {
  const Json* play = player.kept["turnedWheels"].Find(wheel.path);
  return play && play->IsObject() ? play : nullptr;
}

Json Sectors(const Market& market) {
  Json table = ReadJsonFile(engine::ProjectHome() / "standin/answers/tables/wheels.json");
  for (auto& [ring, list] : table.Entries())
    for (Json& one : list.Items())
      if (one["prize_type"].Text() == "money") one.Set("amount", market.Sum(one["amount"].Text()));
  return table;
}

class Wheels : public std::enable_shared_from_this<Wheels> {
 public:
  explicit Wheels(House& house) : house(house) {}
  void Open();

 private:
  void CountBet(const Bet& bet) const;
  void AddBonus(Visit& visit, Json& profile) const;
  void AddGames(Visit& visit, Json& lobby) const;
  Json Console(Player& player) const;
  Json TellAll(Visit& visit) const;
  Json Confirm(const Wheel& wheel, Visit& visit) const;
  Json Play(const Wheel& wheel, Visit& visit);
  Json Recover(const Wheel& wheel, Visit& visit) const;
  Json Finish(const Wheel& wheel, Visit& visit) const;
  Json Stop(const Wheel& wheel, Player& player);
  Json WithBalance(Json answer, const Player& player) const {
    return answer.Set("playerBalance", house.games.Balance(player));
  }

  House& house;
  const Json sectors = Sectors(house.market);
  engine::Random dice{7};
};

void Wheels::Open() {
  auto self = shared_from_this();
  house.AddToBalance([self](const Player& player, Json& balance) {
    if (!player.demo)
      balance.Set("dailyBetsSum", MoneyNumber(self->house.BetsOf(player).today % self->house.market.Sum(betsForWheel)));
  });
  house.Played([self](Bet& bet) { self->CountBet(bet); });
  house.Add("GET /api/v2/profile", [self](Visit& visit, Json& profile) { self->AddBonus(visit, profile); });
  // What the casino gives away elsewhere.
  house.Answer("GET /api/v2/subscription/getBonusForOutOfCoins",
               [self](Visit& visit) { return self->Console(*visit.player); });
  house.Add("POST /api/v2/subscription_bonus/long_play/add", [self](Visit& visit, Json& answer) {
    self->house.Give(*visit.player, {answer["currency"].Text(), answer["count"].Double()});
  });
  house.Add("GET /api/v2/lobby", [self](Visit& visit, Json& lobby) { self->AddGames(visit, lobby); });
  house.Answer("GET /api/v2/lobby/wheels", [self](Visit& visit) { return self->TellAll(visit); });
  for (const Wheel& wheel : wheels) {
    std::string path = "/api/v2/" + wheel.path;
    house.Answer("POST " + path + "/confirmBonusBalance", [=](Visit& visit) { return self->Confirm(wheel, visit); });
    house.Answer("POST " + path + "/play", [=](Visit& visit) { return self->Play(wheel, visit); });
    house.Answer("GET " + path + "/recover", [=](Visit& visit) { return self->Recover(wheel, visit); });
    house.Answer("POST " + path + "/finish", [=](Visit& visit) { return self->Finish(wheel, visit); });
  }
}

void Wheels::CountBet(const Bet& bet) const {
  if (bet.player.demo) return;
  const Cents wanted = house.market.Sum(betsForWheel), now = house.BetsOf(bet.player).today;
  if (Cents won = now / wanted - (now - bet.price) / wanted) house.Give(bet.player, {"WHEEL_OF_FORTUNE", double(won)});
}

// An empty purse brings two wheels, once a day.
Json Wheels::Console(Player& player) const {
  const Cents limit = house.market.Sum(1'00);
  const bool isDue = !player.demo && player.balance < limit && player.kept["consoledOn"].Int() != house.Today();
  const int count = isDue ? 2 : 0;
  if (isDue) {
    player.kept.Set("consoledOn", house.Today());
    house.Give(player, {"WHEEL_OF_FORTUNE", double(count)});
  }
  return Json::Object({{"bonusCount", count},
                       {"dayLimitCount", 1},
                       {"minDepositSum", "0"},
                       {"limitBalanceSum", MoneyText(limit)},
                       {"vip_status", house.StatusOf(player)["vipStatus"]},
                       {"bonus_currency_type", "WHEEL_OF_FORTUNE"}});
}

void Wheels::AddBonus(Visit& visit, Json& profile) const {
  if (visit.player->demo) return;
  auto bonus = [this](int id, const char* type, bool isActive, const char* currency) {
    Json params = Json::Object({{"bets_sum", house.market.Sum("100")}, {"bonus_currency_type", currency}});
    return Json::Object({{"id", id},
                         {"type", type},
                         {"active", isActive},
                         {"config", Json::Object({{"params", Json::List({params})}})}});
  };
  if (!profile["wheelOfFortuneBonusTypes"].IsArray()) profile.Set("wheelOfFortuneBonusTypes", Json::List());
  Json& bonuses = profile.At("wheelOfFortuneBonusTypes");
  bonuses.Add(bonus(4, "DAILY_BETS_SUM", true, "WHEEL_OF_FORTUNE"));
  bonuses.Add(bonus(5, "EXPIRING_BETS_SUM", false, "SECRET_WHEEL"));
}

void Wheels::AddGames(Visit& visit, Json& lobby) const {
  if (!lobby["games"].IsArray()) return;
  for (const char* name : {"WHEEL_OF_FORTUNE", "SUPER_WHEEL"}) {
    bool started = Turned(*visit.player, *std::ranges::find(wheels, name, &Wheel::currency)) != nullptr;
    lobby.At("games").Add(
        Json::Object({{"name", name}, {"locked", false}, {"started", started}, {"statuses", Json::List()}}));
  }
}

Json Wheels::TellAll(Visit& visit) const {
  Json all = Json::Object();
  for (const Wheel& wheel : wheels)
    all.Set(wheel.currency, Json::Object({{"locked", visit.player->demo},
                                          {"description", ""},
                                          {"started", Turned(*visit.player, wheel) != nullptr},
                                          {"config", sectors[wheel.sectors]}}));
  return WithBalance(all, *visit.player);
}

Json Wheels::Confirm(const Wheel& wheel, Visit& visit) const {
  Accept(*visit.player, wheel.currency);
  return WithBalance(Json::Object(), *visit.player);
}

// Where he was told that it would, or anywhere.
Json Wheels::Stop(const Wheel& wheel, Player& player) {
  const auto& list = sectors[wheel.sectors].Items();
  Json won = dice.Pick(list);
  if (player.kept["wheelStops"][wheel.currency].Size() == 0) return won;
  auto& stops = player.kept.At("wheelStops").At(wheel.currency).Items();
  for (const Json& sector : list)
    if (sector["id"].Int() == stops.front().Int()) won = sector;
  if (stops.front().IsObject()) won = stops.front();
  stops.erase(stops.begin());
  return won;
}

// Of every second sector it says only the number: what it brings stands in the lobby.
Json Wheels::Play(const Wheel& wheel, Visit& visit) {
  Player& player = *visit.player;
  if (Turned(player, wheel)) throw Refusal(400, "NOT_FINISHED_PLAY_EXISTS");
  house.Spend(player, wheel.currency);
  Json won = Stop(wheel, player);
  Json play = Json::Object({{"betAmount", 1},
                            {"input", nullptr},
                            {"output", won},
                            {"playPrize", won["prize_type"].Text() == "money" ? won["amount"] : Json(0)}});
  if (!player.kept.Find("turnedWheels")) player.kept.Set("turnedWheels", Json::Object());
  player.kept.At("turnedWheels").Set(wheel.path, play);
  if (std::ranges::count(sectors[wheel.sectors].Items(), won) && won["id"].Int() % 2 == 0)
    play.Set("output", Json::Object({{"id", won["id"]}}));
  return WithBalance(play, player);
}

Json Wheels::Recover(const Wheel& wheel, Visit& visit) const {
  const Json* play = Turned(*visit.player, wheel);
  if (!play) throw Refusal(400, "CURRENT_PLAY_NOT_EXISTS");
  return WithBalance(*play, *visit.player);
}

Json Wheels::Finish(const Wheel& wheel, Visit& visit) const {
  Player& player = *visit.player;
  const Json* play = Turned(player, wheel);
  if (!play) throw Refusal(400, "CURRENT_PLAY_NOT_EXISTS");
  const Json won = (*play)["output"];
  const std::string kind = won["prize_type"].Text();
  auto thing = things.find(kind);
  if (thing != things.end()) {
    const auto& [english, russian, picture] = thing->second;
    house.Give(player, {"", 1, "own", Thing(english, russian, house.Picture(picture))});
  } else {
    house.Give(player, {kind, kind == "upgrade" ? 1 : won["amount"].Double()});
  }
  player.kept.At("turnedWheels").Remove(wheel.path);
  return WithBalance(Json::Object(), player);
}

const bool open = House::Open([](House& house) { std::make_shared<Wheels>(house)->Open(); });

}  // namespace
}  // namespace standin
