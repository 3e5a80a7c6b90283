#include "features/vip/club/VipClubRulesSubPage.h"

#include "core/Analytic.h"
#include "services/text/NumberFormatHelper.h"
#include "services/text/TimeLib.h"

namespace features::vip {
namespace {
const Component::Known<VipClubRulesSubPage> known("VipClubRulesSubPage");
const Component::Known<PayTableVipClubElement> element("PayTableVipClubElement");
}  // namespace

void VipClubRulesSubPage::Activate(const Param& param) {
  DefaultSubPage::Activate(param);
  auto from = param.Or(VipClubRuledParamData());
  bool explainsEarning = from.SubPageId == SubPageId::VipProgressInfo;
  if (earning) earning->SetActive(explainsEarning);
  if (reaching) reaching->SetActive(!explainsEarning);
  Analytic::Send({"mq_vip_Club_Open_Rules", {{{"SubPageId", NameOf(from.SubPageId)}}}});
}

void VipClubRulesSubPage::SetData(VipStatus status, const VipStatusPopupProgressData& data) {
  for (auto* block : GetAllBelow<VipClubInfoPopupState>(Inactive::Include)) block->SetData(status, data);
}

void PayTableVipClubElement::SetText(const VipStatusProgressData& data) {
  const VipStatusConfigData* wanted = data.GetConfigByStatus(status);
  Host()->SetActive(wanted != nullptr);
  if (!wanted || !text) return;
  text->SetTerm("VipClubWanted");
  text->SetParameters({wanted->MonthActivityDays, GetLocalizationDay(wanted->MonthActivityDays),
                       NumberFormatHelper::Instance().GetCurrencyOptionalFormat(wanted->MonthDepositSum)});
}

}  // namespace features::vip
