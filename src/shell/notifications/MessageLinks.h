#pragma once
#include <functional>
#include <string>

#include "engine/motion/Tween.h"
#include "services/push/NotificationsAdapter.h"
#include "shell/notifications/NotificationInterfaces.h"

namespace shell {

// Messages of the casino whose button leads into one feature; a member of the class that opens the feature's pages.
// Other popups wait until the player has arrived there, a moment at most.
//   MessageLinks messages{"CONTEST"};
//   messages.Follow([](const std::string& target) { return OpenContest(target); });   later: messages.Arrived();
class MessageLinks : public Owner, public INotificationBlocker {
 public:
  explicit MessageLinks(std::string action) : action(std::move(action)) {}

  void Follow(std::function<bool(const std::string& target)> way);  // from the scene's start on; false: no such place
  void Arrived();

  void ValidateActionInApp(const InApp& inApp, IPopup& popup);
  bool CurrentBlockerState() const override { return !isFollowing; }

 private:
  void Go(const std::string& target);
  std::string action;
  std::function<bool(const std::string&)> way;
  bool isFollowing = false;
  Tween timeout;
};

}  // namespace shell
