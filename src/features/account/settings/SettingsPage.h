#pragma once
#include <string>

#include "api/Asking.h"
#include "engine/ui/Button.h"
#include "engine/ui/Toggle.h"
#include "features/account/agreements/AgreementConditionsController.h"
#include "shell/loading/LoadingOverlay.h"
#include "shell/pages/DefaultPage.h"
#include "shell/settings/FullAnimationNode.h"

namespace features::account {

// Sound, vibration, look and language of this device; the player's consents; leaving for a while or for good.
class SettingsPage : public DefaultPage {
 public:
  void Activate(const Param& param) override;

  void OnCreate() override;
  void OnStart() override;

 private:
  void SetVisualization();
  void OnMusicOnOff(bool on);
  void OnSoundEffectsOnOff(bool on);
  void OnVibrationOnOff(bool on);
  void OnFullAnimationOnOff(bool on);
  void SendStartAnalytics();

  void UpdatePersonalAgreements();
  void Say(const char* term);
  void OnAgreementStateChange(TypeAgreement type, bool state);
  void Change(TypeAgreement type, bool state);
  void OnDeleteAccount();
  struct AtStake;
  void Confirm(const std::string& reason, const std::string& comment, const AtStake& read);
  using DefaultPage::Deactivate;
  void Deactivate(const std::string& reason, const std::string& comment);
  void Close(const std::string& reason, const std::string& comment, const Choice& consents);
  static void Leave();

  Ref<Toggle> toggleMusic = field("toggleMusic"), toggleSoundEffects = field("toggleSoundEffects"),
              toggleVibration = field("toggleVibration"), toggleFullAnimation = field("toggleFullAnimation"),
              toggleFullScreen = field("togglefullScreen");
  Ref<Button> exitButton = field("exitButton"), deleteAccount = field("deleteAccount");
  Ref<Object> night = field("night"), languages = field("ContentLanguale");
  Ref<Text> lookHeading = field("lookHeading");
  Ref<Object> notSaved = field("notSaved"), loading = field("loading");
  Ref<AgreementConditionsController> agreements = field("agreementConditionsController");
  Ref<LoadingOverlay> overlay = field("overlay");
  FullAnimationNode animations;
  Order leaving{this};
};

}  // namespace features::account
