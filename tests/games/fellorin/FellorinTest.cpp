#include "support/SlotTable.h"
#include "support/Told.h"

INSTANTIATE_TEST_SUITE_P(Fellorin, EverySlot, testing::Values("Fellorin"));
INSTANTIATE_TEST_SUITE_P(Fellorin, FeatureLeaving,
                         testing::Values(Feature{"Fellorin", "wilds", 16}, Feature{"Fellorin", "money-acorns", 18}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Fellorin, FeatureAnswers,
                         testing::Values(Answers{"Fellorin",
                                                 {{"lose", "Stop Reset "},
                                                  {"credits", "Stop Reset "},
                                                  {"wilds", "Stop ShowWinLines ShowResult Reset "},
                                                  {"money-acorns", "Stop PlayBonusGame Reset "}}}));
INSTANTIATE_TEST_SUITE_P(
    Fellorin, ToldByAnswers,
    testing::Values(
        Told{
            "Fellorin",
            "WildsWithoutWheels",
            R"([{"window": [1,2,3,0,5, 6,7,0,1,2, 3,4,5,6,7], "window_bef_feats": [1,2,3,4,5, 6,7,8,1,2, 3,4,5,6,7], "duo_wheels_type": 2, "duo_wheel_wilds_seq_poses": [3, 7]}])",
            {.shows = {{3, 0}, {7, 0}}}},
        Told{
            "Fellorin",
            "AcornsThatPayNothing",
            R"([{"window": [10,1,2,3,4, 5,10,6,7,8, 1,2,10,3,4], "is_duo_wheels": true, "duo_wheels_type": 4, "duo_wheels_value": 10, "duo_wheel_fs_triggered": 1, "fs_left": 1,
   "line_wins": [{"line": 0, "symb": 5, "deg": 3, "win": 2}], "spin_line_win": 2, "cumul_win": 2},
  {"spin_type": 2, "window": [10,2,3,4,5, 6,7,8,1,2, 3,4,5,6,7], "windowmisc": ["0.50"], "current_win": 0, "cumul_win": 2}])",
            {.said = {"Free spins won"}, .unsaid = {"10 free spins", "2.50"}}},
        Told{
            "Fellorin",
            "WholeMultipliers",
            R"([{"window": [10,1,2,3,4, 5,10,6,7,8, 1,2,10,3,4], "is_duo_wheels": true, "duo_wheels_type": 5, "duo_wheels_value": 7, "duo_wheel_fs_triggered": 1, "fs_left": 1},
  {"spin_type": 3, "window": [10,2,3,4,5, 6,7,8,1,2, 3,4,5,6,7], "windowmisc": ["3.00"]}])",
            {.said = {"x3"}, .unsaid = {"x3.00"}}}),
    NameOfTold);
