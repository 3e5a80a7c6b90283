#pragma once
#include <vector>

#include "core/Manager.h"
#include "core/pages/IPopupGate.h"

namespace services {

// A feature that must not be interrupted.
class INotificationBlocker {
 public:
  virtual ~INotificationBlocker() = default;
  virtual bool CurrentBlockerState() const = 0;  // true lets popups through
};

class NotificationsAdapter : public Manager, public IPopupGate {
 public:
  void AddBlocker(INotificationBlocker* blocker);
  void RemoveBlocker(INotificationBlocker* blocker);
  bool CanShowPopups() const override;

 private:
  std::vector<Ref<INotificationBlocker>> interfaces;
};

}  // namespace services
