#include "support/SlotTable.h"
#include "support/Told.h"

INSTANTIATE_TEST_SUITE_P(Tirrowen, EverySlot, testing::Values("Tirrowen"));
INSTANTIATE_TEST_SUITE_P(Tirrowen, FeatureLeaving,
                         testing::Values(Feature{"Tirrowen", "all-four", 50}, Feature{"Tirrowen", "free-spins", 30}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Tirrowen, FeatureAnswers,
                         testing::Values(Answers{"Tirrowen",
                                                 {{"lose", "Anticipate Stop Reset "},
                                                  {"wilds", "Stop ShowWinLines ShowResult Reset "},
                                                  {"all-four", "Stop ShowWinLines ShowResult Reset "},
                                                  {"money", "Stop Reset "},
                                                  {"free-spins", "Anticipate Stop PlayBonusGame Reset "}}}));
INSTANTIATE_TEST_SUITE_P(
    Tirrowen, ToldByAnswers,
    testing::Values(Told{
        "Tirrowen",
        "BasketOfTheWholeSpin",
        R"([{"window_b4_WF": [1,2,13,3,4, 5,6,13,7,1, 2,3,4,5,6], "wild_features": [{"wf": "Credits", "sum_credits": "5.00"}, {"wf": "Credits", "sum_credits": "8.00"}, {"wf": "Multiplier", "multiplier": 2}, {"wf": "Multiplier", "multiplier": 3}],
  "sum_credits": "8.00", "multiplier": 6, "cumul_win": 48}])",
        {.said = {"8", "x6"}, .unsaid = {"13"}, .counts = {8, 48}}}),
    NameOfTold);
