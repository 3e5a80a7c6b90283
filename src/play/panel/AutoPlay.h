#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "play/records/VoiceTriggerResult.h"

namespace play {

class AutoPlayButton;
class ShowHidePanelButton;

// Lets the player choose a number of automatic spins. It only reports the choice; `AutomaticSpins` counts them.
class AutoPlay : public Component {
 public:
  void OnCreate() override;

  void UpdateCounter(int value);  // spins left
  void HidePanel();
  void SetAutoplayButtonInteractable(bool interactable);

  void VoiceTriggerSetAutoSpins(int count, const VoiceCallback& onCompleted);
  void VoiceTriggerStopAutoSpins(const VoiceCallback& onCompleted);

  Event<int> AutoSpinSet;  // with the number of spins; 0 stops them

 private:
  void OnButtonClick(int value);

  Ref<ShowHidePanelButton> showHideButton = field("showHideButton");
  std::vector<Ref<AutoPlayButton>> buttons = field("buttons");
  int lastActivatedAutoSpins = 0;
};

}  // namespace play
