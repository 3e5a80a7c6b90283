/*
 * Counts what players do towards goals, records the levels they reach, and lists them and pays
 * their prizes. An id holds both goal and level: id % kinds is the goal and id / kinds the level.
 * The house calls OnPlayed after bets and the Spent handler after boxes; both go through Count,
 * which adds to "done" and puts new ids into "received". List, TellOne and TakePrize describe an
 * achievement through Write, so what is shown and what is paid agree.
 */
#include <cstdlib>

#include "engine/base/DateTime.h"
#include "engine/base/Format.h"
#include "standin/House.h"

// Achievements. What a player has done stands in his kept "achievements": "done", a number for each goal, and
// "received", the newest first, with the moment at which he took the prize.
namespace standin {
namespace {

// Each comes again and again, with more to do: "Lion tamer", "Lion tamer II".
struct Goal {
  // An empty prize means that there is none: then Write leaves it out, TellNews passes over it and
  // TakePrize refuses.
  const char *english, *task, *picture, *prize;
  int count, first;  // of the prize; of what is to be done for the first one
};
constexpr Goal goals[] = {{"Explorer", "Play {0} different games", "games/pennavor/symbols/compass", "CRYSTAL", 3, 5},
                          {"Lion tamer", "Bring in {0} lions in Brellow", "games/brellow/symbols/lion", "", 0, 50},
                          {"Restless reels", "Turn the reels {0} times", "wins/trophy", "WHEEL_OF_FORTUNE", 5, 100},
                          {"Treasure hunter", "Open {0} surprise boxes", "prizes/super_mystery_box", "SURPRISE", 1, 5},
                          {"Golden days", "Play on {0} days", "vip/gold", "GOLD", 7, 10},
                          {"Night owl", "Play {0} times after midnight", "games/zandorin/fortune_owl", "SPARKS", 21, 5},
                          {"Big winner", "Win 100 times your bet, {0} times over", "wins/gems", "RUBY", 2, 5},
                          {"Collector", "Complete {0} pictures of albums", "albums/piece", "MONEY", 5, 5}};
// The order has to be that of goals, since a Kind serves as an index there and as the id of the
// first level.
enum Kind { Explorer, LionTamer, RestlessReels, TreasureHunter, GoldenDays, NightOwl, BigWinner, Collector };
// Ids run from 0 to 45, so the first six goals have six levels and the last two have five. The
// highest level is 45 / 8 = 5, the last entry of levels; more than 48 ids would need another one.
constexpr int kinds = static_cast<int>(std::size(goals)), all = 46;
constexpr const char* levels[] = {"", " II", " III", " IV", " V", " VI"};
constexpr int urgent = 14, inPercent = 23, lastOfIsland = 19;  // shown differently
constexpr long long day = 86'400'000;
constexpr int lion = 3;  // in Brellow's window

// Numbers go through the goals, level after level.
int Target(int id) { return goals[id % kinds].first * (id / kinds + 1); }

class Achievements {
 public:
  explicit Achievements(House& house) : house(house) {}

  void Join(Player& player) const;
  void OnPlayed(const Bet& bet) const;
  void Count(Player& player, Kind kind, long long more = 1) const;

  Json List(Visit& visit);
  Json TellNews(Visit& visit);
  Json TakePrize(Visit& visit);
  Json TellOne(Visit& visit);

 private:
  static Json& Own(Player& player) { return player.kept.At("achievements"); }
  static Json* Received(Player& player, int id) {
    for (Json& one : Own(player).At("received").Items())
      if (one["id"].Int() == id) return &one;
    return nullptr;
  }
  Json Write(int id, Player& player, bool isWhole = true) const;

