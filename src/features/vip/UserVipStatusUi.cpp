#include "features/vip/UserVipStatusUi.h"

#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/market/CountryContainer.h"
#include "core/names/PageId.h"
#include "core/names/SubPageId.h"
#include "engine/data/Localization.h"
#include "models/GameData.h"
#include "play/GamesManager.h"
#include "services/popups/PopupManager.h"
#include "shell/pages/VariantPageController.h"
#include "shell/popups/ReadyPopups.h"

namespace features::vip {
namespace {

const Component::Known<UserVipStatusUi> widget;
const Component::Known<VipStatusPopup> popup;
const Component::Known<UserWheelMultiplierUi> multiplier;

const std::optional<UserSubscriptionData>& Subscription() { return GetModel<ProfileModel>()->ProfileData.subscription; }

}  // namespace

void UserVipStatusUi::OnStart() {
  Ref(Get<Button>())->Clicked.Subscribe(this, &UserVipStatusUi::OnClick);
  if (auto* variants = GetController<VariantPageController>())
    variants->RegisterPopupIdInLinkedPage(popupId, PageId::VipPrivilege);  // the card follows the design of the page
  auto* vip = GetController<VipManager>();
  if (!vip) return Host()->SetActive(false);
  vip->VipUpdated.Subscribe(this, &UserVipStatusUi::Show);
  vip->VipReset.Subscribe(this, &UserVipStatusUi::Show);
  IPlayer::Current->DemoUpdated.Subscribe(this, [this](bool) { Show(); });
  Show();
}

void UserVipStatusUi::Show() {
  VipStatus status = IsDemo() ? VipStatus::None : NeedController<VipManager>()->GetVipStatus();
  Host()->SetActive(status != VipStatus::None);
  if (status == VipStatus::None) return;
  bool isPicture = CountryContainer::Current().vipParams.useIconInTopPanel;
  emblem->Host()->SetActive(isPicture);
  emblem->SetPictureName(MarketPicture(status, &core::VipSpriteData::vipSprite2D));
  letters->Host()->SetActive(!isPicture);
  letters->SetText(TitleOf(status));
  letters->SetColor(ColorOf(status));
  if (date) date->SetText(Subscription() ? TitleOf(status) + "\n" + EndDateOf(*Subscription()) : "");
}

void UserVipStatusUi::OnClick() {
  Analytic::Send({"mq_vip_show"});
  auto open = [] { OpenPage(PageId::VipPrivilege); };
  auto* variants = GetController<VariantPageController>();
  if (!variants || variants->GetIdVariantPage(PageId::VipPrivilege) < 0) return open();
  variants->OpenVariantPagePopup(PageId::VipPrivilege, {open, WhileAlive(this, [this] { ShowCard(); })});
}

void UserVipStatusUi::ShowCard() {
  auto* popups = GetController<PopupManager>();
  if (!popups || !Subscription()) return;
  popups->Show(std::string_view(popupId))->UpdateData(*Subscription());
  NeedController<VipManager>()->GetVipStatusDataFromServer();
}

void VipStatusPopup::UpdateData(const Param& data) {
  const auto* subscription = data.Get<UserSubscriptionData>();
  if (!subscription) return;
  bool isSimple = CountryContainer::Current().vipParams.useSimpleImageInPopup;
  VipStatus status = ParseEnum<VipStatus>(subscription->VipStatus).value_or(VipStatus::None);
  if (card) card->Show(*subscription);
  if (card && isSimple) card->Host()->SetActive(false);
  if (emblem) emblem->Host()->SetActive(isSimple && status != VipStatus::None);
  if (emblem && status != VipStatus::None)
    emblem->SetPictureName(MarketPicture(status, &core::VipSpriteData::vipSpritePopup));
  Localization& words = Localization::Instance();
  UpdateTitle(words.GetTranslation("VipClub"));
  UpdateMainText("");
  UpdateButtonText(0, words.GetTranslation(status >= VipStatus::GOLD ? "RenewalTerms" : "Levelup"));
  UpdateButtonText(1, words.GetTranslation("Close"));
  AddButtonCallback(0, [] { OpenPage(PageId::VipPrivilege, SubPageId::VipGetStatusInfo); });
}

void UserWheelMultiplierUi::OnStart() {
  if (auto* vip = GetController<VipManager>()) {
    vip->VipUpdated.Subscribe(this, &UserWheelMultiplierUi::Show);
    vip->VipReset.Subscribe(this, &UserWheelMultiplierUi::Show);
  }
  Show();
}

int UserWheelMultiplierUi::GetMultiplier() {
  const auto& kinds = GetModel<ProfileModel>()->ProfileData.WheelOfFortuneBonusTypes;
  auto found = std::ranges::find(kinds, WheelOfFortuneBonusType::EXPIRING_BETS_SUM, &WheelOfFortuneBonusTypes::Type);
  return found == kinds.end() ? 1 : ReadWhole(found->Config()["bonus_count"], 1);
}

void UserWheelMultiplierUi::Show() {
  auto* vip = GetController<VipManager>();
  bool hasStatus = vip && vip->GetVipStatus() != VipStatus::None;
  Host()->SetActive(hasStatus);
  if (!text) return;
  text->SetText("X" + std::to_string(GetMultiplier()));
  if (hasStatus) text->SetColor(ColorOf(vip->GetVipStatus()));
}

}  // namespace features::vip
