#include "engine/device/Display.h"
#include "engine/scene/Component.h"
#include "engine/ui/UIExtensions.h"
#include "play/panel/SlotGameSpinCounter.h"

namespace slots {
namespace {

// Where a slot shows the jackpot that it collects. While free spins are counted below, only what says its sum stays, as
// large as the counter leaves room; without room all of it makes way.
class JackpotPlace : public Component {
 public:
  void OnLateFrame() override {
    Object* panel = Host()->ChildCount() > 0 ? Host()->Children().front() : nullptr;
    if (!panel || !counter) return;
    const bool isCounting = counter->IsActive() && !Display::Shared().IsPortrait();
    if (std::exchange(wasCounting, isCounting) != isCounting) {
      shares = isCounting && ScreenArea(*panel).Overlaps(ScreenArea(*counter->Host()));
      panel->SetScale(shares ? RoomFor(*panel) : 1);
      if (!shares) Fold(*panel, 1);
    }
    if (shares) Fold(*panel, 0);  // also while the panel's own motion unfolds them
  }

 private:
  void Fold(const Object& panel, float scale) const {
    for (const std::string& name : folded)
      if (Object* part = panel.Child(name)) part->SetScale(scale);
  }
  float RoomFor(const Object& panel) const {
    const Object* sum = panel.Child(kept);
    if (!sum) return 0;
    const float room = ScreenArea(panel).Max().y - ScreenArea(*counter->Host()).Max().y;
    const float scale = std::min(1.0f, room / ScreenArea(*sum).size.y);
    return scale < 0.6f ? 0 : scale;
  }

  Ref<play::SlotGameSpinCounter> counter = field("counter");
  std::string kept = field("kept");
  std::vector<std::string> folded = field("folded");
  bool wasCounting = false, shares = false;
};
const Component::Known<JackpotPlace> known;

}  // namespace
}  // namespace slots
