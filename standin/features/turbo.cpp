#include "engine/base/Codes.h"
#include "engine/base/DateTime.h"
#include "standin/House.h"

namespace standin {
namespace {

// Keeps what was won as the reels showed it, so that it can be shown again.
struct Replays {
  struct Win {
    int userId;
    Json record;
    long long freeSpins = 0;  // still to come
  };
  House& house;
  Player neighbour{.userId = 2999, .name = "neighbour", .balance = 100'000};
  std::map<std::string, Win> wins;                          // by number
  std::map<std::pair<int, std::string>, std::string> last;  // of a player in a game
  int count = 0;

  // Free spins belong to the bet that won them.
  void Keep(const Bet& bet) {
    std::string& id = last[{bet.player.userId, bet.game}];
    Cents prize = ReadCents(bet.answer["playPrize"]), stake = ReadCents(bet.answer["betAmount"]);
    if (wins.contains(id) && wins.at(id).freeSpins > 0) {
      Json& record = wins.at(id).record;
      record.Set("winAmount", MoneyNumber(ReadCents(record["winAmount"]) + prize));
      record.At("output").At("fs").Add(bet.answer["output"]);
    } else {
      id = "replay-" + std::to_string(++count);
      wins[id] = {bet.player.userId,
                  Json::Object({{"gameId", id},
                                {"gameTs", engine::DateTime::UtcNow().Text("yyyy-MM-ddTHH:mm:ss.ffffff") + "Z"},
                                {"gameType", bet.game},
                                {"input", bet.answer["input"]},
                                {"output", bet.answer["output"]},
                                {"winAmount", MoneyNumber(prize)},
                                {"betAmount", MoneyNumber(stake)}})};
      if (count > 500) wins.erase("replay-" + std::to_string(count - 500));
    }
    wins.at(id).freeSpins = bet.answer["textGame"].Bool() ? 0 : bet.answer["output"]["fs_left"].Int();
    Json& record = wins.at(id).record;
    double bets = record["winAmount"].Double() / std::max(0.01, record["betAmount"].Double());
    record.Set("multiply", bets);
    if (bets >= 10) house.Log("To see this win again: ./play '" + Link(id) + "'");
  }

  std::string Link(const std::string& id) {
    Json win = Json::Object({{"gameId", id}, {"userId", std::to_string(Find(id).userId)}});
    return "marquell://open?page=GAME_REPLAY&param=" + engine::ToBase64(win.Write());
  }

  // "neighbour": somebody else's great win, for whoever has no friends here yet.
  const Win& Find(const std::string& id) {
    if (id == "neighbour" && !wins.contains(id)) {
      house.games.Force("brellow", "large-win");
      house.games.Start("brellow", neighbour, Json::Object({{"bet", 1}}));
      house.games.Finish("brellow", neighbour);
      wins[id] = wins.at(last.at({neighbour.userId, "brellow"}));
    }
    auto found = wins.find(id);
    if (found == wins.end()) throw Refusal(404, "GAME_NOT_FOUND");
    return found->second;
  }

  Json Top(const Player& player) const {
    std::vector<Json> best;
    for (const auto& [id, win] : wins)
      if (win.userId == player.userId && win.record["winAmount"].Double() > 0) best.push_back(win.record);
    std::ranges::sort(best, std::greater(), [](const Json& win) { return win["winAmount"].Double(); });
    best.resize(std::min<size_t>(best.size(), 20));
    for (Json& win : best) win.Remove("output");
    return Json::Object({{"topWins", best}});
  }
};

const bool replays = House::Open([](House& house) {
  auto replays = std::make_shared<Replays>(house);
  house.Played([replays](Bet& bet) { replays->Keep(bet); });
  house.Answer("GET /api/v2/replay/top", [replays](Visit& visit) { return replays->Top(*visit.player); });
  house.Answer("GET /api/v2/replay/game",
               [replays](Visit& visit) { return replays->Find(visit.Query("gameId")).record; });
  house.Answer("GET /api/v2/replay/url",
               [replays](Visit& visit) { return Json::Object({{"url", replays->Link(visit.Query("gameId"))}}); });
});

}  // namespace
}  // namespace standin
