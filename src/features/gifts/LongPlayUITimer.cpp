#include "core/ControllersManager.h"
#include "engine/motion/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "features/gifts/LongPlayBonusController.h"
#include "shell/timers/CountdownText.h"

namespace features::gifts {
namespace {

// How long somebody has played on, second by second: comes with the first result and goes when the time begins anew.
// "betTime": since the last result.
class LongPlayUITimer : public Component {
 public:
  void OnStart() override {
    group->SetAlpha(0);
    controller = GetController<LongPlayBonusController>();
    if (!controller) return;
    controller->TimerStarted.Subscribe(this, [this] { counting = Count(); });
    controller->InGameTimeUpdated.Subscribe(this, [this] { sinceBet = 0; });
    controller->TimerReset.Subscribe(this, [this] {
      counting.Stop();
      FadeTo(group, 0, 0.2f);
    });
  }

 private:
  Routine Count() {
    sinceBet = 0;
    FadeTo(group, 1, 0.2f);
    for (;; ++sinceBet) {
      betTime->SetText(shell::CountdownText::TextOf(sinceBet));
      inGameTime->SetText(shell::CountdownText::TextOf(static_cast<int>(controller->InGameTime()) + sinceBet));
      co_await RealSeconds(1);
    }
  }
  Ref<CanvasGroup> group = field("canvasGroup");
  Ref<Text> betTime = field("betTime"), inGameTime = field("inGameTime");
  Ref<LongPlayBonusController> controller;
  Routine counting;
  int sinceBet = 0;
};
const Component::Known<LongPlayUITimer> known;

}  // namespace
}  // namespace features::gifts
