#include "engine/base/Text.h"
#include "standin/House.h"

// Contests that run, are announced or over. The others play on, so that places change while one watches; the player's
// own bets count from the moment he joins.
namespace standin {
namespace {

constexpr long long minute = 60'000, hour = 60 * minute, day = 24 * hour;
constexpr int places = 130;
constexpr int firstPast = 11, wins = 9;  // the player was in the last contests, and won in each
int WonPlace(int contest) { return (contest - firstPast) * 2 + 1; }

struct Contest {
  int id;
  const char *title, *picture, *text;
  long long start, end;
  Json statuses = Json::List();
};

class Contests {
 public:
  explicit Contests(House& house) : house(house) {
    const char* usual =
        "Every bet in Brellow, Vessomar and Cindrel brings points: the larger it is, the more. The hundred best "
        "players win a prize.\n\nPoints count from the moment you take part. Whoever has more of them when the time is "
        "over stands higher; with equal points, whoever had them first.\n\nPrizes come to your account within a day.";
    all = {{1, "Winter cup", "contests/winter", usual, opened - day, opened + 3 * hour},
           {5, "Four-minute sprint", "contests/sprint", usual, opened - minute, opened + 4 * minute},
           {2, "Golden reels", "contests/gold", usual, opened - 2 * day, opened + 4 * day,
            Json::List({"GOLD", "DIAMOND"})},
           {3, "Diamond night", "contests/night", usual, opened + 20 * hour, opened + 3 * day, Json::List({"DIAMOND"})},
           {4, "New Year's race for everybody who has played at least one bet this winter", "contests/race", usual,
            opened + 9 * day, opened + 12 * day}};
    for (int i = 0; i < 24; ++i)
      all.push_back({firstPast + i, i % 2 ? "Autumn marathon" : "Night of the comets",
                     i % 2 ? "contests/race" : "contests/night", usual, opened - (8 + 7 * i) * day,
                     opened - (5 + 7 * i) * day});
  }

  void AddOwn(const Player& player, Json& balance) const {
    Json own = Json::List();
    for (const auto& [who, points] : joined)
      if (who.first == player.userId && IsOpen(who.second)) own.Add(who.second);
    balance.Set("contests", own);
  }
  void OnPlayed(const Bet& bet) {
    if (bet.game != "brellow" && bet.game != "vessomar" && bet.game != "cindrel") return;
    for (auto& [who, points] : joined)
      if (who.first == bet.player.userId && IsOpen(who.second)) points += static_cast<double>(bet.price);
  }

  Json TellNearest(Visit& visit) {
    Json nearest = Small(all.front(), *visit.player);
    nearest.Set("member", nearest["participate"]);
    nearest.Set("games", Json::List({"BRELLOW", "VESSOMAR", "CINDREL"}));
    return nearest;
  }
  Json ListOpen(Visit& visit) {
    return Json::Object({{"contests", List(*visit.player, false)},
                         {"has_wins", true},
                         {"profile", Json::Object({{"need_setup", visit.player->kept["face"].IsNull()},
                                                   {"attempts", 10},
                                                   {"data", FaceOf(*visit.player)}})}});
  }
  Json ListPast(Visit& visit) { return Json::Object({{"contests", List(*visit.player, true)}}); }
  Json ListWins(Visit&) {
    struct Won {
      const char *title, *picture, *type, *state;
      int amount;
    };
    constexpr Won won[] = {{"Smart watch", "market/watch", "NOT_SYSTEM", "Handed over by courier", 1},
                           {"Crystals", "prizes/crystal", "CRYSTAL", "On your account already", 150},
                           {"Gold status", "vip/gold", "VIPSTATUS", "Added to your status", 14}};
    Json list = Json::List();
    for (int i = 0; i < wins; ++i) {
      const Won& one = won[i % 3];
      const char* state = i ? one.state : "A courier will call you by January 5";
      list.Add(Json::Object({{"date", std::to_string(opened - (5 + 7 * i) * day)},
                             {"name_contest", all[5 + i].title},
                             {"place_contest", WonPlace(firstPast + i)},
                             {"contest_id", firstPast + i},
                             {"prize", Prize(one.title, state, one.picture, one.amount, one.type)}}));
    }
    return Json::Object({{"prizes", list}});
  }
  Json TellOne(Visit& visit) { return Whole(Find(visit.stars[0]), *visit.player); }
  Json Join(Visit& visit) {
    const Contest& contest = Find(visit.stars[0]);
    if (contest.end <= Now()) throw Refusal(400, "CONTEST_FINISHED");
    joined.try_emplace({visit.player->userId, contest.id}, 0);
    return Json::Object({{"playerBalance", house.games.Balance(*visit.player)}});
  }
  Json TellPlaces(Visit& visit) {  // around his own
    auto board = Board(Find(visit.stars[0]), *visit.player);
    size_t own = PlaceOf(board), first = std::min(own < 2 ? 0 : own - 2, board.size() - 5);
    Json rows, winning;
    for (size_t i = first; i < first + 5; ++i)
      rows.Set(std::to_string(i + 1),
               Json::Object({{"score", board[i].score}, {"current", board[i].isMe}, {"profile", board[i].profile}}));
    for (int place = 1; place <= 20; ++place) winning.Add(place);
    return Json::Object({{"scoreboard", rows}, {"winning_places", winning}});
  }

 private:
  Json Prize(const char* title, const char* text, const char* picture, int amount, const char* type) const {
    return Json::Object({{"title", title},
                         {"description", text},
                         {"image_url", house.Picture(picture)},
                         {"material", false},
                         {"amount", amount},
                         {"prize_type", type}});
  }

