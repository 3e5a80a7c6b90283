#include "support/SlotTable.h"
#include "support/Told.h"

INSTANTIATE_TEST_SUITE_P(Jorvath, EverySlot, testing::Values("Jorvath"));
INSTANTIATE_TEST_SUITE_P(Jorvath, FeatureLeaving,
                         testing::Values(Feature{"Jorvath", "power", 8}, Feature{"Jorvath", "respins", 30}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Jorvath, FeatureAnswers,
                         testing::Values(Answers{"Jorvath",
                                                 {{"lose", "Stop Reset "},
                                                  {"power", "Stop Reset "},
                                                  {"respins", "Anticipate Stop PlayBonusGame Reset "},
                                                  {"grand", "Anticipate Stop PlayBonusGame Reset "}}}));
// What its lanterns pay together leaves a jackpot another worth than our own table.
INSTANTIATE_TEST_SUITE_P(Jorvath, ToldByAnswers,
                         testing::Values(Told{"Jorvath",
                                              "MinorFromTheSum",
                                              R"([{"window": [10,6,3,10,2, 10,9,5,10,4, 10,8,7,6,10],
  "windowmisc": ["1","","","0.4","", "0.6","","","1","", "2","","","","MINOR"], "cumul_win": 42, "respins_left": 3,
  "special": [{"symb": 10, "deg": 6, "win": 0, "fs_win": 0, "respin_win": 3, "pos": [0,3,5,8,10,14]}],
  "respins": {"respin_total_win": 42, "grand": 0, "respins": [{"window": [10,6,3,10,2, 10,9,5,10,4, 10,8,7,6,10],
    "windowmisc": ["1","","","0.4","", "0.6","","","1","", "2","","","","MINOR"], "respins_left": 0,
    "non_prize_symbols": [1,2,4,6,7,9,11,12,13], "new_prize_symbols": []}]}}])",
                                              {.unsaid = {"25\u00A0BYN"}, .counts = {42}}}),
                         NameOfTold);
