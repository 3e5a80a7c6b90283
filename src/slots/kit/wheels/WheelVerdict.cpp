#include "engine/motion/Tween.h"
#include "engine/ui/Text.h"
#include "services/text/MoneyText.h"
#include "slots/kit/wheels/WheelScreen.h"
#include "slots/view/SlotView.h"

namespace slots {
namespace {

// Add it to the text beside a wheel. When the wheel has stopped, the text says what it brings, by the kind of the
// prize. The kind of a plain number is "".
//   "Words.components": [{"is": "WheelVerdict", "screen": "Wheel:WheelScreen",
//                         "kinds": {"Spins": "Slot_WheelSpins", "Money": "Slot_WheelMoney"}}]
class WheelVerdict : public Component {
 public:
  void OnCreate() override {
    screen->Wheel()->Landed.Subscribe(this, &WheelVerdict::OnLanded);
    screen->ActiveStateChanged.Subscribe(this, &WheelVerdict::OnScreen);
  }

 private:
  void OnLanded() { CoSay(screen->Prizes()->Found()); }
  Routine CoSay(std::string prize) {
    const size_t end = std::min(prize.find_first_of("0123456789|"), prize.size());
    auto term = kinds.find(prize.substr(0, end));
    if (term == kinds.end()) co_return;
    co_await Seconds(0.25);  // until the text from before the spin has faded
    const Decimal bet = NeedInParents<SlotView>()->PlayedBet();
    const Decimal worth =
        end > 0 ? game->prizes.Worth(game->prizes.Read(prize, bet, PrizeUnit::Count), bet) : Decimal();
    auto* text = Need<Text>();
    text->SetTermOrUsual(term->second);  // back to its usual text, for the next wheel
    text->SetParameters({worth > 0 ? services::MoneyText(worth)
                                   : prize.substr(std::min(prize.find_first_of("0123456789", end), prize.size()))});
    KillTweens(text);
    text->SetAlpha(1);
    Host()->SetScale(0.5f);
    ScaleTo(Host(), scale, 0.4f).SetEase(Ease::OutBack);
  }
  void OnScreen(bool isOpen) {
    StopRoutines();
    if (isOpen || kinds.empty()) return;
    Need<Text>()->SetAlpha(0);
    Need<Text>()->SetTermOrUsual("");
    KillTweens(Host());
    Host()->SetScale(1);
  }

  Ref<WheelScreen> screen = field("screen");
  Asset<PrizeGame> game = field("game");
  std::map<std::string, std::string> kinds = field("kinds");
  float scale = field("scale", 1.25f);  // how much larger the text is then
};
const Component::Known<WheelVerdict> known;

}  // namespace
}  // namespace slots
