/*
 * Runs timed contests against made-up rivals whose scores are computed from the contest and the
 * clock, so that just the player's own points have to be kept. All brings the casino's list up to
 * date, and nearly everything else starts from it or from Find. TakePart puts the contest's id
 * among the player's "contests" and sets a timer, OnPlayed adds points under that id, and End
 * works out his place and hands over the prize. Board is the one source of places, for the answers
 * as well as for the prize.
 */
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "standin/House.h"

// Contests that run, are announced or over. The others play on, so that places change while one watches; the player's
// own bets count from the moment he joins, and a good place brings him its prize when the time is over. Each kind of
// contest begins anew after a pause. The casino keeps them as "contests", the player his points as "contests", too:
// {"5": 1200}, and what he won as "contestWins".
namespace standin {
namespace {

constexpr long long minute = 60'000, hour = 60 * minute, day = 24 * hour;
// "places" is the number of rivals on a board; a player who takes part comes on top of that, as
// the 131st.
constexpr int places = 130, placesWithPrize = 20;

// What the contests of one sort have in common. A kind without a duration isn't started again: it
// serves for contests that were over from the beginning.
struct Kind {
  const char *title, *picture;
  long long lasts = 0, pause = 0;  // 0: it doesn't come again
  // Goes out as "vip_status". Empty means for everybody, which is how TellNearest reads it.
  std::vector<const char*> statuses = {};
};
// Kept contests store their kind as an index into this list, and All names the indexes when it
// fills an empty list. New kinds belong at the end; moving one would give kept contests another
// title and length.
const std::vector<Kind> kinds = {
    {"Winter cup", "contests/winter", day, 2 * hour},
    {"Four-minute sprint", "contests/sprint", 4 * minute, 10 * minute},
    {"Golden reels", "contests/gold", 6 * day, day, {"GOLD", "DIAMOND"}},
    {"Diamond night", "contests/night", 2 * day, day, {"DIAMOND"}},
    {"New Year's race for everybody who has played at least one bet this winter", "contests/race", 3 * day, 9 * day},
    {"Night of the comets", "contests/night"},
    {"Autumn marathon", "contests/race"}};
constexpr const char* rules =
    "Every bet in Brellow, Vessomar and Cindrel brings points: the larger it is, the more. The twenty best players win "
    "a prize.\n\nPoints count from the moment you take part. Whoever has more of them when the time is over stands "
    "higher; with equal points, whoever had them first.\n\nPrizes come to your account as soon as the contest ends.";

// Read from the kept list by the names given here, and also built in All from four values in
// braces, so the order of the members matters. A kind must be a valid index, as Is doesn't check
// it.
struct Contest {
  int id = field("id"), kind = field("kind");
  long long start = field("start"), end = field("end");
  const Kind& Is() const { return kinds[size_t(kind)]; }
};

// One row of a board; isMe is how PlaceOf and the answers find the player's own.
struct Entry {
  double score;
  Json profile;
  bool isMe = false;
};

class Contests {
 public:
  explicit Contests(House& house) : house(house) {}

  void Join(Player& player);
  void AddOwn(const Player& player, Json& balance) const;
  void OnPlayed(const Bet& bet);
  void End(Player& player, const Json& id);

  Json TellNearest(Visit& visit);
  Json ListOpen(Visit& visit);
  Json ListPast(Visit& visit) { return Json::Object({{"contests", List(*visit.player, true)}}); }
  Json ListWins(Visit& visit) { return Json::Object({{"prizes", visit.player->kept["contestWins"]}}); }
  Json TellOne(Visit& visit) { return Whole(Find(visit.stars[0]), *visit.player); }
  Json TakePart(Visit& visit);
  Json TellPlaces(Visit& visit);

 private:
  std::vector<Contest> All();
  Contest Find(const std::string& id);
  // The start belongs to the contest and the end doesn't: at the very millisecond of the end it is
  // over, as in the comparisons with "end" elsewhere.
  bool Runs(const Contest& contest) const { return contest.start <= house.Now() && contest.end > house.Now(); }
  std::vector<Entry> Board(const Contest& contest, const Player& player) const;
  // Counts from 0, and gives the size of the board if he isn't on it. For End that makes place
  // 131, well behind the prizes.
  static size_t PlaceOf(const std::vector<Entry>& board) {
    return static_cast<size_t>(std::ranges::find(board, true, &Entry::isMe) - board.begin());
  }
  Json PrizeOf(const Contest& contest, int place) const;
  Json Small(const Contest& contest, const Player& player) const;
  Json Whole(const Contest& contest, const Player& player) const;
  Json List(const Player& player, bool past);

