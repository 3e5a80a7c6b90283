#pragma once
#include <vector>

#include "engine/scene/Call.h"
#include "engine/scene/Component.h"
#include "slots/config/ChangeSpinTimingsConfigs.h"
#include "slots/config/SlotGameConfig.h"
#include "slots/game/SlotDataStorage.h"
#include "slots/game/SlotStateMachine.h"

namespace slots {

class SlotView;

// Plays one spin of a slot, from the click until the game is idle again. If an exception ends it early, the player
// still gets the win.
class SlotRound : public Component {
 public:
  void OnStart() override;
  void Init(SlotDataStorage* storage, SlotStateMachine* machine);

  virtual void SpinReels();      // called when the player has bet, before the result is there
  virtual Routine CoPlay() = 0;  // called when the result is in the storage
  virtual void StopAtOnce();     // called when the player stops the reels

 protected:
  virtual Routine CoKeepSpinning();   // how long the reels spin on after the result has come
  virtual void OnReelStop(int reel);  // called by the view for each reel that has stopped
  // Call it when the result is there. Then wait for `turning`, call `StopInTurn`, and wait for `stand`.
  void BeginLanding();
  void StopInTurn(TransitionCommand command);  // stops the reels one by one, if the command fits the state

  bool Tell(TransitionCommand command) { return machine->MoveNext(command); }
  SlotStateMachineState State() const { return machine->CurrentState(); }

  Ref<SlotView> slotView = field("slotView");
  Asset<SlotGameConfig> config = field("config");
  SlotDataStorage* dataStorage = nullptr;  // that of the slot game
  Routine turning;                         // `CoKeepSpinning`; it ends at once when the player stops the reels
  Call stand;                              // called when all reels have stopped
  int stoppedReels = 0;

 private:
  void OnRemoteValues();
  void ApplyTimings();
  const ChangeSpinTimingsConfig* OwnTimings() const;  // this game's in the remote configuration, if it has any
  void EndLanding();                                  // calls `stand`, if all reels have stopped

  SlotStateMachine* machine = nullptr;
  std::vector<ChangeSpinTimingsConfig> changeSpinTimings;
};

}  // namespace slots
