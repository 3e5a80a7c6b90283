#include "engine/base/Codes.h"
#include "engine/base/DateTime.h"
#include "standin/House.h"

namespace standin {
namespace {

// Keeps what was won as the reels showed it, so that it can be shown again: the last rounds of a player, and of older
// ones the best. They stand in his kept "replays", the newest first; "left" are free spins still to come.
struct Replays {
  static constexpr size_t most = 30;
  House& house;
  Player neighbour{.userId = 2999, .name = "neighbour", .balance = 100'000};

  // Free spins belong to the bet that won them.
  void Keep(const Bet& bet) const {
    auto& all = bet.player.kept.At("replays");
    if (!all.IsArray()) all = Json::List();
    auto& rounds = all.Items();
    Cents prize = ReadCents(bet.answer["playPrize"]), stake = ReadCents(bet.answer["betAmount"]);
    auto round = std::ranges::find(rounds, bet.game, [](const Json& one) { return one["gameType"].Text(); });
    if (round != rounds.end() && (*round)["left"].Int() > 0) {
      round->Set("winAmount", MoneyNumber(ReadCents((*round)["winAmount"]) + prize));
      round->At("output").At("fs").Add(bet.answer["output"]);
    } else {
      const auto now = engine::DateTime::FromUnixMs(house.Now());
      round = rounds.insert(rounds.begin(), Json::Object({{"gameId", "replay-" + std::to_string(house.NextId())},
                                                          {"gameTs", now.Text("yyyy-MM-ddTHH:mm:ss.ffffff") + "Z"},
                                                          {"gameType", bet.game},
                                                          {"input", bet.answer["input"]},
                                                          {"output", bet.answer["output"]},
                                                          {"winAmount", MoneyNumber(prize)},
                                                          {"betAmount", MoneyNumber(stake)}}));
    }
    const long long left = bet.answer["textGame"].Bool() ? 0 : bet.answer["output"]["fs_left"].Int();
    const double bets = (*round)["winAmount"].Double() / std::max(0.01, (*round)["betAmount"].Double());
    round->Set("left", left).Set("multiply", bets);
    const bool hasReels = (*round)["output"].Has("window");  // else there is little to show again
    if (bets >= 50 && left < 1 && hasReels) bet.player.kept.Set("greatWin", (*round)["gameId"]);
    if (rounds.size() > most)
      rounds.erase(std::ranges::min_element(rounds.begin() + most / 2, rounds.end(), {},
                                            [](const Json& one) { return one["winAmount"].Double(); }));
  }

  // His phone says nothing before the reels have.
  void Praise(Player& player) const {
    const std::string id = player.kept["greatWin"].Text();
    player.kept.Remove("greatWin");
    if (!id.empty()) house.Text("A great win! Tap to see it again: {0}", Link(player.userId, id));
  }

  static std::string Link(int userId, const std::string& id) {
    Json win = Json::Object({{"gameId", id}, {"userId", std::to_string(userId)}});
    return "marquell://open?page=GAME_REPLAY&param=" + engine::ToBase64(win.Write());
  }

  // "neighbour": somebody else's great win, for whoever has no friends here yet.
  std::pair<int, Json> Find(const std::string& id) {
    if (id == "neighbour" && !neighbour.kept.Has("replays")) {
      house.games.Force("brellow", "large-win");
      house.games.Start("brellow", neighbour, Json::Object({{"bet", 1}}));
      house.games.Finish("brellow", neighbour);
    }
    std::pair<int, Json> found;
    if (id == "neighbour") found = {neighbour.userId, neighbour.kept["replays"][0]};
    else
      house.accounts.ForEach([&](const Player& player) {
        for (const Json& one : player.kept["replays"].Items())
          if (one["gameId"].Text() == id) found = {player.userId, one};
      });
    if (found.second.IsNull()) throw Refusal(404, "GAME_NOT_FOUND");
    found.second.Remove("left");
    return found;
  }

  static Json Top(const Player& player) {
    std::vector<Json> best;
    for (Json one : player.kept["replays"].Items()) {
      one.Remove("output");
      one.Remove("left");
      if (one["winAmount"].Double() > 0) best.push_back(one);
    }
    std::ranges::sort(best, std::greater(), [](const Json& win) { return win["winAmount"].Double(); });
    best.resize(std::min<size_t>(best.size(), 20));
    return Json::Object({{"topWins", best}});
  }
};

const bool replays = House::Open([](House& house) {
  auto replays = std::make_shared<Replays>(house);
  house.Played([replays](Bet& bet) { replays->Keep(bet); });
  house.Finished([replays](Visit& visit, Json&) { replays->Praise(*visit.player); });
  house.Answer("GET /api/v2/replay/top", [](Visit& visit) { return Replays::Top(*visit.player); });
  house.Answer("GET /api/v2/replay/game",
               [replays](Visit& visit) { return replays->Find(visit.Query("gameId")).second; });
  house.Answer("GET /api/v2/replay/url", [replays](Visit& visit) {
    const std::string id = visit.Query("gameId");
    return Json::Object({{"url", Replays::Link(replays->Find(id).first, id)}});
  });
});

}  // namespace
}  // namespace standin
