/*
 * Offers the ways to reach the support and switches between two sets of them, the standard one and
 * that of a super VIP. OnCreate ties the buttons to their actions; UpdateData decides which are
 * seen. It runs at the start, at each opening and when the profile or the remote values change,
 * and works everything out anew, so repeated calls do no harm.
 */
#include "features/account/support/SupportPage.h"

#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "core/RemoteConfig.h"
#include "core/names/PageId.h"
#include "engine/base/Format.h"
#include "engine/data/Localization.h"
#include "models/GameData.h"
#include "models/ProfileModel.h"
#include "services/device/SupportService.h"
#include "services/popups/ShowPopup.h"
#include "shell/menu/SupportChat.h"
#include "shell/pages/VariantPageController.h"

namespace features::account {
namespace {

const Component::Known<SupportPage> known;

// "+375 (29) 123-45-67"; a number of another length as it is.
std::string PhoneFormat(const std::string& number) {
  // 375291234567 is cut into 375, 29, 123, 45 and 67. Characters are counted, not digits: a number
  // that brings its own plus has 13 and stays as it is.
  if (number.size() != 12) return number;
  auto part = [&](size_t from, size_t count) { return number.substr(from, count); };
  return "+" + part(0, 3) + " (" + part(3, 2) + ") " + part(5, 3) + "-" + part(8, 2) + "-" + part(10, 2);
}

}  // namespace

void SupportPage::OnCreate() {
  DefaultPage::OnCreate();
  // Takes plain functions, so a lambda passed here can't capture anything; what needs the page is
  // subscribed on its own below.
  auto on = [this](const Ref<Button>& button, void (*open)()) { button->Clicked.Subscribe(this, open); };
  on(call, &SupportService::OpenSupportDial);
  on(vipCall, &SupportService::OpenVipDial);
  on(viber, &SupportService::OpenViber);
  on(whatsApp, &SupportService::OpenWhatsApp);
  on(telegram, &SupportService::OpenTelegram);
  on(letter, [] { SupportService::SendEmail(false); });
  popUpInfo->Clicked.Subscribe(this, &SupportPage::OnClickPopup);
  chat->Clicked.Subscribe(this, &SupportPage::OpenChat);
}

void SupportPage::OnStart() {
  GetModel<ProfileModel>()->ModelUpdated.Subscribe(this, &SupportPage::UpdateData);
  if (auto* remote = GetController<RemoteConfig>())  // which names the chat
    remote->RemoteValuesReceived.Subscribe(this, &SupportPage::UpdateData);
  if (SupportService::IsKnown("SuperVip_Tel")) textTel->SetText(PhoneFormat(Term("SuperVip_Tel")));
  // Covers what arrived before the subscriptions above.
  UpdateData();
}

void SupportPage::Activate(const Param& param) {
  DefaultPage::Activate(param);
  UpdateData();
}

bool SupportPage::IsSuperVip() const {
  auto* variants = GetController<VariantPageController>();
  // Without the controller the club counts as present; with it, variant 0 means that there is
  // none.
  bool hasClub = !variants || variants->GetIdVariantPage(PageId::VipPrivilege) != 0;
  bool hasContact = SupportService::IsKnown("SuperVip_Tel") || SupportService::IsKnown("SuperVip_Page");
  // In demo mode the standard ways are shown, whatever the profile says.
  return hasClub && hasContact && !IsDemo() && GetModel<ProfileModel>()->ProfileData.SuperVipData;
}

void SupportPage::UpdateData() {
  bool isSuperVip = IsSuperVip();
  standard->SetActive(!isSuperVip);
  superVipSupport->SetActive(isSuperVip);
  // The chat doesn't depend on the super VIP state, only on being offered.
  chat->Host()->SetActive(SupportChat::IsOffered());
}

void SupportPage::OnClickPopup() {
  const auto& vip = GetModel<ProfileModel>()->ProfileData.SuperVipData;
  // The profile may have changed since the button came into sight, and without this data there is
  // no end date to show.
  if (!vip) return;
  std::string text = Term("SuperVip_PopUp_MainText2");
  // The popup opens without a main text and gets it afterwards, with the end date put in; if none
  // was opened, there is nothing to fill.
  if (IPopup* popup = ShowPopup(PopupData::SuperVipSupportInfo, "SuperVip_PopUp_Title", "", {"Close"}))
    popup->UpdateMainText(Format(text, vip->EndTime.Text("dd.MM.yyyy")));
}

void SupportPage::OpenChat() {
  SupportChat::Open(this);
  Analytic::Send({"mq_support_open_chat"});
}

}  // namespace features::account
