#include "engine/ui/Touch.h"
#include "games/skivvet/Skivvet.h"
#include "shell/pages/IPageNavigator.h"
#include "support/GameJourney.h"
#include "support/InstantTable.h"

INSTANTIATE_TEST_SUITE_P(Skivvet, EveryInstant, testing::Values("Skivvet"));

// Right and wrong is what the casino took for his guess, and so are the faces on the stones. It says what they bring.
TEST(Skivvet, GoesByWhatTheCasinoKnows) {
  InstantTable table("Skivvet");
  table.Offer("null");
  auto wins = [&] { return table.Words("Board/Table"); };
  EXPECT_EQ(wins().find("1.00"), std::string::npos) << wins();
  table.Offer("[0, 0, 0, 1, 4, 20]");
  EXPECT_NE(wins().find("4"), std::string::npos) << wins();

  table.casino->games->ForceAnswer(
      "skivvet",
      Json::Parse(R"({"betAmount": 1, "input": [1, 0, 1, 0, 1], "output": [0, 0, 0, 0, 0], "playPrize": 0})").value());
  table.game->Choose(Json::Parse(R"({"input": [0, 0, 0, 0, 0]})").value());
  table.game->Play(1);
  std::string guessed;
  for (int i = 0; i < 4'000 && table.game->IsPlaying(); ++i) {
    table.world.Step(0.05f);
    guessed.clear();
    for (auto* one : table.game->GetAllBelow<games::skivvet::SkivvetBetSpot>()) guessed += std::to_string(one->Input());
    if (guessed == "10101") break;
  }
  EXPECT_EQ(guessed, "10101");
}

// His thumb stays where "Play" was, and taps on: neither is the result wiped away nor anything bet until it rests.
TEST_F(GameJourney, AThumbThatTapsOnBetsOnceInSkivvet) {
  auto count = [&] { return casino.Seen("POST /api/v2/skivvet/play").size(); };
  ASSERT_TRUE(ArrivesInLobby());
  shell::OpenPageAnyway(core::GameOf("skivvet").page);
  ASSERT_TRUE(Until([&] { return CanPlay(); }));
  const Vec2 thumb = Play()->WorldCenter();
  for (int i = 0; i < 50; ++i) {
    Touch::Current().Tap(thumb);
    world->Run(0.2f);
  }
  EXPECT_EQ(count(), 1u);
  ASSERT_TRUE(Until([&] { return Sees("Result/Again"); }));
  Tap("Result/Again", 1);
  ASSERT_TRUE(Until([&] { return CanPlay(); }));
  // The panel has left as the casino is late: the table says so.
  casino.Hold("POST /api/v2/skivvet/play");
  Tap(Play());
  EXPECT_TRUE(Until([&] { return Sees("HUD/Silence"); }));
  casino.Release();
  EXPECT_TRUE(Until([&] { return count() == 2 && !Sees("HUD/Silence"); }));
  // He reads how it ended, also if the casino is late again. Until it has booked this play, no other one begins.
  casino.Hold("POST /api/v2/skivvet/finish");
  ASSERT_TRUE(Until([&] { return Sees("Result/Again"); }));
  world->Run(2);
  EXPECT_FALSE(At("Result/Again")->Get<Button>()->IsInteractable());
  casino.Release();
  Tap("Result/Again", 1);
  EXPECT_TRUE(Until([&] { return CanPlay() && MoneyAgrees(); }));
}
