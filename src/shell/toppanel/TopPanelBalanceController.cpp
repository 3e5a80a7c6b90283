#include "shell/toppanel/TopPanelBalanceController.h"

#include "core/ControllersManager.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/data/Localization.h"
#include "engine/ui/Touch.h"
#include "models/GameData.h"
#include "services/text/CutAmounts.h"
#include "services/text/MoneyText.h"
#include "services/theme/Themed.h"
#include "shell/toppanel/TopPanelModel.h"

namespace shell {
namespace {
const Component::Known<PopUpBalance> popup;
const Component::Known<TopPanelBalanceController> known;
}  // namespace

void PopUpBalance::UpdateBalance(const std::string& realBalance, const std::string& bonusBalance) {
  if (realBalanceText) realBalanceText->SetText(realBalance);
  if (bonusBalanceText) bonusBalanceText->SetText(bonusBalance);
}

void PopUpBalance::OnFrame() {
  if (!std::exchange(isNew, false) && Touch::Current().WasReleased()) Host()->SetActive(false);
}

void TopPanelBalanceController::Init(TopPanelModel* topPanelModel) {
  model = topPanelModel;
  playerBalanceModel = GetModel<PlayerBalanceModel>();
  model->BalanceChanged.Subscribe(this, &TopPanelBalanceController::OnBalanceChanged);
  if (auto* navigator = GetController<IPageNavigator>()) {
    navigator->PageChanged.Subscribe(this, &TopPanelBalanceController::OnPageChanged);
    navigator->OverlappedPageChanged.Subscribe(this, &TopPanelBalanceController::OnPageChanged);
  }
  if (balanceButton) balanceButton->Clicked.Subscribe(this, &TopPanelBalanceController::OnButtonClick);
  HideBalancePopup();
  OnBalanceChanged(playerBalanceModel->Balance());
  if (balanceBackground) balanceBackground->SetAlpha(isBalanceBackOn ? 1 : 0);
}

void TopPanelBalanceController::OnBalanceChanged(Decimal balance) {
  if (model->IsBalanceUpdateBlocked) return MQLogger::Log("TopPanelBalanceController: update balance blocked.");
  currentBalance = balance;
  playerBalanceModel->ClientBalance = balance;
  SetBonusLook(BonusMoney() > 0);
  if (balancePopup) balancePopup->UpdateBalance(MoneyText(CutToShown(balance)), MoneyText(CutToShown(BonusMoney())));
  Decimal sum = CutToShown(balance + BonusMoney());
  if (previousBalance != 0 && sum > previousBalance) return CountTo(sum);
  tween.Kill();
  previousBalance = sum;
  ShowAmount(AmountText(sum));
}

// Every step is written with as many decimals as the longer of both ends: the sum must not jump while it counts.
void TopPanelBalanceController::CountTo(Decimal amount) {
  tween.Kill();
  Decimal from = previousBalance;
  bool whole = from.IsWhole() && amount.IsWhole();
  tween = TweenValue(this, 0, 1, balanceSpeed, [=, this](float part) {
    Decimal step = from.Toward(amount, part);
    auto& format = NumberFormatHelper::Instance();
    ShowAmount(whole ? format.GetNumberByCurrentCulture(step)
                     : format.GetCurrencyOptionalFormatWithConstFloatPart(step));
  });
  tween.SetEase(Ease::OutQuad).OnComplete([this, amount] {
    previousBalance = amount;
    ShowAmount(AmountText(amount));
  });
  if (animator) animator->Play("Anim");
}

void TopPanelBalanceController::ShowAmount(const std::string& amount) {
  if (balanceLabel) balanceLabel->SetText(Format(Term("CurrencyAndSum"), amount));
}

void TopPanelBalanceController::SetBonusLook(bool isOn) {
  if (std::exchange(isBalanceBackOn, isOn) == isOn) return;
  if (auto* themed = balanceLabel ? balanceLabel->Get<Themed>() : nullptr)
    themed->SetLook(isOn ? "bonus balance" : "balance");
  if (balanceBackground) balanceBackground->SetAlpha(isOn ? 1 : 0);
}

void TopPanelBalanceController::OnPageChanged(IPage*) {
  HideBalancePopup();
  bool isBlocked = model->IsBalanceUpdateBlocked;
  if (std::exchange(wasBalanceBlocked, isBlocked) && !isBlocked) {
    MQLogger::Log("TopPanelBalanceController: update player balance model.");
    playerBalanceModel->UpdateModel();
  }
}

void TopPanelBalanceController::OnButtonClick() {
  MQLogger::Log("Balance Button clicked.");
  if (BonusMoney() > 0) SwitchBalancePopup();
}

void TopPanelBalanceController::DecreaseBalance(Decimal amount) {
  OnBalanceChanged(std::max<Decimal>(currentBalance - amount, 0));
}

void TopPanelBalanceController::ShowBalancePopup(bool isOn) {
  if (balancePopup) balancePopup->Host()->SetActive(isOn);
}

void TopPanelBalanceController::SwitchBalancePopup() {
  if (balancePopup) ShowBalancePopup(!balancePopup->Host()->IsActive());
}

}  // namespace shell
