#include "features/payments/deposit/PayInPopups.h"

#include "core/ControllersManager.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/device/OpenOutside.h"
#include "features/payments/deposit/PayInTransactionProxy.h"
#include "play/interfaces/IBonusesController.h"
#include "services/text/MoneyText.h"

namespace features::payments {
namespace {

const Component::Known<PayInNotificationPopup> notification;
const Component::Known<PayInPageInnerPopUp> inner;

}  // namespace

// "+375 29 *** ** 67"
std::string PayInNotificationPopupData::MaskedNumber() const {
  if (PhoneNumber.size() < 12) return {};
  return "+" + PhoneNumber.substr(0, 3) + " " + PhoneNumber.substr(3, 2) + " *** ** " + PhoneNumber.substr(10);
}

void PayInNotificationPopup::UpdateData(const Param& data) {
  auto* sent = data.Get<PayInNotificationPopupData>();
  if (!sent) return;
  bool isPush = sent->NotificationType == PayInNotificationType::Push;
  UpdateTitle(Term("PayInLinkSentTitle"));
  UpdateMainText(Trim(Format(Term(isPush ? "PayInPushPopup" : "PayInSmsPopup"), sent->MaskedNumber())));
  UpdateButtonText(0, Term("Continue"));
  EnableButton(1, false);
}

void PayInPageInnerPopUp::OnCreate() {
  SheetPopup::OnCreate();
  for (size_t i = 0; i < popupButtons.size(); ++i)
    popupButtons[i]->Clicked.Subscribe(this, [this, i] {
      if (!method || i >= method->View.Buttons.size()) return;
      Open(method->View.Buttons[i].Link);
      if (auto* deposits = GetController<PayInTransactionProxy>()) deposits->Watch();
    });
}

void PayInPageInnerPopUp::UpdateData(const Param& data) {
  auto* given = data.Get<TransactionMethod>();
  if (!given) return;
  method = *given;
  if (title) title->SetText(method->View.Description.Text());  // however long it is
  std::string text = method->View.CommissionText.Text();
  const TransactionMethodRange& range = method->Range;
  if (range.IsShown() && range.Max >= range.Min)
    text += (text.empty() ? "" : "\n") + Format(Term("PayInLimits"), MoneyText(range.Min, method->CurrencyName),
                                                MoneyText(range.Max, method->CurrencyName));
  // The player pays outside of the client, which can't warn him there that the deposit is too small for his bonus.
  auto* bonuses = FindController<IBonusesController>();
  if (Decimal needed = bonuses ? bonuses->GetMinDepositForActiveBonus() : 0; needed > 0)
    text += (text.empty() ? "" : "\n") + Format(Term("BonusesPopupLowDepositText"), MoneyText(needed));
  UpdateMainText(text);
  popupButtons.front()->Host()->Parent()->SetActive(!method->View.Buttons.empty());
  for (size_t i = 0; i < popupButtons.size(); ++i) {
    bool isUsed = i < method->View.Buttons.size();
    popupButtons[i]->Host()->SetActive(isUsed);
    if (isUsed) popupButtons[i]->NeedBelow<Text>(Inactive::Include)->SetText(method->View.Buttons[i].Name.Text());
  }
}

void PayInPageInnerPopUp::OnPointerClick(PointerEvent& event) {
  if (!method || !title || event.touched != title->Host()) return;
  std::string id = title->LinkAt(event.place);
  auto link = std::ranges::find(method->View.Links, id, &PayInPopupLink::Id);
  if (id.empty()) return;
  if (link == method->View.Links.end() || link->Link.empty())
    return MQLogger::LogError("Link ID " + id + " not found in text: " + method->View.Description.Text());
  Open(link->Link);
}

// A popup that said so would come only after this one.
void PayInPageInnerPopUp::Open(const std::string& link) {
  OpenOutside(link, WhileAlive(this, [this, asked = method] {
                const std::string said = mainTextContent->GetText(), sorry = Term("PayInLinkNotOpened");
                if (asked == method && !said.ends_with(sorry)) UpdateMainText(said + "\n" + sorry);
              }));
}

}  // namespace features::payments
