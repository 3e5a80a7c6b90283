#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "features/contests/Contests.h"

namespace features::contests {
namespace {

// A long description shows its beginning, and a button that unfolds the rest in place: its panel grows down, over what
// lies there, then the words take the room of what stands above them. Another tap folds them. Data: "text" in its
// "view" on the "panel", "button", "above" (gives way), "head" and "foot" (what stays free above the words and below
// the panel).
class DescriptionSizeControl : public Component {
 public:
  void OnCreate() override {
    button->Clicked.Subscribe(this, [this] {
      if (unfolded > 0) Fold();
      else Unfold();
    });
  }
  void OnDisable() override { Forget(true); }
  void OnLateFrame() override {
    if (std::exchange(shown, text->GetText()) != text->GetText()) Forget(true);
    if (unfolded > 0 && panel->Rect() != placed) Forget(false);  // the screen was turned, and all stands anew
    if (unfolded == 0) button->Host()->SetActive(text->Host()->Size().y > view->Size().y + lastLine);
  }

 private:
  void Unfold() {
    float missing = text->Host()->Size().y - view->Size().y;
    const Object* page = panel->Parent();
    float bottom = page->ToLocal(panel->World()(panel->LocalArea().min)).y;
    down = std::clamp(bottom - page->LocalArea().min.y - foot, 0.0f, missing);
    float top = panel->ToLocal(view->World()(view->LocalArea().Max())).y;
    up = std::clamp(panel->LocalArea().Max().y - top - head, 0.0f, missing - down);
    for (Object* one : above) one->SetActive(up == 0);
    button->Host()->SetRotation(180);
    MoveTo(1);
  }
  void Fold() {
    MoveTo(0).OnComplete([this] { Forget(false); });
  }
  const Tween& MoveTo(float part) {
    motion.Kill();
    motion = TweenValue(this, unfolded, part, 0.25f, [this](float now) { Set(now); });
    return motion.SetEase(Ease::InOutSine);
  }
  void Set(float part) {
    float more = part - std::exchange(unfolded, part);
    panel->SetOffsets(panel->OffsetMin() - Vec2{0, down * more}, panel->OffsetMax());
    view->SetOffsets(view->OffsetMin(), view->OffsetMax() + Vec2{0, up * more});
    placed = panel->Rect();
  }
  void Forget(bool back) {
    motion.Kill();
    if (back) Set(0);
    unfolded = 0;
    button->Host()->SetRotation(0);
    for (Object* one : above) one->SetActive(true);
  }

  static constexpr float lastLine = 26;  // an empty one
  Ref<Text> text = field("text");
  Ref<Object> view = field("view"), panel = field("panel");
  Ref<Button> button = field("button");
  std::vector<Ref<Object>> above = field("above");
  float head = field("head"), foot = field("foot");
  std::string shown;
  float unfolded = 0, down = 0, up = 0;
  RectTransform placed;
  Tween motion;
};
const Component::Known<DescriptionSizeControl> known;

}  // namespace
}  // namespace features::contests
