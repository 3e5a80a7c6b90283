#include "features/voice/VoiceControlPresenter.h"

#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "engine/files/Preferences.h"
#include "engine/scene/World.h"
#include "features/voice/VoiceController.h"
#include "services/popups/PopupUniversal.h"
#include "services/popups/ShowPopup.h"
#include "shell/menu/AnimatedMenu.h"

namespace features::voice {
namespace {

const Component::Known<VoiceControlPresenter> known;

constexpr const char* consent = "VoiceControlConsent";
// Whose it is. Nobody's: that is from before he could read that the casino gets his words.
constexpr const char* consentOf = "VoiceControlConsentOf";
constexpr const char* tutorialShown = "VoiceControlTutorialShown";
constexpr double minLoading = 2;  // seconds: shorter would only flash up

void Remember(const char* key) {
  Preferences::Shared().Set(key, 1);
  Preferences::Shared().Save();
}

}  // namespace

void VoiceControlPresenter::OnStart() {
  if (auto* controller = GetController<VoiceController>())
    controller->VoiceControlToggled.Subscribe(this, &VoiceControlPresenter::OnToggled);
}

void VoiceControlPresenter::OnToggled(bool on) {
  if (!on && loading) NeedController<IPopupManager>()->HidePopup(std::exchange(loading, nullptr));
  if (on == static_cast<bool>(view.Get())) return;
  if (!on) return view->Destroy();
  auto option = NeedController<VoiceController>()->DisplayOption();
  view = (option == VoiceControlDisplayOption::SideAnimation ? sideAnimation : widget).Build(place);
  if (auto* menu = World::Current().Find<shell::AnimatedMenu>()) menu->Hide();
}

// ---- before the first time

bool VoiceControlPresenter::ClaimConsent() {
  Preferences& preferences = Preferences::Shared();
  const std::string whose = preferences.GetText(consentOf), his = std::to_string(CurrentPlayer());
  if (whose == "0" && !IsDemo()) preferences.Set(consentOf, his);  // the guest who agreed has signed in
  return preferences.GetInt(consent) == 1 && (whose == his || whose == "0");
}

void VoiceControlPresenter::AskForConsent(std::function<void()> agreed) {
  if (ClaimConsent()) return agreed();
  if (std::exchange(isAsking, true)) return;
  auto agree = [agreed] {
    Preferences::Shared().Set(consentOf, std::to_string(CurrentPlayer()));
    Remember(consent);
    agreed();
  };
  auto* popup = ShowPopup(PopupData::Universal, "VoiceControl_consent_title", "VoiceControl_consent_description",
                          {"VoiceControl_action_agree", agree}, PopupButton{"VoiceControl_action_cancel"});
  WhenPopupGone(popup, WhileAlive(this, [this] { isAsking = false; }));
}

// ---- while it loads

void VoiceControlPresenter::ShowLoadingPopup() {
  auto* popups = GetController<IPopupManager>();
  if (loading || !popups) return;
  loadingSince = Time().real;
  loading = popups->Show(PopupData::VoiceControlLoading);
  loading->EnableButton(0, false);
  loading->AddButtonCallback(1, [] { NeedController<VoiceController>()->SetVoiceControlEnabled(false); });
}

void VoiceControlPresenter::OnReady() {
  if (loading) CoHideLoading();
  else CoShowTutorial();
}

Routine VoiceControlPresenter::CoHideLoading() {
  co_await RealSeconds(std::max(0.0, loadingSince + minLoading - Time().real));
  if (loading) NeedController<IPopupManager>()->HidePopup(std::exchange(loading, nullptr));
  CoShowTutorial();
}

Routine VoiceControlPresenter::CoShowTutorial() {
  if (Preferences::Shared().GetInt(tutorialShown)) co_return;
  co_await RealSeconds(1);
  auto* controller = GetController<VoiceController>();
  // The next time.
  if (!controller->IsVoiceControlEnabled() || NeedController<IPopupManager>()->CurrentPopup()) co_return;
  Remember(tutorialShown);
  ShowTutorialPopup("first_enable");
}

void VoiceControlPresenter::ShowTutorialPopup(const std::string& trigger) {
  auto* popups = GetController<IPopupManager>();
  if (!popups) return;
  Analytic::Send({"voice_tutorial_shown", {{"trigger", trigger}}});
  IPopup* popup = popups->Show(PopupData::VoiceControlTutorial);
  popup->EnableButton(1, false);  // there is nothing to refuse
  WhenPopupGone(popup, [since = Time().real] {
    Analytic::Send({"voice_tutorial_closed", {{"view_duration_sec", static_cast<int>(Time().real - since)}}});
  });
}

// ---- when it doesn't work

void VoiceControlPresenter::ShowErrorPopup(std::function<void()> retry) {
  if (std::exchange(isAsking, true)) return;
  auto* popup = ShowPopup(PopupData::Universal, "VoiceControl_error_title", "VoiceControl_error_description",
                          {"VoiceControl_action_retry", std::move(retry)}, PopupButton{"VoiceControl_action_cancel"});
  WhenPopupGone(popup, WhileAlive(this, [this] { isAsking = false; }));
}

}  // namespace features::voice
