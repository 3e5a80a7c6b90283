/*
 * Shows the account's data and lets the player change his subscriptions and password. `Refresh`
 * asks for the profile; `UpdateData` fills the fields when the page hands it over, and `ShowState`
 * decides between the loading sign and the data. The flags `hasFailed`, `isBlank` and
 * `isWaitResponse` carry the state between these calls, so they must be set before the methods
 * that read them. `ProfileProgress` stands apart and follows the model by itself.
 */
#include "features/account/profile/ProfileView.h"

#include "core/Analytic.h"
#include "core/market/CountryContainer.h"
#include "core/names/PageId.h"
#include "core/time/DateTimeExtensions.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "lobby/interfaces/LobbyInterfaces.h"
#include "models/GameData.h"
#include "services/theme/Themed.h"
#include "shell/pages/IPageNavigator.h"
#include "shell/widgets/ButtonStates.h"

namespace features::account {
namespace {

const Component::Known<ProfileView> known;
const Component::Known<ProfileProgress> progress;

}  // namespace

void ProfileView::OnCreate() {
  attachEmail->Clicked.Subscribe(this, [] { OpenPage(PageId::AttachEmail); });
  changePass->Clicked.Subscribe(this, [this] { ToChangePass(true); });
  cancel->Clicked.Subscribe(this, [this] { ToChangePass(false); });
  saveNewPass->Clicked.Subscribe(this, &ProfileView::OnChangePass);
  for (const auto& one : {oldPassword, newPassword}) one->Changed.Subscribe(this, &ProfileView::SetSave);
  smsSubscription->Changed.Subscribe(
      this, [this](bool on) { Subscribe(smsSubscription, &ProfileProxy::SetSmsSubscription, on); });
  emailSubscription->Changed.Subscribe(
      this, [this](bool on) { Subscribe(emailSubscription, &ProfileProxy::SetEmailSubscription, on); });
  tutorialToggle->Changed.Subscribe(this, &ProfileView::OnTutorialToggle);
  // A change of password that was under way is answered to nobody: the next player must find the button awake.
  IPlayer::Changed.Subscribe(this, [this] {
    // Cleared first, because `ToChangePass` reaches `SetSave`, which keeps the button asleep while
    // this is set.
    isWaitResponse = false;
    ToChangePass(false);
  });
}

// A link may lead here before the client's first frame, so the proxies are made as late as this.
void ProfileView::Refresh() {
  if (!proxy) {
    proxy.emplace();
    passwords.emplace();
  }
  // Cleared before `ToChangePass`, whose call to `ShowState` then shows the loading sign again if
  // no profile is known.
  hasFailed = false;
  ToChangePass(false);
  Say({});
  // Only a failure is handled here. A profile that arrives updates the model, and the page passes
  // it to `UpdateData`.
  proxy->GetProfileData({}, WhileAlive(this, [this] {
                          hasFailed = true;
                          ShowState();
                          Say("ProfileNotLoaded");
                        }));
}

void ProfileView::UpdateData(const ProfileData& profile) {
  userId->SetParameters({IPlayer::Current->UserId()});
  clientVersion->SetText(CountryContainer::Current().version.appVersion);
  bool hasEmail = !profile.Email.empty();
  email->SetText(profile.Email);
  email->Host()->SetActive(hasEmail);
  attachEmail->Host()->SetActive(!hasEmail);
  // Without an address the password can't be changed here, so the whole block around the button is
  // hidden.
  changePass->Host()->Parent()->SetActive(hasEmail);
  phone->SetText(PhoneFormatHelper::GetFormatPhoneNumber(profile.PhoneNumber));
  // Set silently: otherwise `Changed` would send the casino's own values back to it as if the
  // player had chosen them.
  smsSubscription->SetOnSilently(profile.SubscribedToSms);
  emailSubscription->SetOnSilently(profile.SubscribedToEmail);
  emailSubscription->SetInteractable(hasEmail);
  if (auto* tutorial = FindController<lobby::ITutorialManager>())
    tutorialToggle->SetOnSilently(tutorial->IsActiveTutorial());
  UpdateUi(profile.subscription);
  ShowState();
}

// A member whose data haven't come yet sees that they are on their way, not that he has none.
void ProfileView::ShowState() {
  bool isKnown = IsDemo() || GetModel<ProfileModel>()->IsLoaded;
  loading->SetActive(!isKnown && !hasFailed);
  // The data come back only on the step from unknown to known, and not over an open password form.
  // If the profile was known before, an update leaves the visibility as `ToChangePass` set it.
  if (!isKnown) userInfo->SetActive(false);
  else if (isBlank) userInfo->SetActive(!changePassword->IsActive());
  isBlank = !isKnown;
}

// ---- consents to messages

// The switch shows what the casino knows: it goes back when the casino refuses.
void ProfileView::Subscribe(const Ref<Toggle>& toggle, Subscription send, bool on) {
  // Asleep until the answer, so that two choices from one switch can't be under way together.
  toggle->SetInteractable(false);
  Say({});
  auto end = [this, toggle](bool shown, std::string_view term) {
    toggle->SetInteractable(true);
    toggle->SetOnSilently(shown);
    Say(term);
  };
  (*proxy.*send)(on,
                 WhileAlive(this,
                            [this, end, on] {
                              // The profile is asked for again, so that the model learns of the
                              // change and the next `UpdateData` doesn't set the switch back.
                              end(on, "");
                              proxy->GetProfileData({});
                            }),
                 WhileAlive(this, [end, on] { end(!on, "ProfileNotSaved"); }));
}

void ProfileView::OnTutorialToggle(bool on) {
  if (auto* tutorial = FindController<lobby::ITutorialManager>()) tutorial->SetActiveTutor(on);
  Analytic::Send({"mq_tutorial_manual_toggle", {{"mq_on", on}}});
}

// ---- the VIP club

void ProfileView::UpdateUi(const std::optional<UserSubscriptionData>& subscription) {
  // No subscription, or a status that has no colour in the list, counts as no VIP: the holder is
  // hidden and the frame gets the default colour.
  auto colors = std::ranges::find_if(
      vipColors, [&](const auto& one) { return subscription && one.first == subscription->VipStatus; });
  bool isVip = colors != vipColors.end();
  vipDataHolder->SetActive(isVip);
  vipFrame->SetColor(Color::Parse(isVip ? colors->second : "#8A5CF0"));
  if (!isVip) return;
  vipIcon->SetPictureName("vip/" + Lower(subscription->VipStatus));
  vipNameText->SetTerm("VipStatus_" + subscription->VipStatus);
  bool isForever = subscription->DaysPeriodType() == DaysPeriodEnumType::Forever;
  vipDateText->SetTerm(isForever ? "VipTopTo_forever" : "VipTopTo");
  vipDateText->SetParameters({GetTimeSince1970(subscription->EndTime).Text("dd.MM.yyyy")});
}

// ---- the password

void ProfileView::ToChangePass(bool on) {
  // `ShowState` has to come after both: it reads whether the password form is active, and hides
  // the data again if the profile isn't known yet.
  userInfo->SetActive(!on);
  changePassword->SetActive(on);
  ShowState();
  // Emptied on the way in and on the way out, so no typed password stays behind. `SetSave`
  // follows, as it judges the button by these fields.
  for (const auto& one : {oldPassword, newPassword}) one->ResetField();
  SetSave();
  if (!on) return;
  oldPassword->Field()->Activate();
  Analytic::Send({"mq_open_page_change_password"});
}

void ProfileView::SetSave() {
  bool isComplete = !oldPassword->Value().empty() && !newPassword->Value().empty();
  ShowReady(saveNewPass, Term("PasswordSave"), isComplete ? "" : Term("PasswordMissing"));
  // Comes after `ShowReady`, so that filled fields can't wake the button while an answer is
  // awaited.
  if (isWaitResponse) saveNewPass->SetInteractable(false);
}

void ProfileView::OnChangePass() {
  // Only the new password is checked here; whether the old one is right is for the casino to say.
  if (!newPassword->Check()) return;
  for (const auto& one : {oldPassword, newPassword}) one->HideErrorText();
  isWaitResponse = true;
  SetSave();
  auto end = [this] {
    isWaitResponse = false;
    SetSave();
  };
  auto changed = WhileAlive(this, [this, end] {
    // Waiting ends before the form closes, and `Say` comes last to tell of the success on the
    // account view.
    end();
    ToChangePass(false);
    Say("PasswordChanged", true);
    Analytic::Send({"mq_change_password_success"});
  });
  auto refused = WhileAlive(this, [this, end](const Refusal& refusal) {
    end();
    // This one term is shown at the new password. Every other refusal, whatever its cause, appears
    // at the old one.
    bool isNewOne = refusal.term == "NetworkError11";  // it doesn't fit the rules
    (isNewOne ? newPassword : oldPassword)->ShowErrorText(refusal.term);
  });
  passwords->ChangePassword(oldPassword->Value(), newPassword->Value(), changed, refused);
}

void ProfileView::Say(std::string_view term, bool isGood) {
  // An empty term hides the message, which is how `Refresh` and `Subscribe` clear an earlier one.
  message->SetTerm(term);
  message->Need<services::Themed>()->SetLook(isGood ? "good" : "error");
  message->Host()->SetActive(!term.empty());
}

// ---- what is missing

void ProfileProgress::OnStart() {
  GetModel<ProfileModel>()->ModelUpdated.Subscribe(this, &ProfileProgress::Show);
  // The model may have been loaded before the subscription, so the first state is shown without
  // waiting for an update.
  Show();
}

void ProfileProgress::Show() {
  auto* profile = GetModel<ProfileModel>();
  // Until the profile is loaded an empty address proves nothing, so the reminder stays hidden.
  progressRoot->SetActive(profile->IsLoaded && profile->ProfileData.Email.empty());
  // The figure is the fixed `defaultPercent`; it isn't worked out from the profile.
  text->SetParameters({std::to_string(defaultPercent) + "%"});
}

}  // namespace features::account
