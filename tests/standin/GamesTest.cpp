/*
 * Plays the casino's games directly through Games, with no server between, and checks the answers
 * against the data files they are dealt from. A round is a Start, which takes the stake and deals,
 * then a Finish, which pays the win into the same Player. Recover brings a round back for as long
 * as its series goes on. The tests keep their own sums beside the player's balance, so a cent lost
 * at either step shows at once.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <set>

#include "engine/base/Text.h"
#include "engine/data/Assets.h"
#include "standin/Games.h"

using engine::Json;
using standin::Cents;
using standin::Games;
using standin::Player;

// Plays Brellow for a long evening and keeps the books beside the casino.
TEST(Games, EveryCentOfThousandsOfRoundsIsAccountedFor) {
  const Json game = *engine::ReadDataFile("games/brellow/game.json"),
             tables = *engine::ReadDataFile("slots/lines.json");
  Games games(engine::AssetRoot() / "games", 42);
  Player player{.balance = 100'000'00};
  Cents money = player.balance, series = 0;
  int left = 0, seriesSeen = 0, retriggers = 0;
  for (int round = 0; round < 6'000; ++round) {
    const Json& bet = game["bets"][size_t(round) % 3];
    bool free = left > 0;
    // Free spins cost nothing and add to the same series; a paid round begins a new one.
    if (!free) {
      money -= standin::ReadCents(bet);
      series = 0;
    }
    Json answer = games.Start("brellow", player, Json::Object({{"bet", bet}}));
    const Json& output = answer["output"];
    ASSERT_EQ(player.balance, money);

    double stake = answer["betAmount"].Double();
    Cents sum = 0;
    for (const Json& win : output["line_wins"].Items()) {
      // Line numbers start at 1. The text has a letter for each reel, and the window lies row by
      // row, five cells to a row: M on reel 2 is cell 1 * 5 + 2 = 7.
      std::string rows = tables["std50"][size_t(win["line"].Int() - 1)].Text();
      size_t cells = size_t(win["pc"].Int());
      for (size_t reel = 0; reel < 5; ++reel) {
        size_t row = std::string("TMB").find(rows[reel]);
        // With pc 3, reels 0 to 2 must show the symbol and reel 3 must not, or the win was counted
        // too short. Reel 4 doesn't matter.
        if (reel <= cells) ASSERT_EQ(output["window"][row * 5 + reel] == win["symb"], reel < cells);
      }
      EXPECT_DOUBLE_EQ(win["win"].Double(), game["pays"][win["symb"].Text()][cells - 1].Double() * stake);
      sum += standin::ReadCents(win["win"]);
    }
    series += sum;
    money += sum;
    EXPECT_EQ(standin::ReadCents(output["cumul_win"]), series);

    auto scatters = std::ranges::count(output["window"].Items(), Json(1));
    int award = scatters < 3 ? 0 : int(game["scatter"]["spins"][std::to_string(scatters)].Int());
    EXPECT_EQ(output["special"]["fs_win"].Int(), award);
    // A free spin uses up one before its award is added: with 3 left, an award of 10 makes 12. A
    // paid round has none to use up.
    left = std::max(0, left - 1) + award;
    ASSERT_EQ(output["fs_left"].Int(), left);
    seriesSeen += award > 0 && !free;
    retriggers += award > 0 && free;
    games.Finish("brellow", player);
    ASSERT_EQ(player.balance, money);
    if (left == 0) continue;
    // Whoever leaves between two free spins finds the series again, and is paid once.
    EXPECT_TRUE(games.LobbyRecord("brellow", player)["started"].Bool());
    EXPECT_EQ(games.Recover("brellow", player)["output"], output);
    // Finishing the recovered round must not pay again; the balance check after the next Start
    // would show it.
    games.Finish("brellow", player);
  }
  // Without these counts the checks above could pass on an evening that had no free spins.
  EXPECT_GT(seriesSeen, 20);
  EXPECT_GT(retriggers, 0);
}

// Free spins that a wheel draws are any number on it, without a line of code for the game.
TEST(Games, AWheelOfDataDrawsItsNumbers) {
  const auto folder = std::filesystem::path(testing::TempDir()) / "wheels" / "brellow";
  std::filesystem::create_directories(folder);
  std::filesystem::copy(engine::AssetRoot() / "games/brellow/strips.json", folder,
                        std::filesystem::copy_options::overwrite_existing);
  Json game = *engine::ReadDataFile("games/brellow/game.json");
  game.Set("wheel", *Json::Parse(R"({"base": [4, 9, 17]})")).Remove("prepared");
  std::ofstream(folder / "game.json") << game.Write();
  // Games takes the folder above the games, and finds each by the name of its own folder.
  Games games(folder.parent_path(), 7);
  std::set<long long> drawn;
  for (int series = 0; series < 40; ++series)
    drawn.insert(games.Record("brellow", R"("fs_win")", 10'000).at(0)["output"]["special"]["fs_win"].Int());
  // Equal sets mean that no other number was drawn and that none of the three was missed.
  EXPECT_EQ(drawn, (std::set<long long>{4, 9, 17}));
}

// A play that can't be dealt costs nothing, and leaves the round before as it was.
TEST(Games, ARefusedInputCostsNothing) {
  Games games(engine::AssetRoot() / "games", 1);
  Player player{.balance = 100'00};
  for (const char* game : {"zarvel", "skivvet", "morrintal", "zandorin"}) {
    EXPECT_THROW(games.Start(game, player, *Json::Parse(R"({"bet": 1, "input": "nonsense"})")), standin::Refusal)
        << game;
    EXPECT_EQ(player.balance, 100'00) << game;
    // Nothing to recover means that the refused play left no round behind.
    EXPECT_THROW(games.Recover(game, player), standin::Refusal) << game;
  }
}

// A game with an answer that its casino spells otherwise isn't there.
TEST(Games, EveryAnswerIsSpelledAsItsGameSpellsIt) {
  Games games(engine::AssetRoot() / "games", 9);
  for (const auto& entry : std::filesystem::directory_iterator(engine::AssetRoot() / "games"))
    if (exists(entry.path() / "answers")) EXPECT_TRUE(games.Has(entry.path().filename())) << entry.path();
}
