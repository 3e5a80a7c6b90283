#include "engine/base/Format.h"
#include "engine/data/Localization.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "play/rules/RulesPages.h"
#include "slots/kit/wheels/WheelPrizes.h"

namespace slots {
namespace {

// Shows the wheels of a game on a page of its rules, one at a time, with the amounts for the bet that is chosen there.
// The wheels are called "1", "2" and so on in "wheel" of game.json.
class WheelLevels : public Component {
 public:
  void OnCreate() override {
    next->Clicked.Subscribe(this, &WheelLevels::OnNext);
    prev->Clicked.Subscribe(this, &WheelLevels::OnPrev);
    if (auto* page = GetInParents<play::RulesBetPagePresenter>()) page->BetChanged.Subscribe(this, &WheelLevels::OnBet);
    Show(1);
  }
  void OnShown(bool isShown) override {
    if (isShown) Show(1);
  }

 private:
  void OnNext() { Show(level + 1); }
  void OnPrev() { Show(level - 1); }
  void OnBet(Decimal value) {
    bet = value;
    Show(level);
  }
  void Show(int wanted) {
    level = std::clamp(wanted, 1, levels);
    prev->SetInteractable(level > 1);
    next->SetInteractable(level < levels);
    counter->SetText(Format(Term("Slot_Wheel"), level));
    disc->SetPictureName(Format(picture, level));
    if (bet > 0) prizes->Show(std::to_string(level), bet);
  }

  Ref<Button> next = field("next"), prev = field("prev");
  Ref<Text> counter = field("counter");
  Ref<Image> disc = field("disc");
  std::string picture = field("picture");  // with {0} for the number
  Ref<WheelPrizes> prizes = field("prizes");
  int levels = field("levels", 4), level = 1;
  Decimal bet = 0;
};
const Component::Known<WheelLevels> known;

}  // namespace
}  // namespace slots
