#pragma once
#include "engine/motion/Tween.h"
#include "features/contests/Contests.h"
#include "play/partners/IContests.h"
#include "services/push/NotificationsAdapter.h"
#include "shell/notifications/NotificationPartners.h"
#include "shell/pages/IPageNavigator.h"

namespace features::contests {

// Knows the nearest contest, and follows messages into the page of contests; other popups wait until the player has
// arrived there. Found in the registry.
class ContestController : public Component,
                          public play::IContests,
                          public INotificationInAppDataAction,
                          public INotificationBlocker {
 public:
  void GetNearestContest() override;
  void SetWidgetActive(bool active) override;

  void ValidateActionInApp(const InApp& inApp, IPopup& popup) override;
  bool CurrentBlockerState() const override { return !isFollowing; }
  void Arrived() { isFollowing = false; }

  void OnCreate() override;
  void OnStart() override;
  void OnDestroy() override;

 private:
  void Follow(const std::string& target);
  void OnPageChanged(IPage* page);
  bool isFollowing = false;
  Tween patience;
};

}  // namespace features::contests
