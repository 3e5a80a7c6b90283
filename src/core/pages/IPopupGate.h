#pragma once

namespace core {

// Features hold popups back while they need the screen for themselves. Without a gate popups always show.
class IPopupGate {
 public:
  virtual ~IPopupGate() = default;
  virtual bool CanShowPopups() const = 0;
};

}  // namespace core
