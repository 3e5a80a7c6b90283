#include "services/push/NotificationsAdapter.h"

namespace services {

const Component::Known<NotificationsAdapter> known;

void NotificationsAdapter::AddBlocker(INotificationBlocker* blocker) { interfaces.push_back(blocker); }

void NotificationsAdapter::RemoveBlocker(INotificationBlocker* blocker) {
  std::erase_if(interfaces, [&](const auto& one) { return !one || one.Get() == blocker; });
}

bool NotificationsAdapter::CanShowPopups() const {
  return std::ranges::all_of(interfaces, [](const auto& one) { return !one || one->CurrentBlockerState(); });
}

}  // namespace services
