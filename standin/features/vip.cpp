#include "engine/base/Text.h"
#include "standin/House.h"

namespace standin {
namespace {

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
