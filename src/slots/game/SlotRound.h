#pragma once
#include <optional>
#include <vector>

#include "engine/scene/Call.h"
#include "engine/scene/Component.h"
#include "slots/config/ChangeSpinTimingsConfigs.h"
#include "slots/config/SlotGameConfig.h"
#include "slots/game/SlotDataStorage.h"
#include "slots/game/SlotStateMachine.h"

namespace slots {

class SlotView;

// One spin of a slot, from the click until the game is idle again. An exception in it ends it, and the player still
// gets the win.
class SlotRound : public Component {
 public:
  void OnStart() override;
  void Init(SlotDataStorage* storage, SlotStateMachine* machine);

  virtual void SpinReels();      // the player has bet, and the result is still to come
  virtual Routine CoPlay() = 0;  // it stands in the storage
  virtual void StopAtOnce();     // the player doesn't wait for the reels

 protected:
  virtual Routine CoKeepSpinning();  // so long the reels still turn once the result is there
  virtual void OnReelStop(int reel);
  void BeginLanding();  // it ends with `stand`
  void StopInTurn(TransitionCommand command);

  bool Tell(TransitionCommand command) { return machine->MoveNext(command); }
  SlotStateMachineState State() const { return machine->CurrentState(); }

  Ref<SlotView> slotView = field("slotView");
  Asset<SlotGameConfig> config = field("config");
  SlotDataStorage* dataStorage = nullptr;  // of the slot game on whose object it stands
  Routine turning;
  Call stand;  // all reels have stopped, and the view has reported each of them
  int stoppedReels = 0;

 private:
  void OnRemoteValues();
  void ApplyTimings();
  bool SetGameChangeSpinTimeConfig();
  void EndLanding();

  SlotStateMachine* machine = nullptr;
  std::vector<ChangeSpinTimingsConfig> changeSpinTimings;
  std::optional<ChangeSpinTimingsConfig> currentSpinTime;  // the remote timings of this game
};

}  // namespace slots
