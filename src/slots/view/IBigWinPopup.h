#pragma once
#include "engine/base/Event.h"

namespace slots {

// Shows a win that deserves it, and says at once that it is done with any other.
class IBigWinPopup {
 public:
  virtual ~IBigWinPopup() = default;
  virtual void Show(float win, float bet, const std::string& serverId) = 0;
  virtual void Deactivate() = 0;

  Event<> PopupClosed;
};

}  // namespace slots
