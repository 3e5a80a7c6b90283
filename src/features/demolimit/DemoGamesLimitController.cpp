#include "features/demolimit/DemoGamesLimitController.h"

#include "core/Analytic.h"
#include "core/EventBusController.h"
#include "core/IPlayer.h"
#include "core/events/LogoutEvent.h"
#include "core/names/PageId.h"
#include "engine/base/Random.h"
#include "engine/files/Preferences.h"
#include "services/popups/ShowPopup.h"
#include "shell/pages/IPageNavigator.h"

namespace features::demolimit {
namespace {
const Component::Known<DemoGamesLimitController> known;
}

void DemoGamesLimitController::OnStart() {
  playedSpinsCount = Preferences::Shared().GetInt(SpinsCountKey);
  ChooseMode();  // this stores both
  IPlayer::Current->DemoUpdated.Subscribe(this, &DemoGamesLimitController::OnDemoUpdated);
  // A sign-out forgets what the device remembers; this must outlive it, or the next guest could be dealt another mode.
  EventBusController::On<LogoutEvent>().Subscribe(this, [this](const LogoutEvent&) { Remember(); });
}

void DemoGamesLimitController::ChooseMode() {
  if (demoMode == DemoGameModes::Unidentified) {
    int kept = Preferences::Shared().GetInt(DemoModeKey);
    if (kept >= 1 && kept <= 3) {
      demoMode = static_cast<DemoGameModes>(kept);
      return;
    }
    demoMode = static_cast<DemoGameModes>(Random::Shared().Next(1, 4));
  }
  Analytic::Send({"mq_demo_mode_set", {{{"demo_mode_type", static_cast<int>(demoMode)}}}});
  Remember();
}

void DemoGamesLimitController::Remember() {
  Preferences::Shared().Set(DemoModeKey, static_cast<int>(demoMode));
  Preferences::Shared().Set(SpinsCountKey, playedSpinsCount);
}

void DemoGamesLimitController::OnDemoUpdated(bool isDemo) {
  if (isDemo) return;
  playedSpinsCount = 0;
  Remember();
}

bool DemoGamesLimitController::IsDemoGameAvailable() const {
  if (demoMode == DemoGameModes::PartiallyLimited) return playedSpinsCount < demoSpinsLimit;
  return demoMode != DemoGameModes::CompletelyLimited;
}

// Two invitations close to one another are one too many.
bool DemoGamesLimitController::IsDemoPopupAvailable() const {
  return demoMode != DemoGameModes::PartiallyLimited || demoSpinsLimit - playedSpinsCount > 2;
}

void DemoGamesLimitController::IncreasePlayedSpins() {
  ++playedSpinsCount;
  Remember();
}

void DemoGamesLimitController::ShowRegistrationPopup() {
  ShowPopup(PopupData::Universal, "DemoLimiterPU_Title", "DemoLimiterPU_MainText", {"Register", OpenSignIn});
}

}  // namespace features::demolimit
