/*
 * Connects the tabbed pages for deposits and withdrawals with their presenters, which are
 * activated and deactivated along with the page. A guest is sent to sign in before anything of the
 * page starts. Selecting the second tab opens the history, and an accepted withdrawal leads there
 * too.
 */
#include "features/payments/PaymentPages.h"

#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "shell/loading/IGameLoader.h"
#include "shell/pages/IPageNavigator.h"

namespace features::payments {
namespace {

const Component::Known<PayInPage> purchase;
const Component::Known<PayOutPage> payOut;
constexpr int historyTab = 1;

}  // namespace

void PayInPage::Activate(const Param& param) {
  if (IsDemo()) return OpenSignIn();  // there is no account that the money could go to
  MarquellRulesPage::Activate(param);
  if (auto* loader = GetController<IGameLoader>(); loader && loader->IsActive()) loader->Deactivate();
  presenter->Activate(param);
}

void PayInPage::Deactivate() {
  MarquellRulesPage::Deactivate();
  presenter->Deactivate();
}

void PayInPage::Select(int index) {
  MarquellRulesPage::Select(index);
  if (index == historyTab) history->Open();
}

void PayOutPage::OnCreate() {
  MarquellRulesPage::OnCreate();
  presenter->Accepted.Subscribe(this, &PayOutPage::OnAccepted);
}

void PayOutPage::Activate(const Param& param) {
  if (IsDemo()) return OpenSignIn();
  MarquellRulesPage::Activate(param);
  presenter->Activate(param);
}

void PayOutPage::Deactivate() {
  MarquellRulesPage::Deactivate();
  presenter->Deactivate();
}

void PayOutPage::Select(int index) {
  MarquellRulesPage::Select(index);
  if (index == historyTab) presenter->OpenHistory();
}

void PayOutPage::OnAccepted() {
  // The answer may come after the player has left; then it mustn't move the page he is on now.
  if (!IsActive()) return;
  // First back from the step to the main sub page, where the tabs are, then to the history.
  if (auto* navigator = GetController<IPageNavigator>()) navigator->TryActivateMainSubPage();
  Select(historyTab);
}

}  // namespace features::payments
