#include <cstdlib>

#include "engine/base/DateTime.h"
#include "engine/base/Format.h"
#include "standin/House.h"
#include "standin/MetaMoney.h"

// Achievements: some received, of this year and the last, one of them with a prize that waits; the others are on their
// way.
namespace standin {
namespace {

// Each comes again and again, with more to do: "Lion tamer", "Lion tamer II".
struct Goal {
  const char *english, *task, *picture, *prize;
  int count, first;  // of the prize; of what is to be done for the first one
};
constexpr Goal goals[] = {{"Explorer", "Play {0} different games", "games/pennavor/symbols/compass", "CRYSTAL", 3, 5},
                          {"Lion tamer", "Bring in {0} lions in Brellow", "games/brellow/symbols/lion", "", 0, 5},
                          {"Restless reels", "Turn the reels {0} times", "wins/trophy", "WHEEL_OF_FORTUNE", 5, 100},
                          {"Treasure hunter", "Open {0} surprise boxes", "prizes/super_mystery_box", "SURPRISE", 1, 5},
                          {"Golden days", "Play on {0} days", "vip/gold", "GOLD", 7, 10},
                          {"Night owl", "Play {0} times after midnight", "games/zandorin/fortune_owl", "SPARKS", 21, 5},
                          {"Big winner", "Win 100 times your bet, {0} times over", "wins/gems", "RUBY", 2, 5},
                          {"Collector", "Complete {0} pictures of albums", "albums/piece", "", 0, 5}};
constexpr int kinds = static_cast<int>(std::size(goals)), all = 46, receivedAll = 13;
constexpr const char* levels[] = {"", " II", " III", " IV", " V", " VI"};

std::string Moment(double days) { return std::to_string(engine::DateTime::UtcNow().AddDays(days).ToUnixMs()); }

// The first seven are of these days, the others of the last year. The prize of the first waits.
Json Write(int id, const Player& player, const House& house, bool isWhole = true) {
  const Goal& goal = goals[id % kinds];
  bool isReceived = id < receivedAll;
  // The newest come first: of what he has received twice, the higher level.
  int level = isReceived ? id < receivedAll % kinds : id / kinds, target = goal.first * (level + 1);
  // Beyond the last received.
  int done = goal.first * ((receivedAll - 1 - id % kinds) / kinds + 1) + goal.first * 2 / 5;
  auto said = [&](const char* english) { return InLanguageOf(player, english).Text(); };
  std::string picture = house.Picture(goal.picture);
  Json one = Json::Object({{"id", id},
                           {"name", said(goal.english) + levels[level]},
                           {"description", engine::Format(said(goal.task), target)},
                           {"icon", id == 9 ? Json() : Json(picture)},
                           {"iconShare", picture},
                           {"receivedByUsers", 1200 - id * 25}});
  if (*goal.prize) one.Set("prize", goal.prize).Set("prizeCount", goal.count);
  if (isReceived) one.Set("receivingDate", Moment(id < 7 ? -id * 0.001 : -400 - id));
  if (isReceived && *goal.prize && (id > 0 || player.kept["achievementPrizeTaken"].Bool()))
    one.Set("prizeReceivingDate", Moment(-1));
  if (!isReceived) {
    if (id == 23) one.Set("percentages", 100 * done / target);
    else one.Set("current", done).Set("target", target);
  }
  if (id == 14) one.Set("expiringDate", Moment(1.2));
  if (isWhole && id == 19) {  // its last step; the earlier ones were received
    Json series = Json::List();
    for (int member : {11, 3, 19})
      series.Add(Write(member, player, house, false).Set("name", "Step " + std::to_string(series.Size() + 1)));
    one.Set("parent", Json::Object({{"id", 900}, {"name", "The treasure island"}, {"series", series}}));
  }
  return one;
}

const bool open = House::Open([](House& house) {
  auto write = [&house](int id, const Visit& visit) {
    Json one = Write(id, *visit.player, house);
    bool isSpark = one["prize"].Text() == "SPARKS" && house.market.Lacks("/api/v2/spark/configuration");
    return isSpark ? one.Set("prize", "CRYSTAL") : one;
  };
  house.Answer("POST /api/v1/achievements", [=](Visit& visit) {
    long long page = std::clamp(visit.body["page"].Int(), 0LL, 1000LL),
              size = std::clamp(visit.body["size"].Int(20), 1LL, 1000LL);
    bool isReceived = visit.body["type"].Text() == "RECEIVED";
    int count = visit.player->demo ? 0 : isReceived ? receivedAll : all;
    Json list = Json::List();
    for (long long i = page * size; i < std::min<long long>(count, (page + 1) * size); ++i) {
      Json one = write(static_cast<int>(i), visit);
      if (i == 0) one.Remove("prizeCount");  // a list needn't say how many
      list.Add(one);
    }
    Json answer = Json::Object({{"achievements", list}, {"page", page}, {"hasNext", (page + 1) * size < count}});
    int year = engine::DateTime::UtcNow().Year(), last = engine::DateTime::UtcNow().AddDays(-405).Year();
    if (isReceived)
      answer.Set("countByYears", Json::List({Json::Object({{"year", year}, {"count", 7}}),
                                             Json::Object({{"year", last}, {"count", receivedAll - 7}})}));
    return answer;
  });
  house.Answer("GET /api/v1/achievements/isNewBonusAvailable", [](Visit& visit) {
    return Json::Object(
        {{"newBonusAvailable", !visit.player->demo && !visit.player->kept["achievementPrizeTaken"].Bool()}});
  });
  house.Answer("GET /api/v1/achievements/getPrize/*", [&house](Visit& visit) {
    if (visit.stars[0] != "0" || visit.player->kept["achievementPrizeTaken"].Bool())
      throw Refusal(400, "ACHIEVEMENT_BONUS_ERROR");
    visit.player->kept.Set("achievementPrizeTaken", true);
    AddMetaMoney(*visit.player, "TYPE_10", goals[0].count);
    return Json::Object({{"prize", goals[0].prize},
                         {"prizeCount", goals[0].count},
                         {"playerBalance", house.games.Balance(*visit.player)}});
  });
  house.Answer("GET /api/v1/achievements/*", [=](Visit& visit) {
    int id = std::atoi(visit.stars[0].c_str());
    if (id < 0 || id >= all) throw Refusal(404, "ACHIEVEMENT_NOT_FOUND");
    return write(id, visit);
  });
});

}  // namespace
}  // namespace standin
