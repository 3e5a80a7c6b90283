#pragma once
#include <string>

#include "engine/base/Decimal.h"
#include "slots/popups/BigWinConfig.h"

namespace slots {

// The popup for big wins. For a win that is too small it ends at once.
class IBigWinPopup {
 public:
  virtual ~IBigWinPopup() = default;
  virtual void Show(Decimal win, Decimal bet, const std::string& serverId) = 0;
  virtual void Deactivate() = 0;
  virtual bool IsBigWin(Decimal win, Decimal bet) const { return false; }
  virtual void Prepare() const {}  // call it when the popup will open soon: it loads its pictures
  // Returns nullptr if the configuration has no value for this type.
  virtual const BigWinValue* GetConfigBigWinValueFromType(BigWinPopupType type) const = 0;

  Event<> PopupClosed;
};

}  // namespace slots
