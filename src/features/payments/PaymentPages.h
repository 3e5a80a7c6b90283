#pragma once
#include "features/payments/deposit/PurchasePresenter.h"
#include "features/payments/history/PurchaseHistoryView.h"
#include "features/payments/withdraw/PayOutPresenter.h"
#include "shell/pages/DefaultPage.h"
#include "shell/tabs/MarquellRulesPartButton.h"

namespace features::payments {

// A page of two tabs: paying, and what was paid. Data: "tabs" (buttons), "parts" (objects, in the same order).
class PaymentPage : public DefaultPage {
 public:
  void OnCreate() override;
  void Activate(const Param& param) override;
  void Select(int index);

 protected:
  virtual void OnSelected(int index) = 0;

 private:
  std::vector<Ref<MarquellRulesPartButton>> tabs = field("tabs");
  std::vector<Ref<Canvas>> parts = field("parts");
};

class PurchasePage : public PaymentPage {
 public:
  void Activate(const Param& param) override;
  void Deactivate() override;

 private:
  void OnSelected(int index) override;
  Ref<PurchasePresenter> presenter = field("presenter");
  Ref<PurchaseHistoryView> history = field("history");
};

class PayOutPage : public PaymentPage {
 public:
  void OnCreate() override;
  void Activate(const Param& param) override;
  void Deactivate() override;

 private:
  void OnSelected(int index) override;
  void OnAccepted();
  Ref<PayOutPresenter> presenter = field("presenter");
};

}  // namespace features::payments
