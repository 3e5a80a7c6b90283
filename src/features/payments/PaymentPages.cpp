#include "features/payments/PaymentPages.h"

#include "core/ControllersManager.h"
#include "shell/loader/IGameLoader.h"
#include "shell/pages/IPageNavigator.h"

namespace features::payments {
namespace {

const Component::Known<PurchasePage> purchase("PurchasePage");
const Component::Known<PayOutPage> payOut("PayOutPage");
constexpr int historyTab = 1;

}  // namespace

void PaymentPage::OnCreate() {
  DefaultPage::OnCreate();
  for (size_t i = 0; i < tabs.size(); ++i) {
    tabs[i]->Init(static_cast<int>(i), true);
    tabs[i]->Click.Subscribe(this, &PaymentPage::Select);
  }
}

void PaymentPage::Activate(const Param& param) {
  DefaultPage::Activate({});
  Select(0);
}

void PaymentPage::Select(int index) {
  for (size_t i = 0; i < tabs.size(); ++i) {
    tabs[i]->Select(static_cast<int>(i) == index);
    parts[i]->SetEnabled(static_cast<int>(i) == index);
  }
  OnSelected(index);
}

void PurchasePage::Activate(const Param& param) {
  PaymentPage::Activate(param);
  if (auto* loader = GetController<IGameLoader>(); loader && loader->IsActive()) loader->Deactivate();
  presenter->Activate(param);
}

void PurchasePage::Deactivate() {
  PaymentPage::Deactivate();
  presenter->Deactivate();
}

void PurchasePage::OnSelected(int index) {
  if (index == historyTab) history->Open();
}

void PayOutPage::OnCreate() {
  PaymentPage::OnCreate();
  presenter->Accepted.Subscribe(this, &PayOutPage::OnAccepted);
}

void PayOutPage::Activate(const Param& param) {
  PaymentPage::Activate(param);
  presenter->Activate(param);
}

void PayOutPage::Deactivate() {
  PaymentPage::Deactivate();
  presenter->Deactivate();
}

void PayOutPage::OnSelected(int index) {
  if (index == historyTab) presenter->OpenHistory();
}

void PayOutPage::OnAccepted() {
  if (!IsActive()) return;
  if (auto* navigator = GetController<IPageNavigator>()) navigator->TryActivateMainSubPage();
  Select(historyTab);
}

}  // namespace features::payments
