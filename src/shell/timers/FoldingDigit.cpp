#include "engine/motion/Tween.h"
#include "engine/ui/Text.h"

namespace shell {
namespace {

// A digit of a flip clock: its upper half folds down, and the lower one follows. "character": which one of that text it
// shows; "downPart": what folds; "downBehind": what stays.
class FlipDigit : public Component {
 public:
  void OnFrame() override {
    const std::string& text = source->GetText();
    std::string now = character < std::ssize(text) ? text.substr(static_cast<size_t>(character), 1) : "";
    if (now == shown || flip.IsPlaying()) return;
    Flip(std::exchange(shown, now), now);
  }

 private:
  void Flip(const std::string& before, const std::string& now) {
    for (Text* one : {upPart.Get(), downBehind.Get()}) one->SetText(before);
    for (Text* one : {downPart.Get(), upBehind.Get()}) one->SetText(now);
    flip = TweenValue(this, 0, 180, durationFlip, [this](float angle) {
      float seen = std::cos(angle * std::numbers::pi_v<float> / 180);
      upPart->Host()->Parent()->SetScale(Vec2{1, std::max(0.0f, seen)});
      downPart->Host()->Parent()->SetScale(Vec2{1, std::max(0.0f, -seen)});
    });
    flip.SetEase(Ease::Linear);
  }
  Ref<Text> source = field("source"), upPart = field("upPart"), downPart = field("downPart"),
            upBehind = field("upBehind"), downBehind = field("downBehind");
  int character = field("character", 0);
  float durationFlip = field("durationFlip", 0.4f);
  std::string shown;
  Tween flip;
};

const Component::Known<FlipDigit> known;

}  // namespace
}  // namespace shell
