#pragma once
#include <optional>
#include <string>

#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "features/battles/BattleData.h"
#include "shell/timers/DigitalTimerAnimation.h"

namespace features::battles {

// The time that a bid has left, by the casino's clock: a bar that empties, and a text. "term" is the text, with a place
// for the seconds; without it the text says minutes and seconds. "digits" are sliding ones that replace the text if
// less than an hour is left.
class BidCountdown : public Component {
 public:
  void Run(const BidData& bid);
  void Stop();  // nobody hears of an end
  Event<> Ended;

  void OnFrame() override;

 private:
  void Show(double left);
  Ref<Image> bar = field("bar");
  Ref<Text> text = field("text");
  Ref<shell::HoursPartTimer> digits = field("digits");
  std::string term = field("term");
  std::optional<BidData> running;
  double whole = 1;  // seconds
  int shown = -1;
};

}  // namespace features::battles
