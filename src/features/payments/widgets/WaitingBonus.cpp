#include "core/ControllersManager.h"
#include "engine/ui/Text.h"
#include "features/payments/Payments.h"
#include "features/payments/deposit/PayInView.h"
#include "play/interfaces/IBonusesController.h"

namespace features::payments {
namespace {

// What the player gets for a deposit that is large enough; gone while nothing waits for one. Data: "words" (a Text).
class WaitingBonus : public Component {
 public:
  void OnStart() override {
    if (auto* bonuses = FindController<IBonusesController>()) bonuses->Updated.Subscribe(this, &WaitingBonus::Show);
    if (auto* ways = GetInParents<PayInView>()) ways->Settled.Subscribe(this, &WaitingBonus::Show);
    Show();
  }

 private:
  void Show() {
    auto* bonuses = FindController<IBonusesController>();
    auto* ways = GetInParents<PayInView>();
    std::string said = bonuses ? bonuses->WaitingBonus(ways ? ways->FixedAmount() : std::nullopt) : "";
    words->SetText(said);
    Host()->SetActive(!said.empty());
  }
  Ref<Text> words = field("words");
};

const Component::Known<WaitingBonus> known;

}  // namespace
}  // namespace features::payments
