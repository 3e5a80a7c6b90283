/*
 * Opens payment pages at a given step by a path such as "payments/Withdraw/PayOutCard/card". The
 * path is split at the slashes: page, then step or "history", then the key of a method. Open shows
 * the page first and goes to the step after a delay, with a parameter that ParameterOf builds from
 * the method found.
 */
#include "core/ControllersManager.h"
#include "core/RemoteConfig.h"
#include "core/names/PageId.h"
#include "core/names/RemoteConfigParam.h"
#include "core/names/SubPageId.h"
#include "engine/base/Text.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Preview.h"
#include "features/payments/PaymentPages.h"
#include "features/payments/deposit/PayInMethodBank.h"
#include "features/payments/withdraw/PayOutErip.h"
#include "shell/ShellPreviews.h"
#include "shell/pages/IPageNavigator.h"

// The steps of payments for ./look, against a casino (MARQUELL_SERVER): "payments/Purchase/PresetDeposits/CARD",
// "payments/Withdraw/PayOutCard/card", "payments/Purchase/history", "payments/AllOrNothing".
namespace features::payments {
namespace {

// Makes up what the player would have chosen on the steps before: an amount of 50 and, where the
// step needs it, a bank. An unknown method gives an empty parameter.
Param ParameterOf(SubPageId step, const TransactionMethod& method) {
  if (!method) return {};
  method->SelectedAmount = Default<TransactionAmount>();
  method->SelectedAmount->Amount = 50;
  method->SelectedAmount->ImageLink = "https://example.org/pay?amount=50";
  if (method->View.Banks.empty()) return method;
  // The third bank if there are more than two, else the first: of 5 banks index 2, of 2 banks
  // index 0.
  if (step == SubPageId::PayOutEripBankDetails)
    return EripPayout{method, method->View.Banks[method->View.Banks.size() > 2 ? 2 : 0]};
  if (step == SubPageId::PayInBankInfo)
    return std::make_shared<BankPayment>(method->View.Banks[0], method, "https://example.org/p/48203");
  return method;
}

void Open(const std::vector<std::string>& way) {
  auto page = ParseEnum<PageId>(way[1]).value_or(PageId::Purchase);
  bool isIn = page == PageId::Purchase;
  if (page == PageId::AllOrNothing) {
    // The data is asked for before the page opens, and the delay leaves time for the answer.
    NeedController<WithdrawDataController>()->GetWithdrawData();
    return void(CallLater(&World::Current(), 1, [] { OpenPage(PageId::AllOrNothing, Decimal(50)); }));
  }
  OpenPage(page);
  CallLater(&World::Current(), 1, [=] {
    if (way.size() < 3) return;
    if (way[2] == "history") {
      // 1 is the history tab of both pages, the same number as historyTab in PaymentPages.cpp;
      // they have to change together.
      if (auto* shown = World::Current().Find<PayInPage>(); shown && isIn) shown->Select(1);
      if (auto* shown = World::Current().Find<PayOutPage>(); shown && !isIn) shown->Select(1);
      return;
    }
    auto step = ParseEnum<SubPageId>(way[2]).value_or(SubPageId::None);
    using enum RemoteConfigParam;
    auto data =
        isIn ? ReadMethods(PayInConfig, HiddenPurchaseSystems) : ReadMethods(PayOutConfig, HiddenWithdrawSystems);
    // Without a fourth part the method is looked up under an empty key.
    NeedController<IPageNavigator>()->TryActivateSubPage(step,
                                                         ParameterOf(step, data.Find(way.size() > 3 ? way[3] : "")));
  });
}

const Preview::Known payments("payments", [](const std::string& name) {
  auto way = Split(name, "/");
  // The path is copied into the inner function, because Open may run after this one has returned.
  return way[0] == "payments" && way.size() > 1 && InMainScene([way] { Open(way); });
});

}  // namespace
}  // namespace features::payments
