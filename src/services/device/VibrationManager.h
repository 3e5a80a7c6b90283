#pragma once
#include "core/Manager.h"

namespace services {

// The rhythm while a big win is counted up.
NAMED_ENUM(BigWinVibrationType, Normal = 0, HorseStep = 1, RandomStep = 2, LinearIncrease = 3, Fan = 4,
           FootballChant = 5)

// The one place that makes the phone vibrate. It knows the player's switch, and whether the market allows vibration.
class VibrationManager : public Manager {
 public:
  bool IsActiveVibration() const { return isActiveVibration; }
  bool IsActiveBigWinVibration() const { return isActiveBigWinVibration; }
  bool IsActiveButtonStartStopVibration() const { return isActiveButtonStartStopVibration; }
  bool IsActiveReelVibration() const { return isActiveReelVibration; }
  void SetActiveVibration(bool isActive);  // kept on the device; the other switches last until the end
  void SetBigWinVibrationActive(bool isActive) { isActiveBigWinVibration = isActive; }
  void SetButtonStartStopVibrationActive(bool isActive) { isActiveButtonStartStopVibration = isActive; }
  void SetReelVibrationActive(bool isActive) { isActiveReelVibration = isActive; }

  void PlayVibration(float amplitude, float freq, float duration = 0);  // each 0 to 1; without a duration one knock
  void SelectBigWinType(BigWinVibrationType type) { selectedType = type; }
  void PlayVibrationBigWin();  // until `StopVibration`
  void PlayBigWinEndVibration();
  void StopVibration() { StopRoutines(); }
  void StopPlayingVibration();  // what the motor does right now

  void OnStart() override;

 private:
  Routine PlayRhythm(BigWinVibrationType type);

  bool isActiveVibration = false, isActiveBigWinVibration = true;
  bool isActiveButtonStartStopVibration = false, isActiveReelVibration = false;
  bool isCountryDataVibrationActive = false;
  BigWinVibrationType selectedType = BigWinVibrationType::LinearIncrease;
};

}  // namespace services
