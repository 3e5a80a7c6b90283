#pragma once

namespace shell {

// Says whether the player has any bonuses.
class IBonusState {
 public:
  virtual ~IBonusState() = default;
  virtual bool IsBonusEnabled() const = 0;
};

}  // namespace shell
