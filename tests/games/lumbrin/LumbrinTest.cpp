#include "engine/ui/Touch.h"
#include "slots/kit/prizes/Meter.h"
#include "support/SlotTable.h"
#include "support/Told.h"

INSTANTIATE_TEST_SUITE_P(Lumbrin, EverySlot, testing::Values("Lumbrin"));
INSTANTIATE_TEST_SUITE_P(Lumbrin, FeatureLeaving,
                         testing::Values(Feature{"Lumbrin", "lamps", 8}, Feature{"Lumbrin", "clovers", 40},
                                         Feature{"Lumbrin", "pots", 30}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Lumbrin, FeatureAnswers,
                         testing::Values(Answers{
                             "Lumbrin",
                             {{"lose", "Stop Reset "},
                              {"line-win", "Stop ShowWinLines ShowResult Reset "},
                              {"lamps", "Stop ShowWinLines ShowResult Reset "},
                              {"clovers", "Anticipate ReturnToStopAnimation Stop PlayBonusGame Reset "},
                              {"horseshoes", "Anticipate ReturnToStopAnimation Stop PlayBonusGame Reset "},
                              {"pots", "Anticipate ReturnToStopAnimation Stop PlayBonusGame Reset "}}}));
INSTANTIATE_TEST_SUITE_P(
    Lumbrin, ToldByAnswers,
    testing::Values(
        Told{
            "Lumbrin",
            "CardsAndStayingClovers",
            R"([{"window": [12,1,2,3,12, 4,5,6,7,8, 12,1,2,3,4], "fs_left": 2, "special": [{"symb": 12, "fs_win": 2, "fs_type": "FS1", "fs_misc": [{"fs_type": "FS1"}, {"fs_type": "FS2"}, {"fs_type": "FS1"}]}]},
  {"fs_type": "FS1", "window": [1,2,3,4,5, 6,7,14,1,2, 3,4,5,6,7], "sticky_pos_st": [], "sticky_pos_en": [7], "fs_left": 1},
  {"fs_type": "FS1", "window": [1,2,3,4,5, 6,7,5,1,2, 3,4,5,6,7], "sticky_pos_st": [], "sticky_pos_en": [], "fs_left": 0}])",
            {.said = {"Turn the cards"}, .unsaid = {"three"}, .shows = {{7, 5}}}},
        Told{
            "Lumbrin",
            "AllThatCameOnTop",
            R"([{"window": [12,1,2,3,12, 4,5,6,7,8, 12,1,2,3,4], "fs_left": 1, "special": [{"symb": 12, "fs_win": 1, "fs_type": "FS2", "fs_misc": [{"fs_type": "FS2"}]}]},
  {"fs_type": "FS2", "window": [12,1,2,3,12, 4,5,6,7,8, 2,1,2,3,4], "fs_left": 1, "special": [{"symb": 12, "fs_win": 3}, {"symb": 12, "fs_win": 4}]},
  {"fs_type": "FS2", "window": [1,2,3,4,5, 6,7,8,1,2, 3,4,5,6,7], "fs_left": 0}])",
            {.said = {"7"}, .unsaid = {"3"}}}),
    NameOfTold);

// Taps turn as many cards as the casino has drawn, however quick they are; the number of free spins waits for all of
// them. A fast game leaves as much time to choose.
TEST(Lumbrin, TurnsCardsInTheCasinosOrder) {
  SlotTable table("Lumbrin");
  table.casino->games->Force("lumbrin", "horseshoes");
  Object* cards = table.game->Host()->Child("Cards");
  std::vector<Button*> all = cards->GetAllBelow<Button>(Inactive::Include);
  table.game->Play(1);
  for (int i = 0; i < 4000 && !all[0]->IsSwitchedOn(); ++i) table.world.Step(0.05f);
  Time().scale = 4;
  table.world.Run(1.5f, 0.05f);
  Time().scale = 1;
  EXPECT_TRUE(std::ranges::all_of(all, &Button::IsSwitchedOn)) << "one was turned for him";
  EXPECT_EQ(cards->Child("Spins/Number")->Get<Text>()->GetText(), "5");
  for (int round = 0; round < 2; ++round)
    for (Button* one : all) Touch::Current().Tap(one->Host());
  table.world.Run(3, 0.05f);
  Json drawn = (*ReadDataFile("games/lumbrin/answers/horseshoes.json"))[size_t(0)]["output"]["special"][size_t(0)];
  EXPECT_EQ(cards->Child("Spins/Number")->Get<Text>()->GetText(), std::to_string(drawn["fs_win"].Int()));
  for (size_t i = 0; i < all.size(); ++i) {
    std::string face = i < drawn["fs_misc"].Size() ? Lower(drawn["fs_misc"][i]["fs_type"].Text()) : "closed";
    EXPECT_EQ(all[i]->Host()->Child("Body/Thing")->Get<Image>()->GetPicture()->Name(), "games/lumbrin/" + face) << i;
  }
  EXPECT_TRUE(table.Rest());
}

// Lamps burn while they pay. Then their plates say again what each of them may bring.
TEST(Lumbrin, LampsGoDarkOnceTheyHavePaid) {
  SlotTable table("Lumbrin");
  auto lit = [&] { return std::ranges::count_if(table.game->Host()->GetAllBelow<MeterLamp>(), &MeterLamp::IsLit); };
  table.casino->games->Force("lumbrin", "lamps");
  table.game->Play(1);
  for (int i = 0; i < 1'000 && lit() < 5; ++i) table.world.Step(0.05f);
  EXPECT_EQ(lit(), 5);
  ASSERT_TRUE(table.Rest());
  EXPECT_EQ(lit(), 0);
}

// Below each lamp stands what it pays. The casino alone decides that: once it has paid something else, that stands there.
TEST(Lumbrin, ALampSaysWhatItPays) {
  SlotTable table("Lumbrin");
  auto* fifth = table.game->Host()->GetAllBelow<MeterLamp>()[4]->GetBelow<Text>();
  play::Bet bet = Default<play::Bet>();
  bet.amount = 1;
  table.panel->Init(1, {bet}, true);
  EXPECT_EQ(fifth->GetText(), "5.00");
  table.casino->change = [](Json& output) {
    for (Json& one : output.At("special").Items()) one.Set("win", "4.00");
    output.Set("cumul_win", "10.46");
  };
  table.casino->games->Force("lumbrin", "lamps");
  ASSERT_TRUE(table.Round());
  EXPECT_EQ(fifth->GetText(), "4.00");
  table.casino->change = nullptr;
  table.casino->games->Force("lumbrin", "lose");
  ASSERT_TRUE(table.Round());
  EXPECT_EQ(fifth->GetText(), "4.00");
  // A spin at another bet that was refused changes no price.
  table.casino->refuses = true;
  table.game->Play(5);
  table.world.Run(0.3f, 0.05f);
  table.Refuse();
  EXPECT_TRUE(table.Rest());
  ASSERT_TRUE(table.Round());
  EXPECT_EQ(fifth->GetText(), "4.00");
}
