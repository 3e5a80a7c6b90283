#pragma once

namespace shell {

// Whether the player has anything to do with bonuses; found in the registry. Without an answer he hasn't.
class IBonusState {
 public:
  virtual ~IBonusState() = default;
  virtual bool IsBonusEnabled() const = 0;
};

}  // namespace shell
