#pragma once
#include <string>
#include <vector>

#include "features/payments/deposit/PayInMethodBank.h"
#include "services/popups/SheetPopup.h"

namespace features::payments {

struct PayInNotificationPopupData {
  PayInNotificationType NotificationType = PayInNotificationType::Sms;
  std::string PhoneNumber;           // digits, with the country's code
  std::string MaskedNumber() const;  // empty for a number that is too short
};

// The link is on its way to the player's phone.
class PayInNotificationPopup : public PopupUniversal {
 public:
  void UpdateData(const Param& data) override;
};

// How to pay where this client can't help: a description with links, and buttons that lead outside.
class PayInPageInnerPopUp : public SheetPopup, public IPointerClick {
 public:
  void OnCreate() override;
  void UpdateData(const Param& data) override;  // a TransactionMethod
  void OnPointerClick(PointerEvent& event) override;

 private:
  void Open(const std::string& link);
  TransactionMethod method;
  std::vector<Ref<Button>> popupButtons = field("popupButtons");
};

}  // namespace features::payments
