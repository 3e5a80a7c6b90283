#include "engine/device/Display.h"
#include "games/morrintal/Morrintal.h"
#include "games/morrintal/MorrintalClickableCard.h"

#include "support/FakePlayer.h"
#include "support/FakeRemoteConfig.h"
#include "support/InstantTable.h"

INSTANTIATE_TEST_SUITE_P(Morrintal, EveryInstant, testing::Values("Morrintal"));

// The casino counts cards from 1, also where it takes some off the table.
TEST(Morrintal, ClosesTheCardsThatTheCasinoNames) {
  InstantTable table("Morrintal");
  FakePlayer player;
  FakeRemoteConfig* remote = FakeRemoteConfig::Build();
  table.world.Step(0.05f);
  player.ModelUpdated.Raise();
  remote->Send({{"cards_enabled",
                 R"({"disabled_by_bet": [{"bet": )" + table.panel->Bet().Text() + R"(, "disabled_ids": [2, 4]}]})"}});
  table.Open();
  auto shown = [&] {
    std::vector<int> inputs;
    for (auto* card : table.game->GetAllBelow<games::morrintal::MorrintalSymbolContainer>())
      inputs.push_back(card->Input());
    std::ranges::sort(inputs);
    return inputs;
  };
  EXPECT_EQ(shown(), (std::vector{1, 3, 5, 6}));

  // One that is played stays until the player puts it back.
  remote->Send({});
  table.Open();
  table.Begin();
  auto cards = table.game->GetAllBelow<games::morrintal::MorrintalSymbolContainer>();
  auto* played = *std::ranges::find_if(cards, [](auto* card) { return card->IsActive(); });
  remote->Send({{"cards_enabled", R"({"disabled_by_bet": [{"bet": )" + table.panel->Bet().Text() +
                                      R"(, "disabled_ids": [)" + std::to_string(played->Input()) + "]}]}"}});
  engine::Display::Shared().Changed.Raise();  // the table is arranged anew
  for (int i = 0; i < 2'000 && table.game->IsPlaying(); ++i) table.world.Step(0.05f);
  ASSERT_FALSE(table.game->IsPlaying());
  table.world.Run(2, 0.05f);
  EXPECT_EQ(shown().size(), 6u);
  table.Tap(played->Host());
  table.world.Run(2, 0.05f);
  EXPECT_EQ(shown().size(), 5u);
}

// A press moves something to its other place, the next one back.
TEST(Morrintal, ACardMovesBetweenTwoPlaces) {
  World world;
  auto* card = Template::FromJson(*Json::Parse(R"({"name": "Card", "components": [
    {"is": "MorrintalClickableCard", "moveTransform": ".", "newPos": [40, 10]}]})"))
                   .Build<games::morrintal::MorrintalClickableCard>(nullptr);
  for (Vec2 place : {Vec2{40, 10}, Vec2{}, Vec2{40, 10}}) {
    PointerEvent press;
    card->OnPointerDown(press);
    world.Run(1, 0.05f);
    EXPECT_EQ(card->Host()->Rect().position, place);
  }
}
