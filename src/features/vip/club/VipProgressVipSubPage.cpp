#include "features/vip/club/VipProgressVipSubPage.h"

#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/time/ServerClock.h"
#include "engine/base/Ratio.h"
#include "features/vip/club/VipClubRulesSubPage.h"
#include "features/vip/club/VipTableSubPage.h"
#include "services/text/MoneyText.h"
#include "services/text/TimeLib.h"
#include "shell/variants/DistributorHaveVariantPage.h"

namespace features::vip {
namespace {
const Component::Known<VipStatusCardPrefab> card;
const Component::Known<VipProgressVipSubPage> known;

// A requirement of nothing is met.
void ShowBar(Slider* bar, const Decimal& done, const Decimal& wanted) {
  if (bar) bar->SetValueSilently(wanted > 0 ? Ratio(done, wanted) : 1);
}
}  // namespace

VipStatus VipStatusCardPrefab::GetNextMonthVipStatus(const VipStatusProgressData& data) {
  VipStatus next = VipStatus::BRONZE;
  for (const VipStatusConfigData& one : data.Config) {
    bool earned =
        data.CurrentMonthActivityDays >= one.MonthActivityDays && data.CurrentMonthDepositSum >= one.MonthDepositSum;
    if (earned && one.Status && *one.Status > next) next = *one.Status;
  }
  return next;
}

void VipStatusCardPrefab::Set(const VipStatusProgressData& data) {
  const VipStatusConfigData* wanted = data.GetConfigByStatus(status);
  Host()->SetActive(wanted != nullptr);
  if (!wanted) return;
  bool asks = wanted->MonthActivityDays > 0 || wanted->MonthDepositSum > 0;
  if (requirements) requirements->SetActive(asks);
  if (free) free->SetActive(!asks);
  if (met) met->Set(data, status);
  if (days) {
    days->SetTerm("VipClubDays");
    days->SetParameters({std::min(data.CurrentMonthActivityDays, wanted->MonthActivityDays), wanted->MonthActivityDays,
                         GetLocalizationDay(wanted->MonthActivityDays)});
  }
  if (bets) {
    bets->SetTerm("VipClubBets");
    bets->SetParameters({AmountText(std::min(data.CurrentMonthDepositSum, wanted->MonthDepositSum)),
                         MoneyText(wanted->MonthDepositSum)});
  }
  ShowBar(daysBar, data.CurrentMonthActivityDays, wanted->MonthActivityDays);
  ShowBar(betsBar, data.CurrentMonthDepositSum, wanted->MonthDepositSum);
  if (nextMonth) nextMonth->SetActive(GetNextMonthVipStatus(data) == status);
  bool falls = status < GetController<VipManager>()->GetVipStatus();
  if (nextMonth) nextMonth->Get<Image>()->SetColor(Color::Parse(falls ? "#6B5591" : "#17A65A"));
  DateTime today = ServerNow().ToLocal();
  if (!since) return;
  since->SetTerm("VipClubSince");
  since->SetParameters({DateTime(today.Year(), today.Month(), 1).AddMonths(1).Text("dd.MM.yyyy")});
}

void VipProgressVipSubPage::Activate(const Param& param) {
  DefaultSubPageWithTab::Activate(param);
  awaited->Ask(WhileAlive(this, [this] { Ask(); }));
  Analytic::Send({"mq_vip_Club_Open_Page", {{{"SubPageId", NameOf(subPage)}}}});
}

void VipProgressVipSubPage::Ask() {
  GetController<VipManager>()->GetProgress(WhileAlive(this, [this](const VipStatusProgressData& data) { Show(data); }),
                                           WhileAlive(this, [this] { awaited->Fail(); }));
}

void VipProgressVipSubPage::Show(const VipStatusProgressData& data) {
  const Object* page = GetInParents<VariantPage>()->Host();  // its rules name the requirements too
  for (auto* card : GetAllBelow<VipStatusCardPrefab>(Inactive::Include)) card->Set(data);
  VipStatus mine = GetController<VipManager>()->GetVipStatus();
  for (auto* sign : GetAllBelow<ItsMeVipContainer>(Inactive::Include)) sign->SetActiveByStatus(mine);
  for (auto* line : page->GetAllBelow<PayTableVipClubElement>(Inactive::Include)) line->SetText(data);
  if (howToObtain) {
    howToObtain->Init();  // a status that the casino asks nothing for has no panel
    howToObtain->Host()->SetActive(howToObtain->PageAmount() > 0);
  }
  awaited->Arrive();
  RaiseOnLoadDataTab(this);
}

}  // namespace features::vip
