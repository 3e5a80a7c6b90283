#include "engine/base/Text.h"
#include "standin/House.h"

// Where sparks come from, the raffle that shares crystals among those who have them, and the pinata. The first bets in
// a sparkling slot bring sparks, and the last of them lets all of them fly to the balance; any other game has a few to
// catch. The first raffle is drawn a quarter of an hour after the casino opened, the others each week.
namespace standin {
namespace {

constexpr long long minute = 60'000, hour = 60 * minute, day = 24 * hour, period = 7 * day;
constexpr int sparklingBets = 5, betsForActiveDay = 5, others = 60;
constexpr double pool = 125'000;
const std::vector<std::string> sparkling = {"BRELLOW",  "GORVESSA",  "VESSOMAR", "BRASTOW",
                                            "ISTRELLE", "DUNMARROW", "TRAVESSIN"};

Json Amount(double amount, const char* type) { return Json::Object({{"amount", amount}, {"type", type}}); }
double SparksOf(int other) { return 900 - other * 12; }

// In his kept "sparks": "slots" (bets in each), "hunt" and "lumbrin" (what was caught since when), "bets" (today's),
// "row" (active days without a gap), "leader" (his multiplier for good places) and "raffles", the newest first.
class Sparks {
 public:
  explicit Sparks(House& house) : house(house) {}

  void Join(Player& player) { house.At(NextDraw(), player, "sparks are drawn"); }
  void OnPlayed(Bet& bet);
  void Draw(Player& player);

  Json TellNext(Visit& visit);
  Json TellStart(Visit&) { return Json::Object({{"startTime", std::to_string(NextDraw())}}); }
  Json TellLast(Visit& visit);
  Json ListPast(Visit& visit) { return Json::Object({{"history", Own(*visit.player)["raffles"]}}); }
  Json ListWinners(Visit& visit);

  Json TellPinata(Visit& visit);
  Json OpenPinata(Visit& visit);

 private:
  static Json& Own(Player& player) { return player.kept.At("sparks"); }
  long long NextDraw();
  void CountDay(Player& player) const;
  double DailyMultiplier(const Json& own) const {  // a day without enough bets ends the row
    return 1 + (own["active"].Int() >= house.Today() - 1 ? 0.1 * own["row"].Double() : 0);
  }
  bool Catches(Json& own, const char* game, long long time, int most) const;

