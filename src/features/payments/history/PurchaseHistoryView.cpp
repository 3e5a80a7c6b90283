/*
 * Loads the player's deposits page by page and draws them as rows. Open gives the PagedList three
 * callbacks: one asks the proxy for a page, one fills a row through Init, one turns an entry's id
 * into text. OnStart has to find the proxy first, since Open does nothing without it. When the
 * proxy reports a change, its newest entries are merged into those already loaded.
 */
#include "features/payments/history/PurchaseHistoryView.h"

#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "engine/ui/Button.h"
#include "features/payments/history/PaymentHistory.h"
#include "features/payments/widgets/SelectedSum.h"
#include "services/text/MoneyText.h"

namespace features::payments {
namespace {

const Component::Known<PurchaseHistoryElement> element;
const Component::Known<PurchaseHistoryView> known;

StatusInfo InfoOf(PurchaseTransactionStatus status) {
  switch (status) {
    case PurchaseTransactionStatus::COMPLETED:
      return {"PayInStatusCompleted", "good", "icons/check"};
    case PurchaseTransactionStatus::EXPIRED:
      return {"PayInStatusExpired", "quiet", "icons/warning"};
    case PurchaseTransactionStatus::FAILED:
      return {"PayInStatusFailed", "error", "icons/warning"};
    case PurchaseTransactionStatus::IN_PROGRESS:
      break;
  }
  // IN_PROGRESS leaves the switch and ends here, as would a value outside the enum, so a row is
  // never without a status.
  return {"PayInStatusInProgress", "text", "icons/history"};
}

}  // namespace

void PurchaseHistoryElement::OnCreate() {
  if (auto* button = Get<Button>()) button->Clicked.Subscribe(this, &PurchaseHistoryElement::OnTap);
}

// Reads `entry` without a check, so Init must have filled the row before a tap arrives.
void PurchaseHistoryElement::OnTap() {
  bool isLost =
      entry->status == PurchaseTransactionStatus::FAILED || entry->status == PurchaseTransactionStatus::EXPIRED;
  if (isLost) TellNotPaid("PayInNotPaidTitle", "PayInNotPaid", entry->amount);
}

void PurchaseHistoryElement::Init(const PurchaseTransactionData& data) {
  entry = data;
  dateText->SetText(GetTimeSince1970(std::string_view(data.EndOrStart())).Text("dd.MM.yyyy HH:mm"));
  summ->SetText(MoneyText(data.amount));
  InfoOf(data.status).Show(status, sign);
}

void PurchaseHistoryView::OnStart() {
  proxy = GetController<PurchaseTransactionProxy>();
  if (proxy) proxy->UpdateHistory.Subscribe(this, &PurchaseHistoryView::OnUpdateHistory);
}

void PurchaseHistoryView::Open() {
  if (!proxy) return;
  Analytic::Send({"mq_deposit_history_page"});
  deposits.Open(
      list,
      {.ask =
           [this](const PagedList<PurchaseTransactionData>::Page& page) {
             // Offset 0 is the first page, which Open has just reported; only the later ones count
             // as loading more.
             if (page.offset > 0)
               Analytic::Send({"mq_load_next_transactions", {{{"type", "purchase"}, {"count", page.offset}}}});
             // The page is captured by value, so the callback doesn't depend on the reference
             // passed in here. A null list marks the load as failed.
             proxy->LoadTransactions(page.offset, [page](const PurchaseTransactionListData* came) {
               if (came) page.Arrived(came->transactions, came->hasNext);
               else page.Failed();
             });
           },
       .show = [](Object& row, const PurchaseTransactionData& one) { row.Need<PurchaseHistoryElement>()->Init(one); },
       .id = [](const PurchaseTransactionData& one) { return std::to_string(one.id); }});
}

void PurchaseHistoryView::OnUpdateHistory() {
  // Until a page has come there is nothing to merge into. With `true`, older entries stay behind
  // the newest: 9, 8, 7 in the list and 10, 9 from the proxy give 10, 9, 8, 7.
  if (deposits.HasCome()) TakeNewest(deposits, proxy->Newest(), true);
}

}  // namespace features::payments
