#pragma once
#include "core/Manager.h"
#include "features/contests/Contests.h"
#include "play/partners/IContests.h"
#include "shell/notifications/LeadingMessages.h"
#include "shell/pages/IPageNavigator.h"

namespace features::contests {

// Knows the nearest contest, and where messages lead among the contests. Found in the registry.
class ContestController : public Manager, public play::IContests {
 public:
  void GetNearestContest() override;
  void SetWidgetActive(bool active) override;
  void Arrived() { messages.Arrived(); }  // where a message led

  void OnStart() override;

 private:
  void OnPageChanged(IPage* page);
  LeadingMessages messages{"CONTEST"};
};

}  // namespace features::contests
