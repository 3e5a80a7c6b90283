#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "slots/config/SlotReelsConfigurations.h"

namespace slots {

class ReelsSpinner;

// Which symbols pass on each reel: the sets of a game's strips.json, and the one that turns.
class ReelStrips : public Component {
 public:
  void Read(const std::string& game, const std::string& base);
  bool Has(const std::string& set) const { return all.Has(set); }
  std::vector<int> Of(const std::string& set, int reel) const;  // without such a set one of the base game

  std::string Now;  // the set that turns
  // Reels that turn as one have one strip. Where each cell has a reel of its own, those of a column have the same.
  using Change = std::function<void(std::vector<int>& strip, int reel)>;
  void Lay(ReelsSpinner& on, int columns, const Change& change) const;

 private:
  SlotReelsConfigurations all;
  std::string base;
};

}  // namespace slots
