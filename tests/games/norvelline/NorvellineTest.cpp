#include "engine/draw/Picture.h"
#include "engine/ui/Image.h"
#include "support/SlotTable.h"
#include "support/Told.h"

INSTANTIATE_TEST_SUITE_P(Norvelline, EverySlot, testing::Values("Norvelline"));
INSTANTIATE_TEST_SUITE_P(Norvelline, FeatureLeaving,
                         testing::Values(Feature{"Norvelline", "jackpot", 36}, Feature{"Norvelline", "saws", 90},
                                         Feature{"Norvelline", "crosses", 45}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Norvelline, FeatureAnswers,
                         testing::Values(Answers{"Norvelline",
                                                 {{"lose", "Stop Reset "},
                                                  {"credit", "Anticipate Stop ShowWinLines ShowResult Reset "},
                                                  {"jackpot", "Anticipate Stop Reset "},
                                                  {"crosses", "Anticipate Stop PlayBonusGame Reset "},
                                                  {"rope", "Anticipate Stop PlayBonusGame Reset "},
                                                  {"saws", "Anticipate Stop PlayBonusGame Reset "},
                                                  {"more-spins", "Anticipate Stop PlayBonusGame Reset "}}}));
INSTANTIATE_TEST_SUITE_P(
    Norvelline, ToldByAnswers,
    testing::Values(Told{
        "Norvelline",
        "WheelsInAFreeSpin",
        R"([{"game_mode": "BG", "window": [8,1,2,8,3, 4,5,6,7,8, 1,2,3,4,5], "wheel": ["FG1|2"], "fg_type": "FG1", "fs_left": 1, "special": {"symb": 8, "deg": 3, "fs_triggered": 1}, "frames": [["prize0","","","","","","","","","","","","","",""]]},
  {"game_mode": "FG1", "window": [8,1,2,8,3, 4,5,6,7,8, 1,2,3,4,5], "wheel": ["Jackpot|Major"], "sum_credits": 100, "fs_left": 0, "cumul_win": 105, "frames": [["prize0","","","","","","","","","","","","","",""]],
   "windowmisc": ["5","","","","","","","","","","","","","",""]}])",
        {.unsaid = {"2 free spins"}, .counts = {100, 105}}}),
    NameOfTold);

// Whatever an answer says of wheels and frames, its round ends, and what it has won is there.
TEST(Norvelline, EndsWithWheelsThatNobodyKnows) {
  SlotTable table("Norvelline");
  for (const char* said : {R"("wheel":[])", R"("wheel":["Credit|0.33"],"sum_credits":0.33)", R"("wheel":["Something"])",
                           R"("wheel":["Advance|","Advance|","Advance|","Advance|","Advance|"])",
                           R"("special":{"symb":8,"deg":3},"frames":[["prize9"]])"}) {
    table.casino->games->ForceAnswer(
        "norvelline",
        *Json::Parse(
            std::string(
                R"({"betAmount":1,"playPrize":0.33,"output":{"game_mode":"BG","window":[8,8,8,8,8,1,2,3,4,5,1,2,3,4,5],"cumul_win":0.33,)") +
            said + "}}"));
    ASSERT_TRUE(table.Round()) << said << table.road;
    EXPECT_FALSE(table.view->IsFreeSpins()) << said;
    EXPECT_EQ(table.game->DataStorage().Win(), Decimal(0.33)) << said;
  }
}

// Each saw of a row opens the planks from where it stood to the right. The frames stand there as well for who comes
// back.
TEST(Norvelline, SawsLeaveFramesThatStay) {
  SlotTable table("Norvelline");
  table.casino->games->ForceAnswer(
      "norvelline",
      *Json::Parse(
          R"({"betAmount":1,"playPrize":0,"output":{"game_mode":"BG","fg_type":"FG2","fs_left":1,"window":[8,1,8,8,8,1,2,3,4,5,1,2,3,4,8],"cumul_win":0,"frames":[["prize0","prize0","prize1","prize2","prize3","","","","","","","","","","prize0"]],"wheel":["Advance|","FG2|7"],"special":{"symb":8,"deg":5,"fs_triggered":1}}})"));
  table.game->Play(1);
  for (int i = 0; i < 4000 && !table.view->IsFreeSpins(); ++i) table.world.Step(0.05f);
  auto grades = [&] {
    std::string all;
    for (Object* one : table.game->Host()->Child("Reels/Treasure")->Children())
      all += one->Child("Picture")->Get<Image>()->GetPicture()->Name().back();
    std::ranges::sort(all);
    return all;
  };
  EXPECT_EQ(grades(), "000123");
  table.Leave();
  Json left = table.casino->games->Recover("norvelline", table.casino->player);
  table.casino->games->Finish("norvelline", table.casino->player);
  table.Open();
  EXPECT_EQ(grades(), "");
  table.game->Recover(left);
  EXPECT_EQ(grades(), "000123");
}
