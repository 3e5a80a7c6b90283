#pragma once
#include <string>
#include <vector>

#include "engine/base/Random.h"
#include "slots/kit/round/LineOutput.h"

namespace games::dunmarrow {
using namespace slots;

enum Sister { Ice, Nature, Fire };  // she turns reels wild; she multiplies; she burns kinds of symbols

struct PlayDunmarrowOutputParam : LineOutput {
  static constexpr int wild = 0, scatter = 9, centre = 2;  // the reel whose scatter says who will come
  std::vector<int> WindowAfter = field("window_after");    // the lines count in it
  std::vector<int> WildsConfig = field("wilds_config");    // 1 for each wild reel, from the second on
  std::string FeatType;                        // the sisters of this spin, or of the free spins that it wins: "02"
  int FeatReelsNum = field("feat_reels_num");  // 0: reels with scatters, without sisters; from 2 on kinds were burnt
  int Multiplier = field("mult"), Seed = field("seed");
  PlayDunmarrowOutputParam();
  bool Has(int sister) const { return FeatType.find(static_cast<char>('0' + sister)) != std::string::npos; }
  bool IsFreeSpin() const { return Mode == "FG"; }
  bool HasScatterOn(int reel) const;
  std::vector<int> WildReels() const;
  std::vector<int> BurntWindow() const;
  const std::vector<int>& LastWindow() const override { return WindowAfter; }
};

// Only the best ones are left: four, three or two kinds.
inline int KindsLeft(int reelsNum) { return reelsNum < 2 ? 8 : 6 - reelsNum; }

// One appearance of a sister. What the answer holds may come in two, and she may try in vain.
struct DunmarrowFeature {
  int sister = Ice;
  bool isFake = false;
  std::vector<int> wildReels = {};
  int multiplier = 0, reelsNum = 0;
};

struct Odds {
  double twoBatches = field("twoBatches", 0.66f), fiveOfSix = field("fiveOfSix", 0.5f), fake = field("fake", 0.33f);
};
// All that a spin shows, in its order. The same answer always shows the same.
std::vector<DunmarrowFeature> PlanFeatures(const PlayDunmarrowOutputParam& result, const Odds& odds, Random& random);

// What a scatter says that has won nothing: sisters, and a number of free spins.
std::pair<std::string, int> DrawLabel(Random& random);

}  // namespace games::dunmarrow
