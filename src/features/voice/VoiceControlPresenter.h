#pragma once
#include <functional>
#include <string>

#include "core/Manager.h"
#include "engine/scene/Template.h"
#include "features/voice/Voice.h"
#include "services/popups/IPopup.h"

namespace features::voice {

// What the player sees of voice control: a question before the first time, a sign while it loads, once a list of what
// can be said, and a widget as long as it is on. "sideAnimation": templates.
class VoiceControlPresenter : public Manager {
 public:
  bool ClaimConsent();  // whether he agreed; what a guest agreed to becomes his who signs in first
  void AskForConsent(std::function<void()> agreed);
  void ShowLoadingPopup();
  void OnReady();  // it listens now
  void ShowErrorPopup(std::function<void()> retry);
  void ShowTutorialPopup(const std::string& trigger);

  void OnStart() override;

 private:
  void OnToggled(bool on);
  Routine CoHideLoading();
  Routine CoShowTutorial();

  Template widget = field("widget"), sideAnimation = field("sideAnimation");
  Ref<Object> place = field("place"), view;
  Ref<IPopup> loading;
  double loadingSince = 0;  // real time
  bool isAsking = false;    // one question at a time
};

}  // namespace features::voice
