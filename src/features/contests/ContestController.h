#pragma once
#include "core/Manager.h"
#include "engine/motion/Tween.h"
#include "features/contests/Contests.h"
#include "play/interfaces/IContests.h"
#include "shell/notifications/MessageLinks.h"
#include "shell/pages/IPageNavigator.h"

namespace features::contests {

// Knows the nearest contest, and where messages lead among the contests.
class ContestController : public Manager, public play::IContests {
 public:
  void GetNearestContest() override { Ask(false); }
  void SetWidgetActive(bool active) override;
  void Arrived() { messages.Arrived(); }  // where a message led

  void OnStart() override;

 private:
  void OnPageChanged(IPage* page);
  void Ask(bool anew);
  Tween again;
  MessageLinks messages{"CONTEST"};
};

}  // namespace features::contests
