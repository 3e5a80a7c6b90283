#include "slots/symbols/FrameSparks.h"

#include <fmt/format.h>

#include "engine/motion/Tween.h"
#include "engine/scene/Template.h"
#include "engine/ui/Particles.h"

namespace slots {
namespace {

// Two lights that run around the edge of their parent, and leave sparks behind (assets/slots/FrameSparks.json). They
// run as long as the object is active.
class FrameSparks : public Component {
 public:
  void OnEnable() override {
    TweenValue(this, 0, 1, roundTime, [this](float way) {
      isSecond = !isSecond;
      Ref(Get<Particles>())->SetShape(OnEdge(way + (isSecond ? 0.5f : 0)), {});
    }).SetLoops(-1);
  }
  void OnDisable() override { KillTweens(this); }

 private:
  Vec2 OnEdge(float way) const {  // in rounds, from the upper left with the clock
    const Vec2 half = Host()->Size() * 0.5f;
    float rest = (way - std::floor(way)) * 4 * (half.x + half.y);
    if (rest < 2 * half.x) return {rest - half.x, half.y};
    if ((rest -= 2 * half.x) < 2 * half.y) return {half.x, half.y - rest};
    if ((rest -= 2 * half.y) < 2 * half.x) return {half.x - rest, -half.y};
    return {-half.x, rest - 2 * half.x - half.y};
  }

  float roundTime = field("roundTime", 1.8f);
  bool isSecond = false;
};
const Component::Known<FrameSparks> known;

}  // namespace

void SparkleAround(const Object& reels, int reel, int row) {
  Object* frame = reels.Child(fmt::format("Frames/{}_{}", reel, row));
  if (!frame) return;
  Object* sparks = frame->Child("Sparks");
  if (!sparks) sparks = Template("slots/FrameSparks").Build(frame);
  sparks->SetActive(true);
}

}  // namespace slots
