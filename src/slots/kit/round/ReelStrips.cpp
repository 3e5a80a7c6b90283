#include "slots/kit/round/ReelStrips.h"

#include "engine/base/Random.h"
#include "slots/reels/ReelsSpinner.h"

namespace slots {

void ReelStrips::Read(const std::string& game, const std::string& usual) {
  all.Init("games/" + game + "/strips");
  Now = base = usual;
}

std::vector<int> ReelStrips::Of(const std::string& set, int reel) const {
  return all.GetReelConfig(all.Has(set) ? set : base, reel);
}

void ReelStrips::Lay(ReelsSpinner& on, int columns, const Change& change) const {
  int start = Random::Shared().Next(130);
  auto set = [&](ReelBase& reel, const std::vector<int>& strip) {
    reel.SetReelSequence(strip, strip.empty() ? 0 : start % static_cast<int>(strip.size()));
  };
  for (int i = 0; i < on.ReelsCount(); ++i) {
    if (on.FirstOf(i) != i) continue;
    std::vector<int> strip = all.GetReelConfig(Now, i % columns);
    change(strip, i);
    for (int same = i; same < on.ReelsCount(); ++same)
      if (on.FirstOf(same) == i) set(*on.ReelAt(same), strip);
    if (on.IsJoined(i) && on.Giant()) set(*on.Giant(), strip);
  }
}

}  // namespace slots
