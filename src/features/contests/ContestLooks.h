#pragma once
#include <optional>
#include <string>
#include <vector>

#include "core/names/VipStatus.h"
#include "engine/scene/Component.h"
#include "engine/ui/Text.h"
#include "features/contests/Contests.h"
#include "shell/timers/BasicCountdownTimer.h"

namespace features::contests {

struct ContestColors {
  std::vector<Color> title = field("title"), card = field("card");  // gradients
  Color text = field("text"), mine = field("mine");                 // on the card; the player's own row
  Color backdrop = field("backdrop", Color{0, 0, 0, 0});
};

// How a contest for a status of the club looks. `None` is one that is open to all.
struct ContestLook {
  VipStatus status = field("status", VipStatus::None);
  ContestColors day = field("day"), night = field("night");
  std::optional<Color> frame = maybe("frame");
  const ContestColors& Now() const;  // as the player has chosen
};
const ContestLook& LookOf(VipStatus status, bool isOver = false);

// A title whose letters go from one colour to another, in each line anew.
void ShowTitle(Text* text, const std::string& title, const std::vector<Color>& gradient);

// "x3", or "2 weeks" of a status; empty for an amount that needs no saying.
std::string PrizeAmount(long long amount, const std::string& type);

// How long until a moment: a number of days from five on, else a countdown. "timer": with whatever shows it.
class DayCount : public Component {
 public:
  void OnCreate() override;
  void Show(DateTime target);
  void Hide();
  Event<> Completed;

 private:
  void OnEnd() { Completed.Raise(); }
  Ref<Text> days = field("days");
  Ref<BasicCountdownTimer> timer = field("timer");
};

}  // namespace features::contests
