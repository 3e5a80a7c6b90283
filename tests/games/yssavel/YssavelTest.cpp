#include "engine/device/Display.h"
#include "games/yssavel/Yssavel.h"
#include "support/Witness.h"

INSTANTIATE_TEST_SUITE_P(Yssavel, EverySlot, testing::Values("Yssavel"));
INSTANTIATE_TEST_SUITE_P(Yssavel, FeatureLeaving,
                         testing::Values(Feature{"Yssavel", "respins", 30}, Feature{"Yssavel", "jar", 16}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Yssavel, FeatureAnswers,
                         testing::Values(Answers{"Yssavel",
                                                 {{"lose", "Stop Reset "},
                                                  {"jar", "Stop ShowWinLines ShowResult Reset "},
                                                  {"respins", "Stop PlayBonusGame Reset "}}}));

// Respins may come without their steps, without boards, or with a perk that says nothing: the player has his win, and
// plays on.
TEST(Yssavel, GoesOnWithWhatIsLeftOut) {
  SlotTable table("Yssavel");
  for (
      const char* rest :
      {R"("special_respins":{"respins_triggered":3,"pos":[0,2,4]})",
       R"("special_respins":{"respins_triggered":0},"respins":[{}])",
       R"("perk_config":"2|x","special_respins":{"respins_triggered":3,"pos":[0,77]},"respins":[{},{"windowmisc":[["Grand","?"]],"new_prizes_pos":[[0,1,50]],"upgrade_symbol_id":[[0,70]],"windowmisc_upgrade_positions":[["prize|20"]]}],"filled_reel_array":[8])",
       R"("multiplier_collection":9,"multiplier":4,"windowmisc":["multiplier|double"])"}) {
    table.casino->games->ForceAnswer(
        "yssavel",
        *Json::Parse(
            std::string(
                R"({"betAmount":1,"output":{"window":[0,1,10,3,10,5,6,7,8,9,1,2,3,4,5],"line_wins":[],"cumul_win":7,)") +
            rest + "}}"));
    ASSERT_TRUE(table.Round()) << rest;
    EXPECT_EQ(table.game->DataStorage().Win(), 7) << rest;
  }
}

// Upright four boards take the place of what stands above the reels. It comes back, also when the phone is turned
// meanwhile.
TEST(Yssavel, PutsBackWhatMadeRoomForItsBoards) {
  SlotTable table("Yssavel");
  const Object& perks = *table.game->Host()->Child("Features/Perks");
  const RectTransform lying = perks.Rect();
  Display::Shared().SetSize({590, 1280});
  const RectTransform portrait = perks.Rect();
  for (bool turns : {false, true}) {
    table.casino->games->Force("yssavel", "boards");
    table.game->Play(1);
    for (int i = 0; i < 2000 && perks.Rect() == portrait; ++i) table.world.Step(0.05f);
    EXPECT_NE(perks.Rect(), portrait);
    if (turns) Display::Shared().SetSize({1280, 720});
    ASSERT_TRUE(table.Rest());
    EXPECT_EQ(perks.Rect(), turns ? lying : portrait);
  }
  Display::Shared().SetSize({590, 1280});
  EXPECT_EQ(perks.Rect(), portrait);
}

// Neither the GRAND of a full board nor a jackpot in a cell has a key of its own: they are worth what the prizes leave.
TEST(Yssavel, TellsWhatPrizesLeave) {
  struct Case {
    const char *last, *full;
    Decimal paid, before;
  };
  for (const Case& one :
       std::initializer_list<Case>{{R"("prize|5000")", "[0]", 550, 50}, {R"("prize|200", "Mini")", "[]", 22, 22}}) {
    SlotTable table("Yssavel");
    const std::string board = std::string(R"("windowmisc": [[)") + one.last + "]]";
    const auto& seen = Witness::Of(
        table,
        Changed(
            "yssavel/respins", one.paid,
            R"({"perk_config": "0|0|0", "special_respins": {"respins_triggered": 1, "pos": [0]}, "filled_reel_array": )" +
                std::string(one.full) + R"(, "respins": [{"respins_left": [3], )" + board +
                R"(}, {"respins_left": [0], "new_prizes_pos": [[]], )" + board + "}]}"));
    EXPECT_TRUE(seen.Won(one.before)) << testing::PrintToString(seen.wins);
    EXPECT_EQ(seen.wins.back(), one.paid);
    EXPECT_TRUE(seen.texts.contains("3"));  // respins, also in the popup
  }
}

// What lights up after a respin: the rows of one board, or an empty one.
TEST(Yssavel, LightsTheRowsThatThePerkNames) {
  using games::yssavel::YssavelRespins;
  auto rows = [](const char* keys) {
    std::set<std::pair<int, int>> lit;
    for (const auto& one : ReadValue<YssavelRespins>(*Json::Parse(keys)).RaisedRows().lit)
      lit.emplace(one.board, one.cell / 5);
    return lit;
  };
  const std::string two = R"("windowmisc_upgrade_lines": [["prize|60"], ["prize|60"]])";
  EXPECT_EQ(rows(("{" + two + R"(, "super_lines_upgrade": [true, false]})").c_str()),
            (std::set<std::pair<int, int>>{{0, 0}, {0, 1}, {0, 2}}));
  EXPECT_EQ(rows(("{" + two + R"(, "super_lines_upgrade": [true, false], "upgrade_lines_values": [[], ["prize|20"]]})")
                     .c_str()),
            (std::set<std::pair<int, int>>{{0, 0}, {0, 1}, {0, 2}, {1, 0}}));
  EXPECT_EQ(rows(("{" + two + R"(, "lines_upgrade": [[2]]})").c_str()), (std::set<std::pair<int, int>>{{0, 2}}));
}

// A recorded game knows the price of its bonus, fifty bets, and may not know the bet.
TEST(Yssavel, ReplaysABoughtBonusAtItsBet) {
  SlotTable table("Yssavel");
  Json output = (*Json::Parse(Changed(
      "yssavel/respins", 2,
      R"({"perk_config": "0|0|0", "special_respins": {"respins_triggered": 1, "pos": [0]}, "respins": [{"respins_left": [1], "windowmisc": [["prize|40"]]}, {"respins_left": [0], "new_prizes_pos": [[]], "windowmisc": [["prize|40"]]}]})")))
      ["output"];
  ReplayData data;
  data.Input = "2";
  data.BetAmount = 100;
  data.Output = Json(Json(output.Set("base_bet", Json()).Write() + "\n").Write());
  auto* seen = Object::New("Witness", nullptr)->Add<Witness>();
  seen->table = &table;
  table.game->ReplayGame(data);
  ASSERT_TRUE(table.Rest());
  seen->SetEnabled(false);
  EXPECT_TRUE(seen->texts.contains("0.80")) << testing::PrintToString(seen->texts);
  EXPECT_FALSE(seen->texts.contains("40"));
}