  House& house;
};

// Player 2001 has received some, of this year and the last; the prize of the newest waits.
void Achievements::Join(Player& player) const {
  Json& own = Own(player);
  // The urgent achievement stays open for 28.8 hours from here, a day and a fifth.
  own =
      Json::Object({{"done", Json::Object()}, {"received", Json::List()}, {"urgentUntil", house.Now() + day * 6 / 5}});
  if (player.userId != 2001) return;
  for (int i = 0; int id : {8, 9, 10, 11, 12, 5, 6, 7, 0, 1, 2, 3, 4}) {
    // The first seven lie 86.4 seconds apart, and the rest begin 407 days back. The list runs from
    // the newest to the oldest, so adding at the end keeps the order.
    const long long at = house.Now() - (i < 7 ? i * day / 1000 : (400 + i) * day);
    Json one = Json::Object({{"id", id}, {"at", at}});
    if (i > 0) one.Set("taken", at);
    own.At("received").Add(one);
    const std::string kind = std::to_string(id % kinds);
    // The count lands two fifths of a step above the level: Explorer II needs 10 and gets 10 + 2 =
    // 12, short of the 15 for the next. The maximum keeps the lower level, which comes later in
    // the loop, from setting it back to 7.
    own.At("done").Set(kind, std::max(own["done"][kind].Int(), Target(id) + goals[id % kinds].first * 2LL / 5));
    ++i;
  }
}

void Achievements::Count(Player& player, Kind kind, long long more) const {
  // Callers may pass a difference of zero or less, as OnPlayed does when no lion or picture came
  // in.
  if (player.demo || more < 1) return;
  Json& own = Own(player);
  const std::string key = std::to_string(kind);
  const long long done = own["done"][key].Int() + more;
  own.At("done").Set(key, done);
  // One step can reach several levels: going from 0 to 10 pictures brings ids 7 and 15. Levels
  // already received are passed over, so each is recorded once.
  for (int id = kind; id < all && done >= Target(id); id += kinds) {
    if (Received(player, id)) continue;
    auto& received = own.At("received").Items();
    // New ones go to the front, because List shows them in this order, the newest first.
    received.insert(received.begin(), Json::Object({{"id", id}, {"at", house.Now()}}));
  }
}

void Achievements::OnPlayed(const Bet& bet) const {
  if (bet.player.demo) return;
  // Wins, lions and pictures count in free rounds too; what stands below the test of the price
  // needs a paid one.
  if (ReadCents(bet.answer["playPrize"]) >= 100 * bet.amount) Count(bet.player, BigWinner);
  if (bet.game == "brellow")
    Count(bet.player, LionTamer, std::ranges::count(bet.answer["output"]["window"].Items(), Json(lion)));
  const long long pictures = bet.player.kept["wholePictures"].Int();
  // The total is stored and only what was added since the last bet is counted: with 3 stored and 5
  // now, that is 2.
  Count(bet.player, Collector, pictures - std::exchange(Own(bet.player).At("pictures"), pictures).Int());
  if (bet.price == 0) return;
  Count(bet.player, RestlessReels);
  Json& games = Own(bet.player).At("games");
  // The game is noted after this test; noted before, no game would ever be new.
  if (!games.Has(bet.game)) Count(bet.player, Explorer);
  Own(bet.player).At("games").Set(bet.game, true);
  // The stakes of the day equal this price only at the first paid bet, so a day counts once
  // however much is played.
  if (house.BetsOf(bet.player).today == bet.price) Count(bet.player, GoldenDays);
  if (engine::DateTime::FromUnixMs(house.Now()).ToLocal().Hour() < 5) Count(bet.player, NightOwl);
}

// Id 10 is goal 2 at level 1: "Restless reels II", with 200 turns to make.
Json Achievements::Write(int id, Player& player, bool isWhole) const {
  const Goal& goal = goals[id % kinds];
  const Json* received = Received(player, id);
  auto said = [&](const char* english) { return InLanguageOf(player, english).Text(); };
  std::string picture = house.Picture(goal.picture);
  Json one = Json::Object({{"id", id},
                           {"name", said(goal.english) + levels[id / kinds]},
                           {"description", engine::Format(said(goal.task), Target(id))},
                           {"icon", id == 9 ? Json() : Json(picture)},
                           {"iconShare", picture},
                           {"receivedByUsers", 1200 - id * 25}});
  // Where the market has no sparks, the same number of crystals takes their place. TakePrize pays
  // from this answer, so the exchange holds there as well.
  const bool isSpark = std::string_view(goal.prize) == "SPARKS" && !house.market.HasSparks();
  const bool isMoney = std::string_view(goal.prize) == "MONEY";
  const long long count = isMoney ? house.market.Sum(Cents{goal.count}) : goal.count;
  if (*goal.prize) one.Set("prize", isSpark ? "CRYSTAL" : goal.prize).Set("prizeCount", count);
  if (received) {
    one.Set("receivingDate", (*received)["at"].Text());
    if (*goal.prize && received->Has("taken")) one.Set("prizeReceivingDate", (*received)["taken"].Text());
  } else {
    const long long done = Own(player)["done"][std::to_string(id % kinds)].Int();
    // This one tells its progress as a share: with a target of 15 and 6 done it says 40.
    if (id == inPercent) one.Set("percentages", 100 * done / Target(id));
    else one.Set("current", done).Set("target", Target(id));
    if (id == urgent) one.Set("expiringDate", Own(player)["urgentUntil"].Text());
  }
  // The last of the island brings its lower levels along, ids 3, 11 and 19, as steps 1 to 3. They
  // are written with isWhole false; otherwise id 19 would write itself without end.
  if (isWhole && id == lastOfIsland) {
    Json series = Json::List();
    for (int member = id % kinds; member <= id; member += kinds)
      series.Add(Write(member, player, false).Set("name", "Step " + std::to_string(series.Size() + 1)));
    one.Set("parent", Json::Object({{"id", 900}, {"name", "The treasure island"}, {"series", series}}));
  }
  return one;
}

Json Achievements::List(Visit& visit) {
  Player& player = *visit.player;
  // The limits keep the products of page and size small, and a size of at least 1 lets the pages
  // move on.
  const long long page = std::clamp(visit.body["page"].Int(), 0LL, 1000LL),
                  size = std::clamp(visit.body["size"].Int(20), 1LL, 1000LL);
  const bool isReceived = visit.body["type"].Text() == "RECEIVED";
  std::vector<int> ids;
  // Sorted downwards, so the latest year comes first in the answer.
  std::map<int, int, std::greater<>> years;
  for (const Json& one : Own(player).At("received").Items()) {
    ids.push_back(int(one["id"].Int()));
    ++years[engine::DateTime::FromUnixMs(one["at"].Int()).Year()];
  }
  // Unless only received ones are asked for, the open ones follow them here. A demo player isn't
  // shown any, and the urgent one drops out when its time is over.
  for (int id = 0; id < all && !isReceived && !player.demo; ++id)
    if (!Received(player, id) && (id != urgent || Own(player)["urgentUntil"].Int() > house.Now())) ids.push_back(id);
  const auto count = static_cast<long long>(ids.size());
  Json list = Json::List();
  // With 45 ids and a size of 20, page 2 holds the 5 from 40 on. Its hasNext compares 60 with 45
  // and is false. A page beyond the end is empty.
  for (long long i = page * size; i < std::min(count, (page + 1) * size); ++i)
    list.Add(Write(ids[static_cast<size_t>(i)], player));
  Json answer = Json::Object({{"achievements", list}, {"page", page}, {"hasNext", (page + 1) * size < count}});
  if (!isReceived) return answer;
  Json byYears = Json::List();
  for (const auto& [year, received] : years) byYears.Add(Json::Object({{"year", year}, {"count", received}}));
  return answer.Set("countByYears", byYears);
}

Json Achievements::TellNews(Visit& visit) {
  const bool waits = std::ranges::any_of(Own(*visit.player).At("received").Items(), [](const Json& one) {
    return *goals[one["id"].Int() % kinds].prize && !one.Has("taken");
  });
  return Json::Object({{"newBonusAvailable", waits}});
}

Json Achievements::TakePrize(Visit& visit) {
  Player& player = *visit.player;
  const int id = std::atoi(visit.stars[0].c_str());
  Json* received = Received(player, id);
  // The order matters: an id that wasn't received ends the test before it is used as an index into
  // goals.
  if (!received || received->Has("taken") || !*goals[id % kinds].prize) throw Refusal(400, "ACHIEVEMENT_BONUS_ERROR");
  // Marked before the prize is given, so that a second call is refused above.
  received->Set("taken", house.Now());
  const Json one = Write(id, player);
  // The pocket is "own" because this answer already shows him the prize. The balance is read after
  // the gift and includes it.
  house.Give(player, {one["prize"].Text(), one["prizeCount"].Double(), "own"});
  return Json::Object(
      {{"prize", one["prize"]}, {"prizeCount", one["prizeCount"]}, {"playerBalance", house.games.Balance(player)}});
}

Json Achievements::TellOne(Visit& visit) {
  const int id = std::atoi(visit.stars[0].c_str());
  // Write uses the id as an index into goals and levels, so it has to be in range before that.
  if (id < 0 || id >= all) throw Refusal(404, "ACHIEVEMENT_NOT_FOUND");
  return Write(id, *visit.player);
}

const bool open = House::Open([](House& house) {
  auto achievements = std::make_shared<Achievements>(house);
  house.Joined([=](Player& player) { achievements->Join(player); });
  house.Played([=](Bet& bet) { achievements->OnPlayed(bet); });
  house.Spent([=](Player& player, const Prize& spent) {
    // The ending fits both "MYSTERY_BOX" and "SUPER_MYSTERY_BOX"; wheels and other things spent
    // don't count.
    if (spent.kind.ends_with("MYSTERY_BOX")) achievements->Count(player, TreasureHunter);
  });
  house.Answer<Achievements>(achievements, {{"POST /api/v1/achievements", &Achievements::List},
                                            {"GET /api/v1/achievements/isNewBonusAvailable", &Achievements::TellNews},
                                            {"GET /api/v1/achievements/getPrize/*", &Achievements::TakePrize},
                                            {"GET /api/v1/achievements/*", &Achievements::TellOne}});
});

}  // namespace
}  // namespace standin
