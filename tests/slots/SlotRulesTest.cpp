#include <gtest/gtest.h>

#include "core/games/Game.h"
#include "engine/base/Home.h"
#include "engine/base/Text.h"
#include "engine/data/Assets.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/ui/Text.h"
#include "play/rules/RulesPages.h"

using namespace slots;

// What only the casino knows stands there without a number.
TEST(SlotRules, PromiseNoSumThatTheGameDoesNotKnow) {
  World world;
  auto words = [](const char* game, const std::string& path) {
    std::string all;
    Object* rules = Template("games/" + Lower(game) + "/" + game).Build<RulesPages>(nullptr)->Host();
    for (const Text* text : rules->Child("Window/View/Pages/" + path)->GetAllBelow<Text>())
      all += text->GetText() + " ";
    return all;
  };
  // Where it calls amounts by these names itself.
  EXPECT_EQ(words("Wembric", "Respins/Column/Jackpots"),
            "MINI × 10 bets MINOR × 25 bets MAJOR × 50 bets ROYAL × 100 bets ");
  for (const char* game : {"Yssavel", "Jorvath"})  // the names are in their pictures
    EXPECT_EQ(words(game, "Respins/Column/Jackpots"), "") << game;
  for (const char* game : {"Cindrel", "Ivrelline"})
    EXPECT_EQ(words(game, "Respins/Column/Jackpots"), "MINI MINOR MAJOR ROYAL ") << game;
  EXPECT_EQ(words("Brellow", "Free/Column/Spins"), "× 3 10 FREE SPINS ");
  EXPECT_EQ(words("Hollivar", "Free/Column/Spins"), "× 3+ FREE SPINS ");
}

// A slot of data alone: its symbols and the casino's pay tables are all that the rules need.
TEST(SlotRules, ComeFromTheGamesFileAndTheBets) {
  AddAssetFolder(ProjectHome() / "tests/assets");
  {
    World world;
    auto* rules = Template("games/meadow/Meadow").Build<RulesPages>(nullptr);
    auto bet = [](Decimal amount, const char* coeffs) {
      Bet one = Default<Bet>();
      one.amount = amount;
      one.coeffs = *Json::Parse(coeffs);
      return one;
    };
    std::vector bets{bet(2, R"({"2": [0, 0, 10, 40, 200.5], "8": [0, 0, 0, 4, 20], "9": [0, 0, 0, 0, 0]})"),
                     bet(1, R"({"2": [0, 0, 5, 20, 100.25], "8": [0, 0, 0, 2, 10], "9": [0, 0, 0, 0, 0]})")};
    rules->Init(GameOf("meadow").number, bets, 1);
    rules->Init(GameOf("meadow").number, bets, 1);  // he left and came back
    world.Step(0.05f);

    Object* pages = rules->Host()->Child("Window/View/Pages");
    auto table = [&] {
      std::string all;
      for (Object* card : pages->Child("Pays/Cards/Grid")->Children()) {
        all += card->Name() + ":";
        for (Object* win : card->Child("Wins")->Children())
          all += " " + win->Child("Count")->Get<Text>()->GetText() + "=" +
                 Split(win->Child("Amount")->Get<Text>()->GetText(), "\u00A0").front();
        all += "; ";
      }
      return all;
    };
    EXPECT_EQ(table(), "2: ×5=100.25 ×4=20 ×3=5; 8: ×5=10 ×4=2; ");
    rules->ChangeBet(2);
    EXPECT_EQ(table(), "2: ×5=200.50 ×4=40 ×3=10; 8: ×5=20 ×4=4; ");

    std::string spins;
    for (Object* card : pages->Child("Free/Column/Spins")->Children())
      spins += card->Child("Spins")->Get<Text>()->GetText() + " ";
    EXPECT_EQ(spins, "5 8 10 ");
    EXPECT_TRUE(pages->Child("Free/Column/Board")->IsActive());
    // It has no free spins to promise.
    auto* respins = Template("games/ivrelline/Ivrelline").Build<RulesPages>(nullptr);
    EXPECT_FALSE(respins->Host()->Child("Window/View/Pages/Free/Column/Board")->IsActive());
    EXPECT_TRUE(pages->Child("Free/Column/Wild")->IsActive());
    EXPECT_EQ(pages->Child("Lines/Boards/Grid")->ChildCount(), 50);
  }
  RemoveAssetFolder(ProjectHome() / "tests/assets");
}
