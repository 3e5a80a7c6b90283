#include "features/piggybank/PiggyBankPage.h"

#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "engine/base/Ratio.h"
#include "engine/data/Localization.h"
#include "features/turbo/TurboGameManager.h"
#include "models/AllMoney.h"
#include "models/GameData.h"
#include "models/PlayerBalanceModel.h"
#include "services/audio/AudioManager.h"
#include "services/popups/ShowPopup.h"
#include "services/text/MoneyText.h"
#include "services/theme/ColorThemeManager.h"
#include "shell/pages/IPageNavigator.h"

namespace features::piggybank {
namespace {

const Component::Known<PiggyBankPage> known;
const Action::Known breakIt("Break", &PiggyBankPage::Break), close("Close", &PiggyBankPage::Close);

// The game below may run faster.
void KeepNormalSpeed(bool on) {
  if (auto* turbo = GetController<turbo::TurboGameManager>()) turbo->SetSlowDown(on);
}

// The casino may word it otherwise by night.
const char* MissingTerm() {
  constexpr const char* night = "PiggyBank5_Night";
  const auto* themes = GetController<ColorThemeManager>();
  return themes && themes->IsNightTheme() && Localization::Instance().FindTranslation(night) ? night : "PiggyBank5";
}

}  // namespace

void PiggyBankPage::OnStart() {
  piggy = GetController<PiggyBankController>();
  if (!piggy) return;
  piggy->Changed.Subscribe(this, &PiggyBankPage::Show);
  auto again = [this] { Show(piggy->Data()); };
  Localization::Instance().Changed.Subscribe(this, again);
  if (auto* themes = GetController<ColorThemeManager>()) themes->ColorThemeChange.Subscribe(this, again);
}

void PiggyBankPage::Activate(const Param& param) {
  if (IsDemo()) return OpenSignIn();  // a link leads everybody here
  DefaultPage::Activate(param);
  KeepNormalSpeed(true);
  if (!piggy) return;
  Analytic::Send({"mq_open_page_piggybank"});
  ShowState(false);
  piggy->GetPiggyBalanceTransaction();
}

void PiggyBankPage::Deactivate() {
  if (std::exchange(waitsForPickup, false)) piggy->GetPiggyBalanceTransaction();  // the next one has begun
  bursting.Stop();
  if (isActive) KeepNormalSpeed(false);
  DefaultPage::Deactivate();
}

void PiggyBankPage::ShowState(bool isBroken) {
  waitsForPickup = isBroken;
  if (whole) whole->SetActive(!isBroken);
  if (motion) motion->Rewind("strike");
  if (broken) broken->SetActive(isBroken);
  if (!isBroken) Show(piggy->Data());
}

void PiggyBankPage::Show(const PiggyBalanceData& data) {
  if (waitsForPickup || piggy->IsBreaking()) return;  // the money on the screen is the one that is paid
  NumberFormatHelper& amounts = NumberFormatHelper::Instance();
  Decimal inside = amounts.TrimToFloor(data.Balance);
  bool isFull = piggy->IsFull();
  if (sum) sum->SetText(MoneyText(inside));
  if (info) {
    info->SetTerm(isFull ? "PiggyBank2" : MissingTerm());
    info->SetParameters({MoneyText(isFull ? data.MaxBalance : data.WithdrawalMinAmount - inside)});
  }
  if (rules) {
    rules->SetTerm("PiggyBank7");
    rules->SetParameters({MoneyText(data.WithdrawalMinAmount), MoneyText(data.InitialAmount)});
  }
  if (bar) {
    bar->Host()->SetActive(!isFull);  // it gives way to the button
    bar->SetValueSilently(isFull ? 1 : Ratio(data.Balance, data.WithdrawalMinAmount));
  }
  if (!breakButton) return;
  breakButton->Host()->SetActive(isFull);
  breakButton->NeedBelow<Text>(Inactive::Include)->SetParameters({MoneyText(inside)});
}

void PiggyBankPage::Break() {
  if (motion) motion->Play("shake");
  Decimal before = AllMoney();
  auto broken = [this, before](std::optional<Decimal> amount) {
    if (!amount) return Show(piggy->Data());
    if (isActive) bursting = CoBreak(before, *amount);
    else PiggyBankController::TellPaid(*amount);
  };
  piggy->BreakPiggyTransaction(WhileAlive(this, broken), breakButton);
}

// The money was paid already. First the hammer breaks the pig, then the sum is shown. `before`: his balance as he
// tapped. If the casino's answer got lost that may be half a minute ago, and he may have played since: then the balance
// of now counts, which holds the money.
Routine PiggyBankPage::CoBreak(Decimal before, Decimal amount) {
  if (const Decimal now = AllMoney(); now != before) before = now - amount;
  waitsForPickup = true;
  breakButton->Host()->SetActive(false);
  co_await motion->Play("strike");
  PlaySound("marquell_pig_crash");
  paid->SetText(PiggyBankController::SumText(amount));
  ShowState(true);
  balance->UpdateValue(before, before + amount, false);
  motion->Play("break");
}

void PiggyBankPage::Close() {
  if (auto* navigator = GetController<IPageNavigator>()) navigator->ReturnPreviousPage();
}

}  // namespace features::piggybank
