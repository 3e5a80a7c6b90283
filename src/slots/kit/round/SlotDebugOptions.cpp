#include "slots/kit/round/SlotDebugOptions.h"

#include "core/games/Game.h"
#include "engine/data/Assets.h"
#include "engine/scene/World.h"
#include "slots/game/SlotGame.h"

namespace slots {

std::optional<Json> PreparedAnswer(const std::string& game, const std::string& file) {
  const std::string folder = "games/" + game + "/", own = folder + "answers/" + file + ".json";
  const Json data = FindAssetFile(own) ? Json() : ReadDataFile(folder + "game.json").value_or(Json());
  return data.Has("reskinOf") ? PreparedAnswer(data["reskinOf"].Text(), file) : ReadDataFile(own);
}

SlotGame* SlotDebugOptions::FindGame() const {
  for (SlotGame* game : World::Current().FindAll<SlotGame>())
    if (game->Name() == GetGameName()) return game;
  return nullptr;
}

// The answer is played like a recording, without a request. It comes as quickly as one from a casino.
void SlotDebugOptions::PlayGame(const std::string& response) const {
  auto answer = Json::Parse(response);
  SlotGame* game = FindGame();
  if (!game || !answer) return;
  std::string spins;
  for (const Json& one : answer->IsArray() ? answer->Items() : Json::Array{*answer})
    spins += one["output"].Write() + "\n";
  ReplayData replay;
  replay.Output = spins;
  replay.BetAmount = Reading<Decimal>::Read((answer->IsArray() ? (*answer)[0] : *answer)["betAmount"], 1);
  replay.AnswersAfter = 0.2f;
  game->ReplayGame(replay);
}

void SlotDebugOptions::PlayAnswer(const std::string& file) const {
  if (auto answer = PreparedAnswer(GameOf(GetGameName()).id, file)) PlayGame(answer->Write());
}

}  // namespace slots
