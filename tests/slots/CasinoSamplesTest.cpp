#include <cstdlib>

#include "support/SlotTable.h"

namespace {

// Answers as casinos have sent them, with all that nobody reads, and what the player has seen in the end.
struct Sample {
  const char *game, *answer, *won;
  int spins = 0;  // free ones that begin
};

const Sample samples[] = {
    {"Yarnoth",
     R"({"input":null,"output":{"game_mode":"BG","base_reels":"BG_Reels","wild_reels":[2],
       "window":[2,4,1,3,5,5,8,8,3,5,6,1,0,6,4],"if_act_wf":"win",
       "wild_features":[{"wild_reel":2,"wf":"add_wild","add_wilds_count":4,"add_wilds_poses":[8,1,13,11],
         "window_add_wilds":[2,0,1,3,5,5,8,8,0,5,6,0,0,0,4]}],"w_feats":["add_wild"],
       "line_wins":[{"line":2,"symb":6,"deg":4,"win":"0.04"},{"line":6,"symb":5,"deg":5,"win":"0.15"},
         {"line":17,"symb":2,"deg":3,"win":"0.06"},{"line":19,"symb":2,"deg":4,"win":"0.15"},
         {"line":21,"symb":5,"deg":3,"win":"0.04"},{"line":24,"symb":6,"deg":3,"win":"0.02"},
         {"line":27,"symb":5,"deg":4,"win":"0.10"},{"line":36,"symb":5,"deg":3,"win":"0.04"},
         {"line":41,"symb":2,"deg":4,"win":"0.15"},{"line":45,"symb":6,"deg":4,"win":"0.04"}],
       "spin_line_win":"0.79","stops":[34,50,28,17,54],"cumul_win":"0.79","bc":"BC 9"},"playPrize":0})",
     "0.79"},
    {"Cazzorin",
     R"({"input":null,"output":{"window":[0,0,0,6,6,16,0,0,0],"stops":[8,12,24],
       "line_wins":[{"line":1,"symb":6,"deg":3,"multiplier":25,"win":"100.0","multiplier_position":5}]},
       "playPrize":100.0,"betAmount":1.0})",
     "100"},
    {"Quennel",
     R"({"input":null,"output":{"game_mode":"BG","inner":9,"window":[6,2,0,3,0,3,6,0,3,0,3,7,0,8,0],"stops":[75,61,7,77,9],
       "part_visible_act":[0,0,-1,0,0],"prizes":[{"type":"JP_Game","value":1},{"type":"None","value":0},
         {"type":"Jackpot","value":4},{"type":"None","value":0},{"type":"Credit","value":500}],
       "nudges":[{"ramble_reels":[2],"nudges_by_reels":[0,0,0,0,0]},{"ramble_reels":[2],"nudges_by_reels":[0,0,-1,0,0]}],
       "final_window":[6,2,10,3,0,3,6,0,3,0,3,7,0,8,0],"part_visible_act_after_nudge":[0,0,0,0,0],
       "line_wins":[{"line":4,"symb":6,"deg":3,"win":"0.04"},{"line":12,"symb":6,"deg":3,"win":"0.04"},
         {"line":14,"symb":6,"deg":3,"win":"0.04"}],"base_spin_line_win":"0.12","n_wild_reels":2,"cumul_win":"4.12",
       "activator_immediate_pay":[{"reel":2,"pos":2,"prize":{"type":"Jackpot","value":4},"win":"4.00","cumul_win":"4.12"}],
       "highest_credits_win":1000},"playPrize":4.12})",
     "4.12"},
    {"Jarvossin",
     R"({"input":null,"output":{"windowcr":"Base_18_18_17_18_17","window":[18,9,17,18,6,6,17,17,18,1,1,1,17,18,6],
       "line_wins":[],"cumul_win":"0.00","fs_left":10,"special":{"symb":1,"fs_win":10,"win":"0.00","deg":3,"pos":[10,11,9]}},
       "playPrize":0,"balance":103301.31,"prize":103301.31,"bonusBalance":1005,"dailyBetsSum":50})",
     "", 10},
    {"Rosvarin",
     R"({"input":null,"output":{"windowcr":"Base_6_3_6_3_3","window":[6,3,6,3,3,6,3,6,12,3,6,3,6,18,3],"line_wins":[],
       "cumul_win":"0.00","fs_left":0},"playPrize":0,"balance":103301.31})",
     ""},
};

