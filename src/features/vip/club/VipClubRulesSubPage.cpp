#include "features/vip/club/VipClubRulesSubPage.h"

#include "core/Analytic.h"
#include "core/IPlayer.h"
#include "core/names/SubPageId.h"
#include "services/text/MoneyText.h"
#include "services/text/TimeLib.h"
#include "shell/carousel/PagesCarousel.h"

namespace features::vip {
namespace {
const Component::Known<VipClubRulesSubPage> known;
const Component::Known<PayTableVipClubElement> element;
}  // namespace

void VipClubRulesSubPage::OnStart() {
  IPlayer::Changed.Subscribe(this, [this] { SetData({}); });
}

void VipClubRulesSubPage::Activate(const Param& param) {
  DefaultSubPage::Activate(param);
  from = param.Or(VipClubRuledParamData());
  bool explainsEarning = from.SubPageId == SubPageId::VipProgressInfo;
  if (earning) earning->SetActive(explainsEarning);
  if (reaching) reaching->SetActive(!explainsEarning);
  Show();
  Analytic::Send({"mq_vip_Club_Open_Rules", {{{"SubPageId", NameOf(from.SubPageId)}}}});
}

void VipClubRulesSubPage::SetData(std::optional<VipStatusPopupProgressData> fresh) {
  data = std::move(fresh);
  Show();
}

void VipClubRulesSubPage::Show() {
  for (auto* block : GetAllBelow<VipClubInfoPopupState>(Inactive::Include))
    if (data) block->SetData(from.VipStatus, *data);
    else block->Host()->SetActive(false);
}

void PayTableVipClubElement::SetText(const VipStatusProgressData& data) {
  const VipStatusConfigData* wanted = data.GetConfigByStatus(status);
  Host()->SetActive(wanted != nullptr);
  if (auto* panel = Get<HideableCarouselPage>()) panel->SetHide(!wanted);
  if (!wanted || !text) return;
  text->SetTerm("VipClubWanted");
  text->SetParameters(
      {wanted->MonthActivityDays, GetLocalizationDay(wanted->MonthActivityDays), MoneyText(wanted->MonthDepositSum)});
}

}  // namespace features::vip
