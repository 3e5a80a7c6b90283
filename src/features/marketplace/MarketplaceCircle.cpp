#include <deque>

#include "engine/motion/Tween.h"
#include "engine/scene/Template.h"
#include "engine/ui/Text.h"
#include "features/marketplace/MarketplaceData.h"
#include "shell/timers/BasicCountdownTimer.h"
#include "shell/widgets/RemotePicture.h"

namespace features::marketplace {
namespace {

// Raffles one after the other, on a large circle of which one prize stands at the top. It turns by one step with each
// change, and so goes through them without end. "picture": a template with a RemotePicture; "time": of the one at the
// top, until its draw; "lineOfSightRotateAnimation": degrees of a step; "interval": seconds that each stands.
class MarketplaceImageLobbyContainer : public Component {
 public:
  void OnEnable() override { turning = Turn(); }
  void OnDisable() override { turning.Stop(); }

 private:
  Object* Place(int number) {
    Object* one = picture.Build(Host());
    float angle = static_cast<float>(number) * step * std::numbers::pi_v<float> / 180;
    one->SetPosition({radius * std::sin(angle), radius * std::cos(angle)});
    one->SetRotation(-static_cast<float>(number) * step);
    one->NeedBelow<RemotePicture>(Inactive::Include)->Show(Item(number).prizeSmallImage);
    return one;
  }
  const RaffleData& Item(int number) const {
    auto size = static_cast<int>(items.size());
    return items[(number % size + size) % size];
  }
  void Tell(const RaffleData& raffle) {
    if (title) title->SetText(raffle.prizeShortTitle);
    if (!time) return;
    time->Init(raffle.startDate);
    time->StartCountdown();
  }
  // The one before, the one at the top and the one that comes next: more is never in sight.
  Routine Turn() {
    if (items.empty()) co_return;
    for (const auto& one : std::exchange(shown, {}))
      if (one) one->Destroy();
    for (int number : {-1, 0, 1}) shown.emplace_back(Place(number));
    for (int number = 1;; ++number) {
      Host()->SetRotation(static_cast<float>(number - 1) * step);
      Tell(Item(number - 1));
      co_await Seconds(interval);
      shown.emplace_back(Place(number + 1));
      co_await RotateTo(Host(), static_cast<float>(number) * step, duration).SetEase(Ease::Linear);
      if (shown.front()) shown.front()->Destroy();
      shown.pop_front();
    }
  }
  Template picture = field("picture");
  std::vector<RaffleData> items = field("items");
  Ref<Text> title = field("title");
  Ref<BasicCountdownTimer> time = field("time");
  std::deque<Ref<Object>> shown;
  float radius = field("radius", 600.0f), step = field("lineOfSightRotateAnimation", 20.0f),
        duration = field("duration", 0.6f), interval = field("interval", 10.0f);
  Routine turning;
};
const Component::Known<MarketplaceImageLobbyContainer> circle;

}  // namespace
}  // namespace features::marketplace
