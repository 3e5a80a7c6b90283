#include "engine/data/Localization.h"
#include "engine/ui/Text.h"
#include "play/panel/BetView.h"
#include "slots/view/SlotView.h"

namespace slots {
namespace {

// Below the sum on a popup: whose win it is, if not his own. On the big-win popup also that it comes from this spin, and
// not from all free spins.
class WinNote : public Component {
 public:
  void OnCreate() override {
    Host()->SetActive(false);
    if (auto* popup = GetInParents<IActivatable>()) popup->ActiveStateChanged.Subscribe(this, &WinNote::OnPopup);
  }

 private:
  void OnPopup(bool isOpen) {
    auto* view = isOpen ? GetInParents<SlotView>() : nullptr;
    std::string says = view && view->Panel() ? view->Panel()->WhoseWin() : "";
    if (view && says.empty() && isOfSpin && view->Won().Before() > 0) says = Term("Slot_InThisSpin");
    Host()->SetActive(!says.empty());
    if (!says.empty()) NeedBelow<Text>()->SetText(says);
    if (ornament) ornament->SetActive(says.empty());
  }
  bool isOfSpin = field("isOfSpin", false);  // the popup tells what one spin has won
  Ref<Object> ornament = field("ornament");  // what the text would half cover
};
const Component::Known<WinNote> known;

}  // namespace
}  // namespace slots
