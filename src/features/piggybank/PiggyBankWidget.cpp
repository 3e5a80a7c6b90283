#include "features/piggybank/PiggyBankWidget.h"

#include "core/ControllersManager.h"
#include "core/names/PageId.h"
#include "engine/base/Ratio.h"
#include "engine/motion/Tween.h"
#include "play/GamesManager.h"
#include "services/popups/IPopupManager.h"
#include "services/text/NumberFormatHelper.h"
#include "shell/pages/IPageNavigator.h"

namespace features::piggybank {
namespace {
const Component::Known<PiggyBankWidget> known;
}

void PiggyBankWidget::OnStart() {
  Ref(Get<Button>())->Clicked.Subscribe(this, &PiggyBankWidget::OnClick);
  auto* piggy = GetController<PiggyBankController>();
  if (piggy) piggy->Changed.Subscribe(this, &PiggyBankWidget::Show);
  Show(piggy ? piggy->Data() : PiggyBalanceData());
}

void PiggyBankWidget::Show(const PiggyBalanceData& data) {
  PiggyBalanceData before = std::exchange(shown, data);
  Host()->SetActive(data.Enabled);
  if (!data.Enabled) return;
  auto* piggy = GetController<PiggyBankController>();
  if (mark) mark->SetActive(piggy->IsFull());
  if (ring) {
    ring->Host()->SetActive(!piggy->IsFull());
    ring->SetFill(Lerp(progressStart, progressEnd, Ratio(data.Balance, data.WithdrawalMinAmount)));
  }
  NumberFormatHelper& amounts = NumberFormatHelper::Instance();
  bool changed = data.Balance != before.Balance || data.WithdrawalMinAmount != before.WithdrawalMinAmount;
  bool grew = before.Balance > 0 && amounts.TrimToFloor(data.Balance) > amounts.TrimToFloor(before.Balance);
  if (changed && data.Balance > 0 && shine) shine->Play();
  if (grew && icon) PunchScale(icon->Host(), {0.25f, 0.25f}, 0.5f, 4);
}

void PiggyBankWidget::OnClick() {
  auto* navigator = GetController<IPageNavigator>();
  if (!navigator || navigator->VisiblePageId() == PageId::PiggyBank) return;
  OpenPage(PageId::PiggyBank, {}, !IsAnythingUnderway());  // over a game at rest, which stays
}

}  // namespace features::piggybank
