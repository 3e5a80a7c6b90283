#pragma once
#include "slots/instant/InstantGame.h"
#include "standin/Answers.h"
#include "support/SlotTable.h"

// A game without reels. Before each play the player chooses what one of the game's answer files says.
struct InstantTable : GameTable<InstantGame> {
  std::optional<play::BetGame::Finished> end;  // of the last play
  std::vector<Json> choices;                   // its answer files
  const bool waitsForFinger;                   // unless it is fast

  explicit InstantTable(const std::string& name)
      : GameTable(name), waitsForFinger(name == "Orvenna" || name == "Bovarel") {
    game->GameAnimationFinished.Subscribe(&world, [this](const play::BetGame::Finished& finished) { end = finished; });
    for (const auto& file : std::filesystem::directory_iterator(AssetRoot() / "games" / casino->game / "answers"))
      choices.push_back(standin::ReadJsonFile(file.path()));
    game->UseFastAnimation(true);
  }

  // Until the player may choose again; false when that never comes.
  bool Round(float frame = 0.05f) {
    Begin();
    return Rest(frame);
  }
  void Begin() {
    game->Choose(choices[static_cast<size_t>(turn++) % choices.size()]);
    for (int i = 0; i < 40 && !canPlay; ++i) world.Step(0.05f);
    end.reset();
    game->Play(1);
  }
  bool Rest(float frame = 0.05f) {
    for (int i = 0; i < 4'000 && game->IsPlaying(); ++i) world.Step(frame);
    world.Step(frame);
    if (end) Open();  // as its reset button does
    return !game->IsPlaying();
  }

 private:
  int turn = 0;
};

// What every game without reels must stand (games/EveryInstantTest.cpp). A game joins from a file of its own:
//
//   INSTANTIATE_TEST_SUITE_P(Zarvel, EveryInstant, testing::Values("Zarvel"));
struct EveryInstant : testing::TestWithParam<const char*> {};
