#include "core/names/PrizeType.h"
#include "engine/base/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "features/sparks/Sparks.h"
#include "services/popups/PopupUniversal.h"
#include "services/popups/ShowPopup.h"
#include "shell/timers/BasicCountdownTimer.h"
#include "shell/timers/CountdownText.h"

namespace features::sparks {
namespace {

// A popup with the picture of a prize.
class PinataPrizeRulesPopup : public PopupUniversal {
 public:
  void UpdateData(const Param& data) override {
    if (auto* prize = data.Get<PrizeType>()) icon->SetPictureName("prizes/" + Lower(NameOf(*prize)));
  }

 private:
  Ref<Image> icon = field("icon");
};

// Says what one of the prizes in the pinata is good for.
class PinataRulesPrizeButton : public Component {
 public:
  void OnCreate() override {
    Ref(Get<Button>())->Clicked.Subscribe(this, [this] {
      bool isRuby = type == PrizeType::Ruby;
      auto* popup = services::ShowPopup(PopupData::PrizePopup, isRuby ? "Pinata_Rules_16" : "Pinata_Rules_15",
                                        isRuby ? "Pinata_Rules_14" : "Pinata_Rules_13", {"BonusesPopupOk"});
      if (popup) popup->UpdateData(type);
    });
  }

 private:
  PrizeType type = field("typePinataPrize", PrizeType::Spark);
};

// A dial for the wait: it empties, and a crystal runs round it with the edge. "timerVisual": a ring that fills;
// "timeDuration": seconds of the whole dial; "timeText": in its middle; may be absent.
class TimerPinata : public Component {
 public:
  void OnCreate() override {
    timer->SecondTicked.Subscribe(this, &TimerPinata::Show);
    timer->Completed.Subscribe(this, [this] { Show(0); });
  }

 private:
  void Show(int seconds) {
    float left = Clamp01(static_cast<float>(seconds) / timeDuration);
    timerVisual->SetFill(left);
    float angle = left * 2 * std::numbers::pi_v<float>;  // from the top, with the clock
    crystal->SetPosition({radius * std::sin(angle), radius * std::cos(angle)});
    crystal->SetRotation(-left * 360);
    if (timeText) timeText->SetText(CountdownText::TextOf(seconds));
  }
  Ref<BasicCountdownTimer> timer = field("timer");
  Ref<Image> timerVisual = field("timerVisual");
  Ref<Object> crystal = field("crystal");
  Ref<Text> timeText = field("timeText");
  float radius = field("radius", 530.0f), timeDuration = field("timeDuration", 86400.0f);
};

const Component::Known<PinataPrizeRulesPopup> popup;
const Component::Known<PinataRulesPrizeButton> button;
const Component::Known<TimerPinata> dial;

}  // namespace
}  // namespace features::sparks