  bool IsOpen(int id) const { return std::ranges::find(all, id, &Contest::id)->end > Now(); }
  const Contest& Find(const std::string& id) const {
    auto found = std::ranges::find(all, engine::ParseWhole(id).value_or(-1), [](const Contest& one) { return one.id; });
    if (found == all.end()) throw Refusal(400, "CONTEST_NOT_FOUND");
    return *found;
  }

  struct Entry {
    double score;
    Json profile;
    bool isMe = false;
  };
  // The board as it stands now, from the first place on.
  std::vector<Entry> Board(const Contest& contest, const Player& player) const {
    double minutes = static_cast<double>(std::clamp(Now(), contest.start, contest.end) - opened) / minute;
    std::vector<Entry> board;
    for (int i = 0; i < places; ++i) {
      double pace = 20 + (i * 37 + contest.id * 11) % 60;
      double score = std::max(0.0, std::floor((5200.0 - i * 39) + pace * minutes));
      board.push_back({score, Stranger(i + 1)});
    }
    if (auto mine = joined.find({player.userId, contest.id}); mine != joined.end())
      board.push_back({mine->second, player.kept["face"], true});
    std::ranges::sort(board, std::greater(), &Entry::score);
    return board;
  }
  static size_t PlaceOf(const std::vector<Entry>& board) {
    return static_cast<size_t>(std::ranges::find(board, true, &Entry::isMe) - board.begin());
  }

  Json Small(const Contest& contest, const Player& player) const {
    Json record = Json::Object({{"id", contest.id},
                                {"title", contest.title},
                                {"icon_url", house.Picture(contest.picture)},
                                {"date_start", std::to_string(contest.start)},
                                {"date_end", std::to_string(contest.end)},
                                {"vip_status", contest.statuses}});
    bool isIn = joined.contains({player.userId, contest.id});
    if (contest.id >= firstPast && contest.id < firstPast + wins)
      return record.Set("participate", true)
          .Set("place", WonPlace(contest.id))
          .Set("score", 6200 - 39 * WonPlace(contest.id));
    record.Set("participate", isIn);
    if (!isIn) return record;
    auto board = Board(contest, player);
    size_t place = PlaceOf(board);
    record.Set("place", static_cast<int>(place + 1));
    record.Set("score", board[place].score);
    return record;
  }

  Json Whole(const Contest& contest, const Player& player) const {
    Json record = Small(contest, player), scores, current, prizes;
    record.Set("description", contest.text);
    int place = 0;
    for (const Entry& entry : Board(contest, player)) {
      Json row = Json::Object({{"score", entry.score}, {"profile", entry.profile}});
      scores.Set(std::to_string(++place), row);
      if (entry.isMe) current.Set(std::to_string(place), row);
    }
    constexpr const char* first[][2] = {{"Smartphone", "market/phone"},
                                        {"Electric scooter", "market/scooter"},
                                        {"Smart watch", "market/watch"},
                                        {"Games console", "market/gamepad"},
                                        {"Wireless speaker", "market/speaker"}};
    const auto& [thing, picture] = first[(contest.id - 1) % 5];
    prizes.Set("1", Prize(thing, "Brand new. A courier brings it to you.", picture, 1, "NOT_SYSTEM"));
    prizes.Set("2",
               Prize("Headphones", "They keep the noise out and the music in.", "market/headphones", 1, "NOT_SYSTEM"));
    prizes.Set("3", Prize("Gold status", "All that the gold status opens, for a month.", "vip/gold", 30, "VIPSTATUS"));
    for (int i = 4; i <= 20; ++i)
      prizes.Set(std::to_string(i), i < 10
                                        ? Prize("Mystery boxes", "Nobody knows what is inside. Open them in the lobby.",
                                                "prizes/mystery_box", 14 - i, "MYSTERY_BOX")
                                        : Prize("Crystals", "They buy tickets and things in the marketplace.",
                                                "prizes/crystal", 320 - i * 10, "CRYSTAL"));
    record.Set("scoreboard", scores);
    record.Set("current", current);
    record.Set("prizes", prizes);
    return record;
  }

  Json List(const Player& player, bool past) const {
    Json list = Json::List();
    for (const Contest& contest : all)
      if ((contest.end <= Now()) == past) list.Add(Small(contest, player));
    return list;
  }

  long long opened = Now();
  House& house;
  std::vector<Contest> all;
  std::map<std::pair<int, int>, double> joined;  // player and contest: his points
};

const bool contests = House::Open([](House& house) {
  auto contests = std::make_shared<Contests>(house);
  house.AddToBalance([=](const Player& player, Json& balance) { contests->AddOwn(player, balance); });
  house.Played([=](Bet& bet) { contests->OnPlayed(bet); });
  house.Tile("CONTEST", 6);
  house.Answer<Contests>(contests, {{"POST /api/v2/lobby/contest", &Contests::TellNearest},
                                    {"POST /api/v2/contest", &Contests::ListOpen},
                                    {"POST /api/v2/contest/archive", &Contests::ListPast},
                                    {"POST /api/v2/contest/wins", &Contests::ListWins},
                                    {"POST /api/v2/contest/*", &Contests::TellOne},
                                    {"PUT /api/v2/contest/*/members", &Contests::Join},
                                    {"POST /api/v2/contest/miniscore/*", &Contests::TellPlaces}});
});

}  // namespace
}  // namespace standin
