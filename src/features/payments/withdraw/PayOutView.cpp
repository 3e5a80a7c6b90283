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

void PayOutView::ShowBalance() { withdrawable.Show(availableAmount); }

}  // namespace features::payments
