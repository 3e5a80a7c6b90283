#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "slots/config/SlotReelsConfigurations.h"

namespace slots {

class ReelsSpinner;

// The symbols on each reel: all sets of a game's strips.json, and which of them is in use.
class ReelStrips : public Component {
 public:
  void Read(const std::string& game, const std::string& base);  // `base`: the name of the base game's set
  bool Has(const std::string& set) const { return all.Has(set); }
  std::vector<int> Of(const std::string& set, int reel) const;  // the base game's strip if there is no such set

  std::string Now;  // the set that is in use
  // Gives the reels their strips; `change` may change each before. Joined reels get the same strip. If each cell has a
  // reel of its own, the reels of a column get the same.
  using Change = std::function<void(std::vector<int>& strip, int reel)>;
  void Lay(ReelsSpinner& on, int columns, const Change& change) const;

 private:
  SlotReelsConfigurations all;
  std::string base;
};

}  // namespace slots
