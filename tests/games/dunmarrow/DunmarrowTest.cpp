#include "games/dunmarrow/Features.h"
#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Dunmarrow, EverySlot, testing::Values("Dunmarrow"));

// However a spin is told, its sisters do all that the answer says, in an order that leads there, and nobody fakes what
// she can't do in these free spins.
TEST(Dunmarrow, TellsAnAnswerToItsEnd) {
  using namespace games::dunmarrow;
  size_t longest = 0;
  for (int seed = 0; seed < 2000; ++seed) {
    Json json = Json::Object({{"game_mode", seed % 2 ? "FG" : "BG"},
                              {"feat_type", seed % 3 ? "210" : "02"},
                              {"wilds_config", std::vector<int>{1, 0, 1, 1}},
                              {"feat_reels_num", 2 + seed % 3},
                              {"seed", seed}});
    json.Set("mult", seed % 3 ? 12 : 0);
    auto result = ReadRecord<PlayDunmarrowOutputParam>(json);
    Random random(static_cast<uint64_t>(seed));
    std::set<int> wild;
    int multiplier = 0, reelsNum = 0;
    auto features = PlanFeatures(result, Default<Odds>(), random);
    for (const DunmarrowFeature& one : features) {
      if (one.isFake && result.IsFreeSpin()) EXPECT_TRUE(result.Has(one.sister)) << seed;
      for (int reel : one.wildReels) EXPECT_TRUE(wild.insert(reel).second) << seed;
      if (one.multiplier) EXPECT_GT(one.multiplier, std::exchange(multiplier, one.multiplier)) << seed;
      if (one.reelsNum) EXPECT_GT(one.reelsNum, std::exchange(reelsNum, one.reelsNum)) << seed;
    }
    EXPECT_EQ(wild, (std::set{1, 3, 4})) << seed;
    EXPECT_EQ(multiplier, result.Multiplier) << seed;
    EXPECT_EQ(reelsNum, result.FeatReelsNum) << seed;
    EXPECT_LE(result.Inner, KindsLeft(result.FeatReelsNum)) << seed;
    longest = std::max(longest, features.size());
  }
  EXPECT_GT(longest, 5u);
}