  House& house;
};

long long Sparks::NextDraw() {
  long long draw = house.kept["sparksDraw"].Int(house.Now() + 15 * minute);
  while (draw <= house.Now()) draw += period;
  house.kept.Set("sparksDraw", draw);
  return draw;
}

// Whoever plays day after day gets more.
void Sparks::CountDay(Player& player) const {
  Json& own = Own(player);
  const long long today = house.Today();
  if (own["day"].Int() != today) own.Set("day", today).Set("bets", 0);
  own.Set("bets", own["bets"].Int() + 1);
  if (own["bets"].Int() != betsForActiveDay) return;
  own.Set("row", own["active"].Int() == today - 1 ? own["row"].Int() + 1 : 1).Set("active", today);
}

bool Sparks::Catches(Json& own, const char* game, long long time, int most) const {
  Json& caught = own.At(game);
  if (caught["since"].Int() + time <= house.Now()) caught = Json::Object({{"since", house.Now()}, {"count", 0}});
  if (caught["count"].Int() >= most || !house.dice.Chance(0.3)) return false;
  caught.Set("count", caught["count"].Int() + 1);
  return true;
}

void Sparks::OnPlayed(Bet& bet) {
  if (bet.player.demo || bet.price == 0 || !house.market.HasSparks()) return;
  CountDay(bet.player);
  Json& own = Own(bet.player);
  const std::string slot = engine::Upper(bet.game);
  auto tell = [&](const char* reason, Json isLast) {
    bet.answer.Set("spark",
                   Json::Object({{"sparkAccrualReasons", Json::List({reason})}, {"lastSparklingSlotBet", isLast}}));
  };
  if (!std::ranges::count(sparkling, slot)) {
    const bool isLumbrin = slot == "LUMBRIN";
    if (!(isLumbrin ? Catches(own, "lumbrin", hour, 1) : Catches(own, "hunt", 4 * hour, 2))) return;
    house.Give(bet.player, {"SPARKS", 1});
    return tell(isLumbrin ? "LUMBRIN" : "SPARK_HUNT", nullptr);
  }
  Json& bets = own.At("slots");
  const long long count = bets[slot].Int() + 1;
  bets.Set(slot, count);
  if (count > sparklingBets) return;
  const double more = own["leader"].Double(1) * DailyMultiplier(own);
  house.Give(bet.player, {"SPARKS", std::round(3 * more)});
  tell("SPARKLING_SLOT", count == sparklingBets);
}

// ---- the raffle

// Each gets as much of the pool as he has of all sparks. Then everybody begins anew.
void Sparks::Draw(Player& player) {
  house.At(NextDraw(), player, "sparks are drawn");
  Json& own = Own(player);
  own.Remove("slots");
  const double collected = Has(player, "SPARKS");
  if (collected <= 0) return;
  double all = collected;
  int place = 1;
  for (int i = 0; i < others; ++i) {
    all += SparksOf(i);
    place += SparksOf(i) > collected;
  }
  const double won = std::floor(pool * collected / all);
  TakeAway(player, "SPARKS", collected);
  house.Give(player, {"CRYSTAL", won});
  const double gain = place == 1 ? 0.5 : place <= 3 ? 0.3 : place <= 10 ? 0.1 : 0;
  own.Set("leader", std::min(3.0, own["leader"].Double(1) + gain));
  auto& raffles = own.At("raffles");
  if (!raffles.IsArray()) raffles = Json::List();
  raffles.Items().insert(raffles.Items().begin(), Json::Object({{"periodStart", std::to_string(house.Now())},
                                                                {"won", Amount(won, "CRYSTAL")},
                                                                {"collected", Amount(collected, "SPARKS")}}));
}

Json Sparks::TellNext(Visit& visit) {
  const Json& own = Own(*visit.player);
  Json slots;
  for (const std::string& slot : sparkling)
    slots.Add(Json::Object({{"slot", slot}, {"played", own["slots"][slot].Int() >= sparklingBets}}));
  const long long bets = own["day"].Int() == house.Today() ? own["bets"].Int() : 0;
  return Json::Object({{"prizePool", pool},
                       {"periodEnd", std::to_string(NextDraw())},
                       {"pinataAvailable", own["nextPinata"].Int() <= house.Now()},
                       {"sparklingSlots", slots},
                       {"minerMultiplier", own["leader"].Double(1)},
                       {"dailyMultiplier", DailyMultiplier(own)},
                       {"betsRemainingForActiveDay", std::max(0LL, betsForActiveDay - bets)}});
}

Json Sparks::TellLast(Visit& visit) {
  Json last = Own(*visit.player)["raffles"][0];
  if (last.IsNull()) return Json::Object();
  return last.Set("lastRaffleDate", last["periodStart"]);
}

// As his own part was reckoned.
Json Sparks::ListWinners(Visit& visit) {
  const Json& last = Own(*visit.player)["raffles"][0];
  const double mine = last["collected"]["amount"].Double();
  double all = mine;
  for (int i = 0; i < others; ++i) all += SparksOf(i);
  std::vector<Json> winners;
  auto add = [&](double collected, const Json& profile, bool isMe) {
    winners.push_back(Json::Object({{"prize", Amount(std::floor(pool * collected / all), "CRYSTAL")},
                                    {"collected", Amount(collected, "SPARKS")},
                                    {"profile", profile},
                                    {"me", isMe}}));
  };
  if (mine > 0) add(mine, FaceOf(*visit.player), true);
  for (int i = 0; i < others; ++i) add(SparksOf(i), Stranger(i + 1), false);
  std::ranges::sort(winners, std::greater(), [](const Json& one) { return one["collected"]["amount"].Double(); });
  return Json::Object({{"winners", winners}});
}

// ---- the pinata

Json Sparks::TellPinata(Visit& visit) {
  const long long next = Own(*visit.player)["nextPinata"].Int();
  return Json::Object({{"available", next <= house.Now()}, {"nextAvailableAt", std::to_string(next)}});
}

Json Sparks::OpenPinata(Visit& visit) {
  Player& player = *visit.player;
  if (Own(player)["nextPinata"].Int() > house.Now()) throw Refusal(400, "PINATA_NOT_AVAILABLE");
  const long long next = house.Now() + day;
  Own(player).Set("nextPinata", next);
  Json inside = Json::List({Amount(25, "TYPE_30")});
  if (house.dice.Chance(0.2)) inside.Add(Amount(2, "TYPE_20"));
  for (const Json& one : inside.Items()) house.Give(player, {one["type"].Text(), one["amount"].Double()});
  return Json::Object({{"balance", Json::Object({{"amount", inside}})},
                       {"nextAvailableAt", std::to_string(next)},
                       {"playerBalance", house.games.Balance(player)}});
}

const bool sparks = House::Open([](House& house) {
  auto sparks = std::make_shared<Sparks>(house);
  house.Joined([sparks](Player& player) { sparks->Join(player); });
  house.Due("sparks are drawn", [sparks](Player& player, const Json&) { sparks->Draw(player); });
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
