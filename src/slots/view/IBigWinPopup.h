#pragma once
#include <string>

#include "engine/base/Decimal.h"
#include "slots/popups/BigWinConfig.h"

namespace slots {

// Shows a win that deserves it, and says at once that it is done with any other.
class IBigWinPopup {
 public:
  virtual ~IBigWinPopup() = default;
  // `counted`: so much of it the player knows.
  virtual void Show(Decimal win, Decimal bet, const std::string& serverId, Decimal counted = 0) = 0;
  virtual void Deactivate() = 0;
  virtual bool IsBigWin(Decimal win, Decimal bet) const { return false; }
  virtual void Prepare() const {}                                                           // it will show soon
  virtual const BigWinValue* GetConfigBigWinValueFromType(BigWinPopupType type) const = 0;  // nothing where none is set

  Event<Decimal> Counts;  // it says so much more than the player knew
  Event<> Fades;          // it has been read, and what lies below shows again
  Event<> PopupClosed;
};

}  // namespace slots
