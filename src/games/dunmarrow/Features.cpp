#include "games/dunmarrow/Features.h"

#include <numeric>

#include "engine/base/Lists.h"

namespace games::dunmarrow {

PlayDunmarrowOutputParam::PlayDunmarrowOutputParam() {
  std::string types = field("feat_type");
  for (char type : {'0', '1', '2'})
    if (types.find(type) != types.npos) FeatType += type;
  FeatReelsNum = std::clamp(FeatReelsNum, 0, 4);
  if (Inner < 0) Inner = 1 + Random(static_cast<uint64_t>(Seed)).Next(KindsLeft(FeatReelsNum));
  if (WindowAfter.size() < Window.size()) WindowAfter = BurntWindow();
  for (int reel : WildReels())
    for (size_t cell = static_cast<size_t>(reel); cell < WindowAfter.size(); cell += 5) WindowAfter[cell] = wild;
  // Three scatters win free spins, but their entry may lack the number. During free spins no further ones can be won.
  if (Special) Special->FsWin = IsFreeSpin() ? 0 : std::max(FsLeft, Special->FsWin);
  if (Special && IsFreeSpin() && Special->Win == 0) Special.reset();
  for (LineWin& one : LineWins) one.Times = std::max(1, Multiplier);
  WindowCr = FeatReelsNum > 0 ? "Feat_Reels" : "Scatter_Reels";
}

// The window after the fire, for answers that don't contain it: symbols of the kinds that are left replace the burnt
// ones.
std::vector<int> PlayDunmarrowOutputParam::BurntWindow() const {
  std::vector<int> window = Window;
  for (size_t cell = 0; cell < window.size() && Has(Fire); ++cell)
    if (int left = KindsLeft(FeatReelsNum); window[cell] > left) window[cell] = 1 + static_cast<int>(cell) % left;
  return window;
}

bool PlayDunmarrowOutputParam::HasScatterOn(int reel) const {
  for (size_t cell = static_cast<size_t>(reel); cell < Window.size(); cell += 5)
    if (Window[cell] == scatter) return true;
  return false;
}

std::vector<int> PlayDunmarrowOutputParam::WildReels() const {
  std::vector<int> reels;
  for (size_t i = 0; Has(Ice) && i < std::min<size_t>(WildsConfig.size(), 4); ++i)
    if (WildsConfig[i] == 1) reels.push_back(static_cast<int>(i) + 1);
  return reels;
}

namespace {

// If a sister comes twice, the larger effect comes last. Only when reels are frozen it comes first.
void PutInOrder(std::vector<DunmarrowFeature>& list, int sister) {
  std::vector<DunmarrowFeature*> hers;
  for (DunmarrowFeature& one : list)
    if (one.sister == sister && !one.isFake) hers.push_back(&one);
  if (hers.size() != 2) return;
  DunmarrowFeature &first = *hers[0], &second = *hers[1];
  bool isWrong = sister == Ice
                     ? first.wildReels.size() < second.wildReels.size()
                     : std::pair(first.multiplier, first.reelsNum) > std::pair(second.multiplier, second.reelsNum);
  if (isWrong) std::swap(first, second);
}

// Whether this is the most that a sister can do. After that she doesn't come in vain, as nobody would expect more.
bool IsAtBest(const DunmarrowFeature& one) {
  return one.wildReels.size() == 4 || one.multiplier == 25 || one.reelsNum == 4;
}

}  // namespace

std::vector<DunmarrowFeature> PlanFeatures(const PlayDunmarrowOutputParam& result, const Odds& odds, Random& random) {
  std::vector<DunmarrowFeature> list;
  if (result.FeatReelsNum == 0) return list;
  if (result.Has(Ice)) {
    std::vector<int> reels = result.WildReels();
    if (random.NextDouble() < odds.twoBatches && reels.size() >= 3) {
      random.Shuffle(reels);
      std::vector<int> one{reels[0]}, other{reels[1]};
      for (size_t i = 2; i < reels.size(); ++i) (random.NextDouble() > 0.5 ? one : other).push_back(reels[i]);
      list.push_back({.sister = Ice, .wildReels = one});
      list.push_back({.sister = Ice, .wildReels = other});
    } else if (!reels.empty()) {
      list.push_back({.sister = Ice, .wildReels = reels});
    }
  }
  if (result.Has(Nature)) {
    bool inTwo = random.NextDouble() < odds.twoBatches && result.Multiplier >= 7;
    if (inTwo) list.push_back({.sister = Nature, .multiplier = 2 + random.Next(4)});
    if (result.Multiplier > 1) list.push_back({.sister = Nature, .multiplier = result.Multiplier});
  }
  if (result.Has(Fire)) {
    bool inTwo = random.NextDouble() < odds.twoBatches && result.FeatReelsNum > 2;
    if (inTwo)
      list.push_back(
          {.sister = Fire, .reelsNum = random.NextDouble() < odds.fiveOfSix && result.FeatReelsNum == 4 ? 3 : 2});
    if (result.FeatReelsNum > 1) list.push_back({.sister = Fire, .reelsNum = result.FeatReelsNum});
  }
  for (int sister : {Ice, Nature, Fire}) {
    bool wants = random.NextDouble() < odds.fake;
    std::vector<DunmarrowFeature> hers = list;
    std::erase_if(hers, [=](const DunmarrowFeature& one) { return one.sister != sister || one.isFake; });
    bool can = hers.size() < 2 && std::ranges::none_of(hers, IsAtBest) && (!result.IsFreeSpin() || result.Has(sister));
    if (!wants || !can) continue;
    list.push_back({.sister = sister, .isFake = true});
    if (random.NextDouble() < odds.fake && hers.empty()) list.push_back({.sister = sister, .isFake = true});
  }
  random.Shuffle(list);
  for (int sister : {Ice, Nature, Fire}) PutInOrder(list, sister);
  return list;
}

std::pair<std::string, int> DrawLabel(Random& random) {
  auto draw = [&](std::initializer_list<int> weights) {
    int left = random.Next(std::accumulate(weights.begin(), weights.end(), 0)), at = 0;
    for (int weight : weights) {
      if (left < weight) break;
      left -= weight;
      ++at;
    }
    return at;
  };
  static const std::string types[] = {"0", "1", "2", "01", "02", "12", "012"};
  const std::string& type = types[draw({168427, 168491, 168420, 157854, 157847, 157841, 105264})];
  int spins = type.size() == 1 ? 2 + draw({340, 225, 225, 100, 60, 50})
                               : 1 + (type.size() == 2 ? draw({350, 250, 250, 100, 50}) : draw({400, 300, 300}));
  return {type, spins};
}

}  // namespace games::dunmarrow
