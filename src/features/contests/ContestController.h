#pragma once
#include "core/Manager.h"
#include "engine/motion/Tween.h"
#include "features/contests/KnownContests.h"
#include "shell/notifications/MessageLinks.h"
#include "shell/pages/IPageNavigator.h"

namespace features::contests {

// Asks for the nearest contest, and leads messages to their place among the contests.
class ContestController : public Manager, public play::IContests {
 public:
  const KnownContests& Contests() const { return contests; }
  const ContestLobbyData* Nearest() const override { return contests.Nearest(); }
  void GetNearestContest() override { Ask(false); }
  void SetWidgetActive(bool active) override;
  void Join(const std::string& name, DateTime start);
  void Arrived() { messages.Arrived(); }  // where a message led

  void OnStart() override;

 private:
  void OnPageChanged(IPage* page);
  void Ask(bool anew);

  KnownContests contests;
  Tween again;
  MessageLinks messages{"CONTEST"};
};

}  // namespace features::contests
