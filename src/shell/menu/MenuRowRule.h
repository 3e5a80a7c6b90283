#pragma once
#include "engine/scene/Component.h"

namespace shell {

// A feature's word on whether its row is in the menu at all. It stands on the row.
class MenuRowRule : public Component {
 public:
  virtual bool IsOffered() const = 0;  // asked anew with each configuration of the casino's, and for each player
};

}  // namespace shell
