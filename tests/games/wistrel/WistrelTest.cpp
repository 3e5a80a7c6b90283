#include "games/wistrel/Wistrel.h"
#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Wistrel, EverySlot, testing::Values("Wistrel"));
INSTANTIATE_TEST_SUITE_P(Wistrel, FeatureLeaving,
                         testing::Values(Feature{"Wistrel", "iron", 14}, Feature{"Wistrel", "drum", 14}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Wistrel, FeatureAnswers,
                         testing::Values(Answers{"Wistrel",
                                                 {{"lose", "Stop Reset "},
                                                  {"iron", "Stop ShowWinLines ShowResult Reset "},
                                                  {"jackpot", "Stop Reset "},
                                                  {"drum", "Stop PlayBonusGame Reset "}}}));

// The price belongs to every spin until he chooses again or leaves; the bet that he sees stays his own.
TEST(WistrelFire, BurnsWiderForADearerSpinUntilThePlayerLeaves) {
  SlotTable table("Wistrel");
  std::vector<play::Bet> bets;
  for (Decimal amount : {Decimal(0.5), Decimal(1), Decimal(2), Decimal(3)}) {
    bets.push_back(Default<play::Bet>());
    bets.back().amount = amount;
    if (amount < 1) continue;  // this one has no wider fire: places in the two lists differ
    bets.back().bonusBet = Default<play::BonusBet>();
    bets.back().bonusBet->prices = {{2, Decimal(1.5) * amount}, {3, 2 * amount}};
    bets.back().bonusBet->enabled = {{2, true}, {3, amount < 3}};
  }
  play::BetView& panel = *table.panel;
  panel.Init(1, bets, true);
  panel.LetPlay(true);
  auto tap = [&](const char* path) { table.Tap(table.game->Host()->Child(path), 1.5f); };
  auto price = [&] { return panel.Choice().GetBets()[size_t(panel.Choice().CurrentBetIndex())].amount; };
  auto level = [&] { return SlotDataStorage::ToIntOrDefault(table.game->DataStorage().Input()); };
  table.world.Run(0.2f, 0.05f);
  tap("Offer/Offer");
  EXPECT_EQ(table.game->Host()->Child("Offer/Screen/Window/Three/Plate/Price")->Get<Text>()->GetText(), "+0.50");
  tap("Offer/Screen/Window/Five");
  EXPECT_EQ(level(), 3);
  EXPECT_EQ(panel.Bet(), 1);
  EXPECT_EQ(price(), 2);

  auto before = table.casino->player.balance;
  table.game->Play(price());
  ASSERT_TRUE(table.Rest());
  EXPECT_EQ(before - table.casino->player.balance, 200 - table.game->DataStorage().Win() * 100);
  EXPECT_EQ(table.view->PlayedBet(), 1);

  panel.LetPlay(true);
  table.world.Run(0.2f, 0.05f);
  tap("Offer/Offer");  // a look at other prices changes nothing
  tap("Offer/Screen/Window/Bet/Plus");
  tap("Offer/Screen/Window/Close");
  panel.Deactivate();
  EXPECT_EQ(level(), 1);
  EXPECT_EQ(price(), 1);

  // A replay may have shown a wider one than he pays for now.
  auto* fire = table.game->GetBelow<games::wistrel::Fire>();
  table.game->SetReplayGameState(true);
  fire->Burn(5, true);
  table.game->SetReplayGameState(false);
  EXPECT_EQ(fire->Host()->Child("Band")->Rect().size.x, 172);
}

// WIN has counted to its end by then: he reads the whole sum beside the iron that pays it.
TEST(Wistrel, CountsTheIronBeforeTheRoundEnds) {
  SlotTable table("Wistrel");
  double counted = 0, over = 0;
  table.game->WinChanged.Subscribe(&table.world, [&](Decimal, float, bool) { counted = Time().game; });
  table.game->StateMachine().StateChanged.Subscribe(&table.world,
                                                    [&](SlotStateMachineState, SlotStateMachineState now) {
                                                      if (now == SlotStateMachineState::Idle) over = Time().game;
                                                    });
  table.casino->games->Force(table.casino->game, "iron");
  ASSERT_TRUE(table.Round());
  EXPECT_GE(over - counted, 0.8);
}
