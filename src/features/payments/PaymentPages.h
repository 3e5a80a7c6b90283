/*
 * Declares the two payment pages, which extend MarquellRulesPage by a presenter that lives and
 * rests with the page. They reach their history differently: PayInPage holds the view itself,
 * while PayOutPage asks its presenter.
 */
#pragma once
#include "features/payments/deposit/PayInPresenter.h"
#include "features/payments/history/PayInHistoryView.h"
#include "features/payments/withdraw/PayOutPresenter.h"
#include "shell/tabs/MarquellRulesPage.h"

namespace features::payments {

// Both have two tabs: paying, and what was paid.
class PayInPage : public MarquellRulesPage {
 public:
  void Activate(const Param& param) override;
  void Deactivate() override;
  void Select(int index) override;

 private:
  Ref<PayInPresenter> presenter = field("presenter");
  Ref<PayInHistoryView> history = field("history");
};

class PayOutPage : public MarquellRulesPage {
 public:
  void OnCreate() override;
  void Activate(const Param& param) override;
  void Deactivate() override;
  // Index 1 is the history, which is opened anew at each selection.
  void Select(int index) override;

 private:
  void OnAccepted();
  Ref<PayOutPresenter> presenter = field("presenter");
};

}  // namespace features::payments
