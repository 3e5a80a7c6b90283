#include "support/Witness.h"

INSTANTIATE_TEST_SUITE_P(Rastivel, EverySlot, testing::Values("Rastivel"));

// Each jar is worth what the casino's sum grows by, whether that begins with the lines or anew.
TEST(Rastivel, CountsWhatEachJarAdds) {
  for (const auto& [first, second] : {std::pair("4.00", "9.00"), {"14.00", "19.00"}}) {
    SlotTable table("Rastivel");
    const std::string board = R"("window": [1,8,7,0,3,8,7,7,5], "windowmisc": ["","","400","","","","Major","100",""])";
    const auto& seen = Witness::Of(
        table,
        Changed(
            "rastivel/jars", 19,
            "{" + board +
                R"(, "line_wins": [{"symb": 3, "line": 1, "deg": 3, "win": "10.00"}], "respins_left": 1, "respins": {"respin_total_win": 9, "grand": 0, "respins": [{)" +
                board +
                R"(, "stops": [1,1,-1,1,1,1,-1,-1,1], "respins_left": 0}]}, "prizes_payout": [{"pos": 2, "prize_type": "immediate_pay", "cumul_win": ")" +
                first + R"("}, {"pos": 6, "prize_type": "immediate_pay", "cumul_win": ")" + second + R"("}]})"));
    EXPECT_EQ(seen.wins, (std::vector<Decimal>{0, 10, 14, 19})) << first;
    EXPECT_FALSE(seen.Reads("50"));
  }
}
