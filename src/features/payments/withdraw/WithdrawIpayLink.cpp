#include "engine/data/Localization.h"
#include "engine/device/OpenOutside.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Text.h"
#include "features/payments/Payments.h"

namespace features::payments {
namespace {

// A text whose links lead to the documents of the phone service, and any other to the casino's site. Their addresses
// are terms.
class WithdrawIpayLink : public Component, public IPointerClick {
 public:
  void OnPointerClick(PointerEvent& event) override {
    Text* text = Get<Text>();
    std::string id = text->LinkAt(event.place);
    if (id.empty()) return;
    const char* term = id == "ID1" ? "LoadingWithdrawDocUrl1" : id == "ID2" ? "LoadingWithdrawDocUrl2" : "ShareURL";
    OpenOutside(Term(term));
  }
};

const Component::Known<WithdrawIpayLink> known;

}  // namespace
}  // namespace features::payments
