#include "shell/widgets/PrizeWheel.h"

namespace slots {
namespace {

// Beside a PrizeWheel: shows objects for a while once it has stopped,
// such as sparks on its sector. Data: "shows", "time".
struct WheelLandedEffects : Component {
  std::vector<Ref<Object>> shows = field("shows");
  float time = field("time", 2.0f);
  Routine showing;
  void OnCreate() override {
    Ref(Get<shell::PrizeWheel>())->Landed.Subscribe(this, [this] { showing = CoShow(); });
  }
  void OnDisable() override {
    showing.Stop();
    Switch(false);
  }
  Routine CoShow() {
    Switch(true);
    co_await Seconds(time);
    Switch(false);
  }
  void Switch(bool on) {
    for (const auto& one : shows)
      if (one) one->SetActive(on);
  }
};
const Component::Known<WheelLandedEffects> known;

}  // namespace
}  // namespace slots
