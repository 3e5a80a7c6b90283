/*
 * Keeps the withdrawable sum on the page current: it is rewritten at each activation and each
 * balance update, within the limits that LimitTo stored last.
 */
#include "features/payments/withdraw/PayOutView.h"

#include "models/GameData.h"
#include "models/PlayerBalanceModel.h"

namespace features::payments {
namespace {

const Component::Known<PayOutView> known;

}  // namespace

void PayOutView::OnCreate() {
  DefaultSubPage::OnCreate();
  transactionMethodScroll->Chosen.Subscribe(this, &PayOutView::OnChosen);
  GetModel<PlayerBalanceModel>()->ModelUpdated.Subscribe(this, &PayOutView::ShowBalance);
}

void PayOutView::Activate(const Param& param) {
  DefaultSubPage::Activate(param);
  ShowBalance();
}

void PayOutView::ShowWaiting() {
  const bool wasShown = waiting->Host()->IsActive();
  withdrawable.ShowWaiting(waiting);
  // The list moves only when the text appears or goes, since repeated shifts would add up. At a
  // height of 60 its upper offset drops by 60, and later rises by 60.
  if (wasShown == waiting->Host()->IsActive()) return;
  Object* list = transactionMethodScroll->Host();
  const float height = wasShown ? -waiting->Host()->Size().y : waiting->Host()->Size().y;
  list->SetOffsets(list->OffsetMin(), list->OffsetMax() - Vec2{0, height});
}

void PayOutView::ShowBalance() { withdrawable.Show(availableAmount); }

}  // namespace features::payments
