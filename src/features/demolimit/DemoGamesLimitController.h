#pragma once
#include "core/Manager.h"
#include "features/demolimit/DemoLimit.h"
#include "play/interfaces/IDemoGamesLimitController.h"

namespace features::demolimit {

// The numbers are those that the device remembers.
NAMED_ENUM(DemoGameModes, Unidentified = 0, CompletelyLimited = 1, PartiallyLimited = 2, Unlimited = 3)

// Lets somebody without an account play for a while, then asks him to register. Which of three ways holds is drawn once
// a device, unless data settles it ("mode").
class DemoGamesLimitController : public Manager, public IDemoGamesLimitController {
 public:
  static constexpr const char *SpinsCountKey = "spins_count", *DemoModeKey = "demo_mode";
  static constexpr int demoSpinsLimit = 50;

  bool IsDemoGameAvailable() const override;
  void IncreasePlayedSpins() override;
  void ShowRegistrationPopup() override;
  bool IsDemoPopupAvailable() const override;
  DemoGameModes Mode() const { return demoMode; }

  void OnStart() override;

 private:
  void ChooseMode();
  void Remember();
  void OnDemoUpdated(bool isDemo);

  DemoGameModes demoMode = field("mode", DemoGameModes::Unidentified);
  int playedSpinsCount = 0;
};

}  // namespace features::demolimit
