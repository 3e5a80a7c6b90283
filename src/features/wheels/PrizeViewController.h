#pragma once
#include <string>

#include "engine/motion/TweenAnimation.h"
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "features/wheels/WheelPrizeKind.h"
#include "shell/widgets/FlyToTarget.h"
#include "shell/widgets/TextCounter.h"

namespace features::wheels {

// What a wheel has brought, over the whole page. Its button takes the prize, or leads up to the next ring; while wheels
// turn by themselves another one stops them. "motion": plays "show"; "counter": of money, which counts up if it is a
// great prize; "feast": what flies around such a prize; "balance": where money goes, in the top panel.
class PrizeViewController : public Component {
 public:
  void OnCreate() override;

  void Show(const WheelPrizeData& prize, bool isAutoplay, bool isReady);
  void SetReady();  // the prize was paid: the player may go on
  void Hide();
  void FlyToBalance();
  bool IsShown() const { return isShown; }

  bool WasTaken() const { return wasTaken; }
  Event<> BreakAutoplay;

 private:
  void OnTake() { wasTaken = true; }
  void OnStop();
  Ref<CanvasGroup> group = field("group");
  Ref<Image> icon = field("icon");
  Ref<Text> amount = field("amount"), name = field("name"), description = field("description");
  Ref<shell::TextCounter> counter = field("counter");
  Ref<Object> feast = field("feast");
  Ref<Button> take = field("take"), rise = field("rise"), stop = field("stop");
  Ref<TweenAnimation> motion = field("motion");
  Ref<shell::FlyToTarget> flights = field("flights");
  std::string balance = field("balance", "Row/BalancePanel/BalanceBox");
  WheelPrizeData prize;
  bool isShown = false, wasTaken = false;
  Tween fade;
};

}  // namespace features::wheels