  House& house;
};

// Those that are over make room for the next ones.
std::vector<Contest> Contests::All() {
  const long long now = house.Now();
  auto all = engine::ReadValue<std::vector<Contest>>(house.kept["contests"]);
  // Settled before anything is added, so that the whole first lot gets the ids 1 to 29. Ids steer
  // the rivals' scores and the first prize, so these contests look the same in a fresh casino.
  const bool isFirst = all.empty();
  auto add = [&](int kind, long long start, long long end) {
    all.push_back({isFirst ? int(all.size()) + 1 : int(house.NextId()), kind, start, end});
  };
  if (isFirst) {
    add(0, now - day, now + 3 * hour);
    add(1, now - minute, now + 4 * minute);
    add(2, now - 2 * day, now + 4 * day);
    add(3, now + 20 * hour, now + 3 * day);
    add(4, now + 9 * day, now + 12 * day);
    // Fills the archive with 24 contests of three days each, a week apart: the newest ended 5 days
    // ago, the oldest 166. They alternate between the last two kinds.
    for (int i = 0; i < 24; ++i) add(5 + i % 2, now - (8 + 7 * i) * day, now - (5 + 7 * i) * day);
  }
  for (int kind = 0; kind < int(kinds.size()); ++kind) {
    const Kind& is = kinds[size_t(kind)];
    // New contests are added at the end, so searching backwards finds the latest of a kind. A kind
    // with a duration must have one in the list already, since the next line reads its end
    // unchecked.
    const auto last = std::ranges::find(all.rbegin(), all.rend(), kind, &Contest::kind);
    // The new one starts now, not when the pause was over. If nobody asks for hours after a
    // sprint, a single new sprint begins, not a row of missed ones.
    if (is.lasts && last->end + is.pause <= now) add(kind, now, now + is.lasts);
  }
  // Drops the short contests, here the sprint, a day after their end, or they would flood the
  // archive. This must come after the loop above: by then an old sprint has its successor in the
  // list, so the kind keeps an entry for the next search.
  std::erase_if(all,
                [&](const Contest& one) { return one.Is().lasts < hour && one.Is().lasts && one.end < now - day; });
  Json written = Json::List();
  for (const Contest& one : all)
    written.Add(Json::Object({{"id", one.id}, {"kind", one.kind}, {"start", one.start}, {"end", one.end}}));
  // Written back at each call, so even an answer that just lists contests can start one and store
  // it.
  house.kept.Set("contests", written);
  return all;
}

// Compares as text, so a path that isn't a number simply finds nothing. It goes through All and
// sees contests that have begun just now.
Contest Contests::Find(const std::string& id) {
  for (const Contest& one : All())
    if (std::to_string(one.id) == id) return one;
  throw Refusal(400, "CONTEST_NOT_FOUND");
}

// Player 2001 was in the last nine contests, and won in each.
void Contests::Join(Player& player) {
  // Both must be there before contests are played: the later steps add to them.
  player.kept.Set("contests", Json::Object()).Set("contestWins", Json::List());
  if (player.userId != 2001) return;
  int place = 1;
  for (const Contest& one : All()) {
    // Places run 1, 3, 5 up to 17, which makes nine contests, in the order of the kept list.
    if (one.end > house.Now() || place > 17) continue;
    // He has no points in this contest yet, so the board holds rivals alone. One point more than
    // the rival at that place lifts him above that one.
    const double points = Board(one, player)[size_t(place) - 1].score + 1;
    player.kept.At("contests").Set(std::to_string(one.id), points);
    player.kept.At("contestWins").Add(PrizeOf(one, place));
    place += 2;
  }
}

// Reads the kept list directly instead of calling All, so asking for the balance doesn't start
// contests. Those joined ahead of their start are included.
void Contests::AddOwn(const Player& player, Json& balance) const {
  Json own = Json::List();
  const auto all = engine::ReadValue<std::vector<Contest>>(house.kept["contests"]);
  for (const Contest& one : all)
    if (one.end > house.Now() && player.kept["contests"].Has(std::to_string(one.id))) own.Add(one.id);
  balance.Set("contests", own);
}

// The same in each market: a bet there is so many times larger.
void Contests::OnPlayed(const Bet& bet) {
  if (bet.game != "brellow" && bet.game != "vessomar" && bet.game != "cindrel") return;
  for (const Contest& one : All()) {
    const std::string id = std::to_string(one.id);
    // One can join before the start, but bets bring points just while the contest runs.
    if (!Runs(one) || !bet.player.kept["contests"].Has(id)) continue;
    // Where "worth" is 20, a bet of 2000 brings 100 points, as many as a bet of 100 where it is 1.
    const double points = double(bet.price) / house.market.worth;
    bet.player.kept.At("contests").Set(id, bet.player.kept["contests"][id].Double() + points);
  }
}

Json Contests::TakePart(Visit& visit) {
  const Contest contest = Find(visit.stars[0]);
  if (contest.end <= house.Now()) throw Refusal(400, "CONTEST_FINISHED");
  Json& own = visit.player->kept.At("contests");
  // Asking again changes nothing: the points stay, and no second timer is set.
  if (!own.Has(visit.stars[0])) {
    // The key itself marks him as taking part, even with 0 points; Board, Small and AddOwn look
    // for it.
    own.Set(visit.stars[0], 0);
    house.At(contest.end, *visit.player, "contest ends", contest.id);
  }
  return Json::Object({{"playerBalance", house.games.Balance(*visit.player)}});
}

void Contests::End(Player& player, const Json& id) {
  const Contest contest = Find(id.Text());
  // The timer may come late without harm to the result: Board stops the rivals at the end, and
  // OnPlayed adds nothing after it.
  const int place = int(PlaceOf(Board(contest, player))) + 1;
  // Without a single point there is no prize, whatever the place.
  if (place > placesWithPrize || player.kept["contests"][id.Text()].Double() <= 0) return;
  Json won = PrizeOf(contest, place);
  const Json& prize = won["prize"];
  const std::string type = prize["prize_type"].Text();
  // The status prize is called VIPSTATUS in what the player is told, but GOLD when it is handed to
  // the house.
  Prize given{type == "VIPSTATUS" ? "GOLD" : type, prize["amount"].Double()};
  if (type == "NOT_SYSTEM") given.thing = Thing(prize["title"], prize["title"], prize["image_url"]);
  house.Give(player, given);
  // Wherever he is by then: the lobby tells him.
  auto said = [&](const std::string& english) { return InLanguageOf(player, english).Text(); };
  // Boxes and crystals show their number, so fourth place reads "Mystery boxes x10". For the
  // status prize the amount is left out of the subject.
  const bool isCounted = type == "MYSTERY_BOX" || type == "CRYSTAL";
  const std::string subject = said(prize["title"].Text()) + (isCounted ? " x" + prize["amount"].Text() : "");
  // The sentence is put into his language while it still has its placeholders, and then filled
  // with the translated title and the place.
  player.kept.At("inApps").Add(Json::Object(
      {{"inAppId", house.NextId()},
       {"templateId", 21},
       {"data",
        Json::Object({{"type", "WHITE"},
                      {"subject", subject},
                      {"message", engine::Format(said("“{0}” is over. Your place is {1}, and you have won a prize!"),
                                                 said(contest.Is().title), place)},
                      {"buttonText", "My prizes"},
                      {"closable", true},
                      {"action", "CONTEST"},
                      {"target", "trophies"},
                      {"imageUrl", prize["image_url"]}})}}));
  auto& wins = player.kept.At("contestWins").Items();
  // The newest win stands first. This has to be the last step, because "prize" above refers into
  // the value that is moved away here.
  wins.insert(wins.begin(), std::move(won));
}

// As the list of his prizes has it.
Json Contests::PrizeOf(const Contest& contest, int place) const {
  // The first prize depends on the contest's id: for id 7, (7 - 1) % 5 is 1, the scooter. Ids must
  // start from 1.
  constexpr std::pair<const char*, const char*> first[] = {{"Smartphone", "market/phone"},
                                                           {"Electric scooter", "market/scooter"},
                                                           {"Smart watch", "market/watch"},
                                                           {"Games console", "market/gamepad"},
                                                           {"Wireless speaker", "market/speaker"}};
  struct {
    const char *title, *picture, *type;
    int amount = 1;
  } is = {first[(contest.id - 1) % 5].first, first[(contest.id - 1) % 5].second, "NOT_SYSTEM"};
  if (place == 2) is = {"Headphones", "market/headphones", "NOT_SYSTEM"};
  if (place == 3) is = {"Gold status", "vip/gold", "VIPSTATUS", 30};
  // The order of these lines matters, since the later one overrides: place 12 first gets boxes and
  // then crystals. Places 4 to 9 bring 10 down to 5 boxes, places 10 to 20 bring 220 down to 120
  // crystals.
  if (place > 3) is = {"Mystery boxes", "prizes/mystery_box", "MYSTERY_BOX", 14 - place};
  if (place > 9) is = {"Crystals", "prizes/crystal", "CRYSTAL", 320 - place * 10};
  // The text follows the clock at the time of the call. A win is stored as it was then, and End
  // runs when the contest is over, so it keeps the wording for finished ones.
  const bool isThing = std::string_view(is.type) == "NOT_SYSTEM", isOver = contest.end <= house.Now();
  const char* text = isThing  ? (isOver ? "On its way: see your purchases" : "Brand new. You fetch it where you like.")
                     : isOver ? "On your account already"
                              : "On your account as soon as the contest ends.";
  return Json::Object({{"date", std::to_string(contest.end)},
                       {"name_contest", contest.Is().title},
                       {"place_contest", place},
                       {"contest_id", contest.id},
                       {"prize", Json::Object({{"title", is.title},
                                               {"description", text},
                                               {"image_url", house.Picture(is.picture)},
                                               {"material", false},
                                               {"amount", is.amount},
                                               {"prize_type", is.type}})}});
}

// ---- what it tells

// The board as it stands now or stood at the end, from the first place on. Before the start nobody has any points.
std::vector<Entry> Contests::Board(const Contest& contest, const Player& player) const {
  // The time played is held between 0 and the full length. That gives zeros before the start and a
  // board that no longer moves after the end. The length must not be zero.
  const double length = double(contest.end - contest.start),
               played = double(std::clamp(house.Now(), contest.start, contest.end) - contest.start);
  std::vector<Entry> board;
  for (int i = 0; i < places; ++i) {
    // A pace of 20 to 79 points a minute, different from rival to rival, counts for the first hour
    // at most and mixes up the order. At the end of contest 1 the first rival has 5200 + 31 * 60 =
    // 7060 points, the second 5161 + 68 * 60 = 9241.
    const double pace = 20 + (i * 37 + contest.id * 11) % 60, minutes = std::min(60.0, played / minute);
    board.push_back({std::floor((5200 - i * 39) * played / length + pace * minutes), Stranger(i + 1)});
  }
  // He is on the board just if he has joined, and his points are the stored ones, not computed.
  if (const Json* points = player.kept["contests"].Find(std::to_string(contest.id)))
    board.push_back({points->Double(), player.kept["face"], true});
  std::ranges::sort(board, std::greater(), &Entry::score);
  return board;
}

Json Contests::Small(const Contest& contest, const Player& player) const {
  Json statuses = Json::List();
  for (const char* status : contest.Is().statuses) statuses.Add(status);
  Json record = Json::Object({{"id", contest.id},
                              {"title", contest.Is().title},
                              {"icon_url", house.Picture(contest.Is().picture)},
                              {"date_start", std::to_string(contest.start)},
                              {"date_end", std::to_string(contest.end)},
                              {"vip_status", statuses}});
  const bool isIn = player.kept["contests"].Has(std::to_string(contest.id));
  record.Set("participate", isIn);
  // Stops here for those who haven't joined: they have no row, and board[place] below would reach
  // past the end.
  if (!isIn) return record;
  const auto board = Board(contest, player);
  const size_t place = PlaceOf(board);
  return record.Set("place", static_cast<int>(place + 1)).Set("score", board[place].score);
}

// Adds the full board to the short record, with places from 1 as keys. "current" gets his row
// alone, under the same key, and none if he hasn't joined.
Json Contests::Whole(const Contest& contest, const Player& player) const {
  Json record = Small(contest, player), scores, current, prizes;
  int place = 0;
  for (const Entry& entry : Board(contest, player)) {
    Json row = Json::Object({{"score", entry.score}, {"profile", entry.profile}});
    scores.Set(std::to_string(++place), row);
    if (entry.isMe) current.Set(std::to_string(place), row);
  }
  for (int i = 1; i <= placesWithPrize; ++i) prizes.Set(std::to_string(i), PrizeOf(contest, i)["prize"]);
  return record.Set("description", rules).Set("scoreboard", scores).Set("current", current).Set("prizes", prizes);
}

Json Contests::List(const Player& player, bool past) {
  std::vector<Contest> all = All();
  if (past) std::ranges::sort(all, std::greater(), &Contest::end);
  Json list = Json::List();
  // Both sides of the comparison are true for the archive and both false for the open list, which
  // therefore also holds contests that are still to start.
  for (const Contest& contest : all)
    if ((contest.end <= house.Now()) == past) list.Add(Small(contest, player));
  return list;
}

Json Contests::ListOpen(Visit& visit) {
  const Player& player = *visit.player;
  return Json::Object(
      {{"contests", List(player, false)},
       {"has_wins", player.kept["contestWins"].Size() > 0},
       {"profile",
        Json::Object({{"need_setup", player.kept["face"].IsNull()}, {"attempts", 10}, {"data", FaceOf(player)}})}});
}

// The one that ends next: of those that he takes part in, else of those for everybody.
Json Contests::TellNearest(Visit& visit) {
  std::vector<Contest> open = All();
  auto isIn = [&](const Contest& one) { return visit.player->kept["contests"].Has(std::to_string(one.id)); };
  // Leaves out what is over, and contests for certain statuses unless he is in them already.
  std::erase_if(
      open, [&](const Contest& one) { return one.end <= house.Now() || (!one.Is().statuses.empty() && !isIn(one)); });
  // The smallest of an empty list couldn't be read below.
  if (open.empty()) return Json::Object();
  // False sorts before true, so a joined contest that ends in four days comes before an unjoined
  // one that ends in three hours.
  auto order = [&](const Contest& one) { return std::pair(!isIn(one), one.end); };
  Json nearest = Small(*std::ranges::min_element(open, {}, order), *visit.player);
  nearest.Set("member", nearest["participate"]);
  return nearest.Set("games", Json::List({"BRELLOW", "VESSOMAR", "CINDREL"}));
}

Json Contests::TellPlaces(Visit& visit) {  // around his own
  const auto board = Board(Find(visit.stars[0]), *visit.player);
  // Five rows with his in the middle where possible. At index 7 they start from 5, which is places
  // 6 to 10; as last of 131 he sees places 127 to 131. If he hasn't joined, own is the board's
  // size, 130, and he gets the last five. With 130 rivals the subtraction can't fall below zero.
  const size_t own = PlaceOf(board), first = std::min(own < 2 ? 0 : own - 2, board.size() - 5);
  Json rows, winning;
  for (size_t i = first; i < first + 5; ++i)
    rows.Set(std::to_string(i + 1),
             Json::Object({{"score", board[i].score}, {"current", board[i].isMe}, {"profile", board[i].profile}}));
  for (int place = 1; place <= placesWithPrize; ++place) winning.Add(place);
  return Json::Object({{"scoreboard", rows}, {"winning_places", winning}});
}

const bool contests = House::Open([](House& house) {
  auto contests = std::make_shared<Contests>(house);
  house.Joined([=](Player& player) { contests->Join(player); });
  house.AddToBalance([=](const Player& player, Json& balance) { contests->AddOwn(player, balance); });
  house.Played([=](Bet& bet) { contests->OnPlayed(bet); });
  // The name must be the one that TakePart gives to house.At, or the prizes would not be handed
  // out.
  house.Due("contest ends", [=](Player& player, const Json& id) { contests->End(player, id); });
  house.Tile("CONTEST", 6);
  house.Answer<Contests>(contests, {{"POST /api/v2/lobby/contest", &Contests::TellNearest},
                                    {"POST /api/v2/contest", &Contests::ListOpen},
                                    {"POST /api/v2/contest/archive", &Contests::ListPast},
                                    {"POST /api/v2/contest/wins", &Contests::ListWins},
                                    {"POST /api/v2/contest/*", &Contests::TellOne},
                                    {"PUT /api/v2/contest/*/members", &Contests::TakePart},
                                    {"POST /api/v2/contest/miniscore/*", &Contests::TellPlaces}});
});

}  // namespace
}  // namespace standin
