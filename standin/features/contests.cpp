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

Json Prize(const char* title, const char* text, const char* picture, int amount, const char* type,
           const std::string& home) {
  return Json::Object({{"title", title},
                       {"description", text},
                       {"image_url", home + "/pictures/" + picture + ".png"},
                       {"material", false},
                       {"amount", amount},
                       {"prize_type", type}});
}

struct Contests {
  long long opened = Now();
  std::string home;  // where its pictures are
  std::vector<Contest> all;
  std::map<std::pair<int, int>, double> joined;  // player and contest: his points

  explicit Contests(std::string address) : home(std::move(address)) {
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
    constexpr const char* names[][2] = {{"Brave", "Otter"}, {"Silent", "Comet"}, {"Lucky", "Fox"},    {"Golden", "Owl"},
                                        {"Merry", "Whale"}, {"Swift", "Hare"},   {"Sleepy", "Cactus"}};
    double minutes = static_cast<double>(std::clamp(Now(), contest.start, contest.end) - opened) / minute;
    std::vector<Entry> board;
    for (int i = 0; i < places; ++i) {
      double pace = 20 + (i * 37 + contest.id * 11) % 60;
      double score = std::max(0.0, std::floor((5200.0 - i * 39) + pace * minutes));
      Json face = Json::Object({{"body", i % 6}, {"head", i % 5}, {"eyes", i % 6}, {"mouth", i % 4}, {"hair", i % 8}});
      board.push_back({score, Json::Object({{"user_id", i + 1},
                                            {"first_name", names[i % 7][0]},
                                            {"second_name", names[(i / 7 + i) % 7][1]},
                                            {"sex", i % 2 ? "MALE" : "FEMALE"},
                                            {"avatar", face}})});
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
                                {"icon_url", home + "/pictures/" + contest.picture + ".png"},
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
    prizes.Set("1", Prize(thing, "Brand new. A courier brings it to you.", picture, 1, "NOT_SYSTEM", home));
    prizes.Set("2", Prize("Headphones", "They keep the noise out and the music in.", "market/headphones", 1,
                          "NOT_SYSTEM", home));
    prizes.Set("3",
               Prize("Gold status", "All that the gold status opens, for a month.", "vip/gold", 30, "VIPSTATUS", home));
    for (int i = 4; i <= 20; ++i)
      prizes.Set(std::to_string(i), i < 10
                                        ? Prize("Mystery boxes", "Nobody knows what is inside. Open them in the lobby.",
                                                "prizes/mystery_box", 14 - i, "MYSTERY_BOX", home)
                                        : Prize("Crystals", "They buy tickets and things in the marketplace.",
                                                "prizes/crystal", 320 - i * 10, "CRYSTAL", home));
    record.Set("scoreboard", scores), record.Set("current", current), record.Set("prizes", prizes);
    return record;
  }

  Json List(const Player& player, bool past) const {
    Json list = Json::List();
    for (const Contest& contest : all)
      if ((contest.end <= Now()) == past) list.Add(Small(contest, player));
    return list;
  }
};

const bool contests = House::Open([](House& house) {
  // Where it listens is known only once it is asked.
  auto open = std::make_shared<std::unique_ptr<Contests>>();
  auto all = [open](Visit* visit) -> Contests& {
    if (!*open) *open = std::make_unique<Contests>(visit ? "http://" + visit->call.Header("Host") : "");
    return **open;
  };
  constexpr const char* won[][4] = {{"Smart watch", "market/watch", "NOT_SYSTEM", "Handed over by courier"},
                                    {"Crystals", "prizes/crystal", "CRYSTAL", "On your account already"},
                                    {"Gold status", "vip/gold", "VIPSTATUS", "Added to your status"}};

  house.Purse([=](const Player& player, Json& balance) {
    Json own = Json::List();
    if (*open)
      for (const auto& [who, points] : (*open)->joined)
        if (who.first == player.userId && (*open)->Find(std::to_string(who.second)).end > Now()) own.Add(who.second);
    balance.Set("contests", own);
  });
  house.Played([=](Bet& bet) {
    if (!*open) return;
    for (auto& [who, points] : (*open)->joined)
      if (who.first == bet.player.userId && (*open)->Find(std::to_string(who.second)).end > Now())
        points += static_cast<double>(bet.price);
  });

  house.Tile("CONTEST", 6);
  house.Answer("POST /api/v2/lobby/contest", [=](Visit& visit) {
    Json nearest = all(&visit).Small(all(&visit).all.front(), *visit.player);
    nearest.Set("member", nearest["participate"]);
    nearest.Set("games", Json::List({"BRELLOW", "VESSOMAR", "CINDREL"}));
    return nearest;
  });
  house.Answer("POST /api/v2/contest", [=](Visit& visit) {
    return Json::Object({{"contests", all(&visit).List(*visit.player, false)},
                         {"has_wins", true},
                         {"profile", Json::Object({{"need_setup", visit.player->kept["face"].IsNull()},
                                                   {"attempts", 10},
                                                   {"data", FaceOf(*visit.player)}})}});
  });
  house.Answer("POST /api/v2/contest/archive",
               [=](Visit& visit) { return Json::Object({{"contests", all(&visit).List(*visit.player, true)}}); });
  house.Answer("POST /api/v2/contest/wins", [=](Visit& visit) {
    const Contests& own = all(&visit);
    Json list = Json::List();
    for (int i = 0; i < wins; ++i) {
      const auto& [title, picture, type, state] = won[i % 3];
      list.Add(Json::Object({{"date", std::to_string(own.opened - (5 + 7 * i) * day)},
                             {"name_contest", own.all[5 + i].title},
                             {"place_contest", WonPlace(firstPast + i)},
                             {"contest_id", firstPast + i},
                             {"prize", Prize(title, i ? state : "A courier will call you by January 5", picture,
                                             i % 3 == 1   ? 150
                                             : i % 3 == 2 ? 14
                                                          : 1,
                                             type, own.home)}}));
    }
    return Json::Object({{"prizes", list}});
  });
  house.Answer("POST /api/v2/contest/*",
               [=](Visit& visit) { return all(&visit).Whole(all(&visit).Find(visit.stars[0]), *visit.player); });
  house.Answer("PUT /api/v2/contest/*/members", [=, &house](Visit& visit) {
    const Contest& contest = all(&visit).Find(visit.stars[0]);
    if (contest.end <= Now()) throw Refusal(400, "CONTEST_FINISHED");
    all(&visit).joined.try_emplace({visit.player->userId, contest.id}, 0);
    return Json::Object({{"playerBalance", house.games.Balance(*visit.player)}});
  });
  house.Answer("POST /api/v2/contest/miniscore/*", [=](Visit& visit) {
    auto board = all(&visit).Board(all(&visit).Find(visit.stars[0]), *visit.player);
    size_t own = Contests::PlaceOf(board), first = std::min(own < 2 ? 0 : own - 2, board.size() - 5);
    Json rows, winning;
    for (size_t i = first; i < first + 5; ++i)
      rows.Set(std::to_string(i + 1),
               Json::Object({{"score", board[i].score}, {"current", board[i].isMe}, {"profile", board[i].profile}}));
    for (int place = 1; place <= 20; ++place) winning.Add(place);
    return Json::Object({{"scoreboard", rows}, {"winning_places", winning}});
  });
});

}  // namespace
}  // namespace standin
