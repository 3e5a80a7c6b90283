#include "features/vip/club/VipBonusProgressSubPage.h"

#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "engine/base/Lists.h"
#include "features/vip/VipLooks.h"
#include "models/GameData.h"

namespace features::vip {
namespace {
const Component::Known<VipClubInfoPopupState> state;
const Component::Known<VipBonusProgressSubPage> known;
}  // namespace

void VipClubInfoPopupState::SetData(VipStatus status, const VipStatusPopupProgressData& data) {
  bool isMine = Contains(statuses, status), isEmpty = data.BonusPackItem.empty();
  Host()->SetActive(isMine);
  if (!isMine) return;
  if (topBackground) {
    float alpha = topBackground->GetAlpha();
    topBackground->SetColor(ColorOf(status));
    topBackground->SetAlpha(alpha);
  }
  if (empty) empty->SetActive(isEmpty);
  if (contents) contents->SetActive(!isEmpty);
  if (packs) packs->SetData(data.BonusPackItem);
  if (daily) daily->SetData(data.UserDailySumBets);
  if (tables) tables->SetData(data);
}

void VipBonusProgressSubPage::OnStart() {
  vip = GetController<VipManager>();
  if (vip) vip->VipUpdated.Subscribe(this, &VipBonusProgressSubPage::Show);
}

void VipBonusProgressSubPage::Activate(const Param& param) {
  DefaultSubPageWithTab::Activate(param);
  if (!vip) vip = GetController<VipManager>();
  loadingContent->Ask(WhileAlive(this, [this] { Ask(); }));
  Analytic::Send({"mq_vip_Club_Open_Page", {{{"SubPageId", NameOf(subPage)}}}});
}

void VipBonusProgressSubPage::Ask() {
  vip->GetPopupProgress(WhileAlive(this,
                                   [this](const VipStatusPopupProgressData& fresh) {
                                     data = fresh;
                                     Show();
                                     loadingContent->Arrive();
                                     RaiseOnLoadDataTab(this);
                                   }),
                        WhileAlive(this, [this] { loadingContent->Fail(); }));
}

void VipBonusProgressSubPage::Show() {
  if (!data) return;
  VipStatus status = vip->GetVipStatus();
  const auto& subscription = GetModel<ProfileModel>()->ProfileData.subscription;
  bool hasCard = status != VipStatus::None && subscription;
  if (card) card->Host()->SetActive(hasCard);
  if (card && hasCard) card->Show(*subscription);
  if (noCard) noCard->SetActive(!hasCard);
  for (auto* each : GetAllBelow<VipClubInfoPopupState>(Inactive::Include)) each->SetData(status, *data);

  bool knowsNext = data->NextMonthVipStatus && *data->NextMonthVipStatus != VipStatus::None;
  if (next) next->SetActive(knowsNext);
  if (knowsNext && nextIcon) nextIcon->SetPictureName(EmblemOf(*data->NextMonthVipStatus));
  if (knowsNext && nextName) nextName->SetTerm("VipStatus_" + NameOf(*data->NextMonthVipStatus));
}

}  // namespace features::vip
