#include "shell/notifications/MessageLinks.h"

#include "core/ControllersManager.h"
#include "shell/notifications/NotificationController.h"
#include "shell/pages/IPageNavigator.h"

namespace shell {

void MessageLinks::Follow(std::function<bool(const std::string& target)> wanted) {
  way = std::move(wanted);
  if (auto* messages = GetController<NotificationController>()) messages->AddNotificationInAppDataAction(this);
  if (auto* gate = GetController<NotificationsAdapter>()) gate->AddBlocker(this);
  if (auto* navigator = GetController<IPageNavigator>())
    navigator->PageChanged.Subscribe(this, [this](IPage*) { Arrived(); });  // or he has gone elsewhere
}

void MessageLinks::ValidateActionInApp(const InApp& inApp, IPopup& popup) {
  if (inApp.data.action != action) return;
  auto go = [this, target = inApp.data.target] { Go(target); };
  popup.AddButtonCallback(0, std::function<void()>(WhileAlive(this, go)));
}

void MessageLinks::Go(const std::string& target) {
  constexpr float longest = 15;  // seconds
  if (!way || !way(target)) return MQLogger::LogError("A message leads nowhere: " + action + " " + target);
  isFollowing = true;
  timeout.Kill();
  timeout = CallLater(this, longest, [this] { Arrived(); }, TweenClock::Real);
}

void MessageLinks::Arrived() {
  timeout.Kill();
  isFollowing = false;
}

}  // namespace shell
