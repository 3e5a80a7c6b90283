#include "features/payments/widgets/TransactionMethodScroll.h"

#include "features/payments/widgets/SelectedSum.h"

namespace features::payments {
namespace {

const Component::Known<TransactionMethodScrollItem> item;
const Component::Known<TransactionMethodScroll> scroll;

}  // namespace

void TransactionMethodScrollItem::OnCreate() {
  if (mainButton) mainButton->Clicked.Subscribe(this, &TransactionMethodScrollItem::OnClick);
}

void TransactionMethodScrollItem::Init(TransactionMethod data) {
  method = std::move(data);
  title->SetText(method->Name.Text());
  if (description) description->SetText(method->View.Description.Text());
  if (terms) terms->SetText(method->View.CommissionText.Text());
  if (copyButton) copyButton->SetCopyData(method->View.Description.Text());
  if (limit) {
    limit->Host()->SetActive(method->Range.IsShown());
    ShowLimits(limit, *method, "PayOutPage_Method_Limits");
  }
  if (commission) {
    commission->Host()->Parent()->SetActive(method->ShowCommission());
    ShowFee(commission, method->Commission.value_or(0) > 0);
  }
  if (mainImage) ShowIcon(mainImage, *method);
}

void TransactionMethodScroll::UpdateData(const std::vector<TransactionMethod>& methods) {
  for (Object* old : content->Children())
    if (old->Get<TransactionMethodScrollItem>()) old->Destroy();
  for (const TransactionMethod& method : methods) {
    bool isLong = method->Size == TransactionMethodData::fullWidth && elementTemplateLong;
    auto* tile = (isLong ? elementTemplateLong : elementTemplate).Build<TransactionMethodScrollItem>(content);
    tile->Init(method);
    tile->Clicked.Subscribe(this, &TransactionMethodScroll::OnClicked);
  }
  if (empty) empty->SetActive(methods.empty());
  content->SetActive(!methods.empty());  // also what it says about paying
}

void TransactionMethodScroll::ResetScrollPosition() {
  if (auto* view = Get<ScrollView>()) view->SetVerticalPosition(1);
}

}  // namespace features::payments
