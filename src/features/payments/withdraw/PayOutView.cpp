#include "features/payments/withdraw/PayOutView.h"

#include "models/GameData.h"
#include "models/PlayerBalanceModel.h"
#include "services/text/MoneyText.h"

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
  if (bool isShown = withdrawable.waiting > 0; isShown != waiting->Host()->IsActive()) {
    waiting->Host()->SetActive(isShown);
    Object* list = transactionMethodScroll->Host();
    float height = isShown ? waiting->Host()->Size().y : -waiting->Host()->Size().y;
    list->SetOffsets(list->OffsetMin(), list->OffsetMax() - Vec2{0, height});
  }
  waiting->SetTerm("PayOutStillWaits");
  waiting->SetParameters({MoneyText(withdrawable.waiting)});
}

void PayOutView::ShowBalance() { withdrawable.Show(availableAmount); }

}  // namespace features::payments
