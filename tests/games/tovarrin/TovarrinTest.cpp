#include "slots/kit/respins/RespinReels.h"
#include "support/Witness.h"

INSTANTIATE_TEST_SUITE_P(Tovarrin, EverySlot, testing::Values("Tovarrin"));
INSTANTIATE_TEST_SUITE_P(Tovarrin, FeatureLeaving,
                         testing::Values(Feature{"Tovarrin", "respins", 30}, Feature{"Tovarrin", "grand", 75}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Tovarrin, FeatureAnswers,
                         testing::Values(Answers{"Tovarrin",
                                                 {{"lose", "Stop Reset "},
                                                  {"moths", "Stop ShowWinLines ShowResult Reset "},
                                                  {"respins", "Stop PlayBonusGame Reset "},
                                                  {"empty-lamp", "Stop PlayBonusGame Reset "},
                                                  {"grand", "Stop ShowWinLines ShowResult PlayBonusGame Reset "}}}));

// MINI never belongs to the family, and opens in the end: it is worth what the other prizes leave.
TEST(Tovarrin, TellsWhatAJackpotOutsideTheGroupPays) {
  std::vector<int> window(20, 1), turning;
  Json labels = Json::List();
  for (int cell = 0; cell < 20; ++cell) {
    const bool isHeld = cell == 7 || cell == 12 || cell == 13;
    if (isHeld) window[cell] = 11;
    else turning.push_back(cell);
    labels.Add(Json::List({cell == 13 ? "0.5" : isHeld ? "1" : "", ""}));
  }
  Json respin = Json::Object({{"non_prize_symbols", turning},
                              {"new_prize_symbols", std::vector{15}},
                              {"respins_left", 0},
                              {"prize_symbols", std::vector{7, 12, 13, 15}},
                              {"active_symbols", std::vector{7, 12, 13}}});
  const Json start = window, before = labels;
  window[15] = 11;
  labels.Items()[15] = Json::List({"MINI", ""});
  Json respins = Json::List();
  respins.Add(respin.Set("window", window).Set("windowmisc", labels));
  Json keys = Json::Object({{"window", start}, {"windowmisc", before}, {"respins_left", 1}});
  keys.Set("special", *Json::Parse(R"([{"symb": 11, "deg": 3, "respin_win": 1, "pos": [7, 12, 13]}])"));
  keys.Set("respins", Json::Object({{"respin_total_win", "6.50"}, {"grand", 0}, {"respins", respins}}));
  for (auto [game, answer] : {std::pair("Tovarrin", "tovarrin/respins"), {"Morvessa", "morvessa/respins"}}) {
    SlotTable table(game);
    const auto& seen = Witness::Of(table, Changed(answer, Decimal(6.5), keys.Write()));
    EXPECT_EQ(seen.wins.back(), Decimal(6.5)) << game;
  }
}

// A lantern that none of the others touches stays grey. What it holds is to be read until it opens.
TEST(Tovarrin, ShowsWhatAGreyLanternHolds) {
  SlotTable table("Tovarrin");
  table.casino->games->Force("tovarrin", "respins");
  table.game->Play(1);
  const auto* board = table.game->GetBelow<RespinReels>();
  std::set<std::string> shown;
  for (int i = 0; i < 2000 && table.game->DataStorage().Win() < 14; ++i) {  // by then it has opened
    table.world.Step(0.05f);
    if (SymbolContainer* lantern = board->ReelAt(5)->GetSymbolOnReel(0); lantern && lantern->SymbolId() == 11)
      shown.insert(lantern->SymbolIconWithMeta()->SlotMeta);
  }
  EXPECT_EQ(shown, std::set<std::string>{"0.2"});
}
