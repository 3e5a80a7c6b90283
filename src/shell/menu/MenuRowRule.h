#pragma once
#include "engine/scene/Component.h"

namespace shell {

// Decides whether a feature's row is in the menu. Add a derived class to the row.
class MenuRowRule : public Component {
 public:
  virtual bool IsOffered() const = 0;  // asked again for each configuration from the casino, and for each player
};

}  // namespace shell