// Names what is protected of any view.
struct Seen : LineSlotView {
  static std::vector<int> Cells(const LineSlotView& view, const LineWin& win) { return (view.*(&Seen::CellsOf))(win); }
};

}  // namespace

TEST(CasinoSamples, PlayAsTheyTell) {
  for (const Sample& sample : samples) {
    SCOPED_TRACE(sample.game);
    SlotTable table(sample.game);
    table.casino->games->ForceAnswer(table.casino->game, *Json::Parse(sample.answer));
    if (sample.spins) {
      table.game->Play(1);
      for (int i = 0; i < 4'000 && !table.view->IsFreeSpins(); ++i) table.world.Step(0.05f);
      EXPECT_EQ(table.game->DataStorage().FsAmount(), sample.spins);
      EXPECT_TRUE(table.view->IsFreeSpins());
      continue;
    }
    ASSERT_TRUE(table.Round()) << table.road;
    EXPECT_EQ(table.game->DataStorage().Win(), Decimal(std::atof(sample.won)));
    const LineOutput& output = *table.view->Output();
    for (const LineWin& win : output.LineWins)
      for (int cell : win.WayPos.empty() ? Seen::Cells(*table.view, win) : std::vector<int>())
        EXPECT_TRUE(output.LastWindow()[size_t(cell)] == win.WinningSymbol || output.LastWindow()[size_t(cell)] == 0 ||
                    output.Window[size_t(cell)] == 0)
            << "line " << win.Line << " lights cell " << cell;
  }
}

// WIN ends at all that was won since the spin that was paid for, whatever the casino's sums and prizes hold.
TEST(CasinoSamples, SumsOfFreeSpinsSayWhatTheyHold) {
  struct Told {
    double sum, own, prize;
  };
  using Rounds = std::vector<Told>;
  for (const auto& [rounds, won] :
       {std::pair(Rounds{{45, 0, 45}, {50, 5, 10}}, 55),  // a prize with more in it than the spin has won: it was paid
        {Rounds{{5, 0, 0}, {6, 0, 0}, {8, 0, 8}}, 8},     // paid as one
        {Rounds{{5, 0, 5}, {3, 0, 3}, {2, 0, 2}, {6, 0, 4}}, 14}}) {  // they begin anew, and once more
    SlotTable table("Brellow");
    for (size_t i = 0; i < rounds.size(); ++i) {
      Json answer = (*engine::ReadDataFile("games/brellow/answers/lose.json"))[0];
      answer.Set("playPrize", rounds[i].prize).At("output").Set("cumul_win", rounds[i].sum);
      if (rounds[i].own > 0) answer.At("output").Set("current_win", rounds[i].own);
      answer.At("output").Set("fs_left", rounds.size() - i - 1);
      table.casino->games->ForceAnswer("brellow", answer);
    }
    ASSERT_TRUE(table.Round());
    EXPECT_EQ(table.game->DataStorage().Win(), Decimal(won));
  }
}

// Wherever the casino's fourteenth line runs, what it has paid lights up; where that can't be told, our line does.
TEST(CasinoSamples, ALineLightsWhatHasWon) {
  for (auto [window, lit] : {std::pair("6,62,6,1,1,63,6,1,6,65,1,1,1,1,1,2,2,2,2,2", std::vector{0, 6, 2, 8}),
                             {"6,62,6,1,1,63,6,1,1,65,1,1,1,1,1,2,2,2,2,2", {15, 11, 12, 13}}}) {
    SlotTable table("Ulvarest");
    table.casino->games->ForceAnswer(
        "ulvarest", *Json::Parse(std::string(R"({"betAmount":1,"playPrize":2,"output":{"game_mode":"BG","special":[],
          "number_bg":[0,0,0,0,0],"line_wins":[{"line":14,"symb":6,"deg":4,"win":"2.00"}],"cumul_win":"2.00","window":[)") +
                                 window + "]}}"));
    ASSERT_TRUE(table.Round());
    EXPECT_EQ(Seen::Cells(*table.view, table.view->Output()->LineWins.front()), lit) << window;
  }
}
