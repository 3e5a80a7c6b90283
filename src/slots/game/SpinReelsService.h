#pragma once
#include "slots/config/ChangeSpinTimingsConfigs.h"
#include "slots/config/SlotGameConfig.h"
#include "slots/game/DefaultSlotService.h"

namespace slots {

// From the click to the last reel at rest. A game reads its result in `OnPlayWithDataCommand` and asks for `Stop` once
// all its reels have stopped.
class SpinReelsService : public DefaultSlotService {
 public:
  void OnStart() override;
  void Init(SlotDataStorage* storage) override;

  SlotGameConfig& Config() const { return *config; }
  int StoppedReelsAmount() const { return stoppedReelsAmount; }

  virtual void OnPlayCommand(SlotStateMachineState state);
  virtual void OnPlayWithDataCommand(SlotStateMachineState state);
  virtual void OnStopSpinningCommand(SlotStateMachineState state);
  virtual void OnStopImmediate(SlotStateMachineState state);
  virtual void OnAnticipate(SlotStateMachineState state) {}
  virtual void OnReelStop(int reel) { ++stoppedReelsAmount; }

 protected:
  virtual Routine CoWaitForEndSpinning(
      SlotStateMachineState state);  // the reels turn at least so long after the answer
  void ResetStoppedReelsAmount() { stoppedReelsAmount = 0; }
  bool AllReelsStand() const;  // but for those that a feature holds: they never turned
  // They stand, and the view has reported each of them: it may do so late, when something still plays on a reel.
  bool AllReelsReported() const;

  Asset<SlotGameConfig> config = field("config");

 private:
  void OnRemoteValues();
  void ApplyTimings();
  bool SetGameChangeSpinTimeConfig();

  std::vector<ChangeSpinTimingsConfig> changeSpinTimings;
  std::optional<ChangeSpinTimingsConfig> currentSpinTime;  // the remote timings of this game
  int stoppedReelsAmount = 0;
  Routine spinWait;
};

}  // namespace slots
