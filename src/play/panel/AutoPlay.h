#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "play/records/VoiceTriggerResult.h"

namespace play {

class AutoPlayButton;
class ShowHidePanelButton;

// Lets the player choose a number of automatic spins, and stop them. It only reports the choice; `GamePlay` counts the
// spins.
class AutoPlay : public Component {
 public:
  void OnCreate() override;

  void UpdateCounter(int value);  // spins left
  void HidePanel();
  void SetAutoplayButtonInteractable(bool interactable);
  bool IsAutoSpinActive() const;

  void VoiceTriggerSetAutoSpins(int count, const VoiceCallback& onCompleted);
  void VoiceTriggerStopAutoSpins(const VoiceCallback& onCompleted);

  Event<int> AutoSpinSet;  // with the number of spins; 0 stops them

 private:
  void OnButtonClick(int value);
  void OnAutoplayStop() { AutoSpinSet.Raise(0); }

  Ref<ShowHidePanelButton> showHideButton = field("showHideButton");
  std::vector<Ref<AutoPlayButton>> buttons = field("buttons");
  int lastActivatedAutoSpins = 0;
};

}  // namespace play
