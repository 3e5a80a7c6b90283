/*
 * Registers previews that open sign-in steps and consent popups in the main scene, and a setting
 * that fills the profile model with sample data. Each preview looks at the name it is given and
 * returns false for one it doesn't know; otherwise the result is that of InMainScene, which gets
 * the work as a callback.
 */
#include "core/ControllersManager.h"
#include "core/names/PageId.h"
#include "core/phone/PhoneNumber.h"
#include "engine/ui/Preview.h"
#include "features/account/agreements/PersonalAgreementsPopupController.h"
#include "features/account/signin/AuthorizationController.h"
#include "models/GameData.h"
#include "models/ProfileModel.h"
#include "services/popups/ShowPopup.h"
#include "shell/ShellPreviews.h"
#include "shell/pages/IPageNavigator.h"

// For ./look: the steps of signing in by their names ("signin/LoginConfirmSMSCode"), and "consents", which the casino
// asks for. The pages themselves open as "page/Profile".
namespace features::account {
namespace {

const Preview::Known signin("signin", [](const std::string& name) {
  // Cuts off the seven characters of "signin/", so "signin/LoginConfirmSMSCode" is looked up as
  // "LoginConfirmSMSCode". A name without the prefix, or with an unknown step, leaves `step` empty
  // and opens nothing.
  auto step = name.starts_with("signin/") ? ParseEnum<SubPageId>(name.substr(7)) : std::nullopt;
  return step && InMainScene([step] {
           OpenPage(PageId::Login, {}, true);
           auto* page = GetController<AuthorizationController>();
           // Phone and email are filled in before the step changes, so that a step showing them
           // finds them there.
           page->Data.Phone = PhoneFormatHelper::GetPhoneNumber("291234567");
           page->Data.Email = "player@example.org";
           page->ChangeSubPage(*step);
         });
});

const Preview::Known consents("consents", [](const std::string& name) {
  // "consents/binding" shows the public contract alone; plain "consents" shows the three ways of
  // sending messages.
  bool isBinding = name == "consents/binding";
  return (isBinding || name == "consents") && InMainScene([isBinding] {
           auto* popup =
               dynamic_cast<PopupPersonalData*>(NeedController<IPopupManager>()->Show(PopupData::PersonalDataUpdate));
           if (isBinding) popup->Setup({TypeAgreement::PUBLIC_CONTRACT}, true);
           else popup->Setup({TypeAgreement::SMS, TypeAgreement::PUSH, TypeAgreement::EMAIL}, false);
         });
});

// The profile of somebody, for pages that need one.
const Preview::Setting profile("profile", [](const std::string& status) {
  // Writes straight into the shared model and marks it loaded. The status "none" means no email
  // and no subscription; any other text becomes the "vipStatus" of a subscription with a fixed end
  // and a period of 30 days.
  auto& held = *GetModel<ProfileModel>();
  held.IsLoaded = true;
  held.ProfileData.PhoneNumber = "375291234567";
  held.ProfileData.Email = status == "none" ? "" : "player@example.org";
  held.ProfileData.SubscribedToSms = true;
  if (status == "none") return;
  held.ProfileData.subscription.emplace(ReadRecord<UserSubscriptionData>(
      Json::Object({{"vipStatus", status}, {"endTime", "1830297600000"}, {"daysPeriod", "30"}})));
});

}  // namespace
}  // namespace features::account
