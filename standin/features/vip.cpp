#include "engine/base/DateTime.h"
#include "engine/base/Home.h"
#include "engine/base/Text.h"
#include "standin/Answers.h"
#include "standin/House.h"

namespace standin {
namespace {

// How a status is reached, as the club's page tells it.
struct Rule {
  std::string kind = field("rule"), status = field("vip_status"), days = field("days_period"), value = field("value");
};
std::vector<Rule> Rules(const Market& market) {
  const Json club = ReadJsonFile(engine::ProjectHome() / "standin/answers/vip.json");
  return engine::ReadValue<std::vector<Rule>>(
      Answers::Fill(club["GET /api/v2/subscription/privileges"]["userSubscriptionRule"]["params"],
                    [&](std::string_view name) { return market.Sum(name.substr(name.find(' ') + 1)); }));
}

// A deposit brings the highest status that it is enough for, so many friends bring the one that is promised for them,
// and each status can be tried once.
const bool statuses = House::Open([](House& house) {
  house.Value("subscription", [&house](const Player& player) { return house.StatusOf(player); });
  house.Value("trials", [](const Player& player) {
    Json all = Json::Object();
    for (const char* status : {"BRONZE", "SILVER"}) all.Set(status, !player.kept["tried"][status].Bool());
    return all.Set("GOLD", false);
  });
  const auto rules = Rules(house.market);
  house.Invited([&house, rules](Player& host, size_t friends) {
    for (const Rule& rule : rules)
      if (rule.kind == "FRIENDS" && rule.value == std::to_string(friends))
        house.GiveStatus(host, rule.status, rule.days, "FRIENDS");
  });
  house.Deposited([&house, rules](Player& player, Cents amount) {
    const Rule* reached = nullptr;
    for (const Rule& rule : rules)
      if (rule.kind == "DEPOSIT_SUM" && amount >= ReadCents(Json(rule.value))) reached = &rule;
    if (reached) house.GiveStatus(player, reached->status, reached->days, "DEPOSIT_SUM");
  });
  house.Answer("POST /api/v2/subscription/trial", [&house](Visit& visit) {
    const std::string status = visit.body["vipStatus"].Text();
    Json& tried = visit.player->kept.At("tried");
    if (visit.player->demo || tried[status].Bool() || (status != "BRONZE" && status != "SILVER"))
      throw Refusal(400, "TRIAL_NOT_AVAILABLE");
    tried.Set(status, true);
    house.GiveStatus(*visit.player, status, "7", "TRIAL");
    return Json::Object();
  });
});

// What a month asks for each status, and what its bets bring: a piece of each pack for so many of them, and the prize
// of the day at each mark.
struct Goal {
  const char* status;
  Cents bets;
  int days;
};
constexpr Goal goals[] = {{"BRONZE", 0, 0}, {"SILVER", 1500'00, 7}, {"GOLD", 6000'00, 14}, {"DIAMOND", 25000'00, 21}};
struct Pack {
  const char* kind;
  Cents bets;
  int most;
  int Earned(Cents month) const { return int(std::min<Cents>(most, month / bets)); }
};
constexpr Pack packs[] = {{"WHEEL_OF_FORTUNE", 300'00, 20}, {"SUPER_WHEEL", 2500'00, 4}, {"MYSTERY_BOX", 1000'00, 10}};
constexpr Pack crystals{"TYPE_10", 10'00, 500};
struct Mark {
  Cents bets;
  int wheels;
};
constexpr Mark marks[] = {{50'00, 1}, {200'00, 3}, {500'00, 6}};
constexpr int week = 7;

int WheelsOf(Cents today) {
  int wheels = 0;
  for (const Mark& mark : marks)
    if (today >= mark.bets) wheels = mark.wheels;
  return wheels;
}

class Club {
 public:
  explicit Club(House& house) : house(house) {}

  void Join(Player& player) const;
  void OnPlayed(const Bet& bet) const;
  void EndMonth(Player& player) const;
  void BeginMonth(Player& player, const Json& status) const;
  Json TellMonth(Visit& visit);
  Json TellProgress(Visit& visit);

 private:
  // Packs begin with the silver status.
  bool HasPacks(const Player& player) const {
    const std::string status = house.StatusOf(player)["vipStatus"].Text();
    return !status.empty() && status != "BRONZE";
  }
  const char* NextStatus(const Player& player) const {
    const House::Bets bets = house.BetsOf(player);
    const char* next = nullptr;
    for (const Goal& goal : goals)
      if (bets.days >= std::max(1, goal.days) && bets.month >= house.market.Sum(goal.bets)) next = goal.status;
    return next;
  }
  void WaitForTheMonth(Player& player) const {
    const auto now = engine::DateTime::FromUnixMs(house.Now());
    const auto next = engine::DateTime(now.Year(), now.Month(), 1).As(engine::DateKind::Utc).AddMonths(1);
    house.At(next.ToUnixMs() - 1, player, "month ends");
  }

  House& house;
};

// Player 2001 has played on fourteen days of this month.
void Club::Join(Player& player) const {
  WaitForTheMonth(player);
  player.kept.Set("bets", Json::Object());
  if (player.userId != 2001) return;
  house.GiveStatus(player, "GOLD", "MONTH_END", "DEPOSIT_SUM");
  player.kept.Set("bets", Json::Object({{"at", house.Now()}, {"month", house.market.Sum(4120'50)}, {"days", 14}}));
}

void Club::OnPlayed(const Bet& bet) const {
  Player& player = bet.player;
  if (player.demo || bet.price == 0 || !HasPacks(player)) return;
  const House::Bets now = house.BetsOf(player);
  const int worth = house.market.worth;
  auto give = [&](const char* kind, int count) {
    if (count > 0) house.Give(player, {kind, double(count)});
  };
  for (const Pack& pack : packs)
    give(pack.kind, pack.Earned(now.month / worth) - pack.Earned((now.month - bet.price) / worth));
  give(crystals.kind, crystals.Earned(now.month / worth) - crystals.Earned((now.month - bet.price) / worth));
  const int won = WheelsOf(now.today / worth) - WheelsOf((now.today - bet.price) / worth);
  if (won < 1) return;
  give("WHEEL_OF_FORTUNE", won);
  Json& days = player.kept.At("dailyPrizes");
  const std::string today = std::to_string(house.Today());
  days.Set(today, days[today].Int() + won);
  if (days.Size() > week) days.Entries().erase(days.Entries().begin());
}

// What was played decides the next month's status.
void Club::EndMonth(Player& player) const {
  const char* next = NextStatus(player);
  house.At(house.Now() + 1, player, "month begins", next ? Json(next) : Json());
}

void Club::BeginMonth(Player& player, const Json& status) const {
  if (!status.IsNull()) house.GiveStatus(player, status.Text(), "MONTH_END", "BETS_SUM");
  WaitForTheMonth(player);
}

Json Club::TellMonth(Visit& visit) {
  const House::Bets bets = house.BetsOf(*visit.player);
  Json configs = Json::List();
  for (const Goal& goal : goals)
    configs.Add(Json::Object({{"vipStatus", goal.status},
                              {"currentMonthBetsSum", MoneyNumber(house.market.Sum(goal.bets))},
                              {"currentMonthActivityDays", goal.days}}));
  return Json::Object({{"currentMonthBetsSum", MoneyNumber(bets.month)},
                       {"currentMonthActivityDays", bets.days},
                       {"configs", configs}});
}

Json Club::TellProgress(Visit& visit) {
  const Player& player = *visit.player;
  const House::Bets bets = house.BetsOf(player);
  const int worth = house.market.worth;
  Json wheels = Json::List(), money = Json::List(), daily = Json::List();
  if (HasPacks(player)) {
    for (const Pack& pack : packs)
      wheels.Add(Json::Object(
          {{"currencyType", pack.kind}, {"maxAmount", pack.most}, {"currentAmount", pack.Earned(bets.month / worth)}}));
    money.Add(Json::Object({{"type", crystals.kind},
                            {"maxAmount", crystals.most},
                            {"currentAmount", crystals.Earned(bets.month / worth)}}));
    Json intervals = Json::List();
    for (size_t i = 0; i < std::size(marks); ++i)
      intervals.Add(Json::Object(
          {{"minAmount", MoneyNumber(house.market.Sum(marks[i].bets))},
           {"maxAmount", i + 1 < std::size(marks) ? MoneyNumber(house.market.Sum(marks[i + 1].bets)) : Json()},
           {"currencyCount", marks[i].wheels}}));
    long long won = 0;
    for (const auto& [day, count] : player.kept["dailyPrizes"].Entries())
      if (engine::ParseWhole(day).value_or(0) > house.Today() - week) won += count.Int();
    daily.Add(Json::Object({{"currencyType", "WHEEL_OF_FORTUNE"},
                            {"currentAmount", MoneyNumber(bets.today)},
                            {"intervals", intervals},
                            {"accumulatedCurrency", Json::Object({{"amount", won}, {"daysPeriod", week}})}}));
  }
  const char* next = NextStatus(player);
  return Json::Object({{"nextMonthVipStatus", next ? Json(next) : Json()},
                       {"progressEntries", wheels},
                       {"metaMoneyProgressEntries", money},
                       {"intervalProgressEntries", daily}});
}

const bool club = House::Open([](House& house) {
  auto club = std::make_shared<Club>(house);
  house.Joined([=](Player& player) { club->Join(player); });
  house.Played([=](Bet& bet) { club->OnPlayed(bet); });
  house.Due("month ends", [=](Player& player, const Json&) { club->EndMonth(player); });
  house.Due("month begins", [=](Player& player, const Json& status) { club->BeginMonth(player, status); });
  house.Answer<Club>(club, {{"GET /api/v2/subscription/monthly-activity", &Club::TellMonth},
                            {"GET /api/v2/bonuses/progress", &Club::TellProgress}});
});

// Games that a status opens first, and how many spins are left to everybody else for trying them: a scene says
// "$start": {"trials": {"brellow": {"status": "DIAMOND", "spins": 3, "left": 3}}}.
Json* Trial(Player& player, const std::string& game) {
  Json& trials = player.kept.At("trials");
  return trials.Find(game) ? &trials.At(game) : nullptr;
}

void Close(Json& record, const Json& trial) {
  record.Set("statuses", Json::List({trial["status"]}));
  record.Set("openTimeForStatuslessPlayers", nullptr);
  record.Set("trialBetsDelta", trial["left"]);
  record.Set("numberOfGameTrialBets", trial["spins"]);
}

const bool trials = House::Open([](House& house) {
  house.Add("GET /api/v2/lobby", [](Visit& visit, Json& lobby) {
    for (Json& game : lobby.At("games").Items())
      if (Json* trial = Trial(*visit.player, engine::Lower(game["name"].Text()))) Close(game, *trial);
  });
  house.Add("GET /api/v2/lobby/*", [](Visit& visit, Json& record) {
    if (Json* trial = Trial(*visit.player, visit.stars[0])) Close(record, *trial);
  });
  house.Betting([](Bet& bet) {
    if (Json* trial = Trial(bet.player, bet.game); trial && (*trial)["left"].Int() < 1)
      throw Refusal(400, "NO_TRIAL_BETS");
  });
  house.Played([](Bet& bet) {
    if (Json* trial = Trial(bet.player, bet.game); trial && bet.price > 0)
      trial->Set("left", (*trial)["left"].Int() - 1);
  });
  house.Finished([](Visit& visit, Json& answer) {
    if (Json* trial = Trial(*visit.player, visit.stars[0])) answer.Set("trialBetsDelta", (*trial)["left"]);
  });
});

}  // namespace
}  // namespace standin
