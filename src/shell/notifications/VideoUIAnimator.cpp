#include "engine/device/Display.h"
#include "engine/ui/Button.h"
#include "engine/ui/UIExtensions.h"
#include "shell/notifications/NotificationAnimationPopup.h"

namespace shell {

// The film of a message: a tap shows it over the whole message, the next one brings it back beside the text. "film":
// fills its parent; "stage": what it fills then; "buttons": that take the tap.
class VideoUIAnimator : public Component {
 public:
  void OnStart() override {
    for (const auto& button : buttons) button->Clicked.Subscribe(this, &VideoUIAnimator::Animate);
    Display::Shared().Changed.Subscribe(this, &VideoUIAnimator::Hide);
    panels->InfoPanelAnim.Subscribe(this, [this](bool) { Hide(); });
    Hide();
  }
  void OnDisable() override { Hide(); }

 private:
  void Animate() {
    if (motion.IsAlive()) return;
    isAtTarget = !isAtTarget;
    if (isAtTarget) panels->HideInfoPanel();
    else panels->ShowInfoPanel();
    for (CanvasGroup* controls : {smallControls.Get(), fullControls.Get()}) SetActive(controls, false);
    motion = TweenValue(this, size, isAtTarget ? 1 : 0, animationDuration, [this](float part) { Place(part); });
    motion.SetEase(Ease::InOutQuad).OnComplete([this] { ShowControls(); });
  }
  void Hide() {
    motion.Kill();
    isAtTarget = false;
    Place(0);
    ShowControls();
  }
  void ShowControls() {
    SetActive(smallControls, !isAtTarget);
    SetActive(fullControls, isAtTarget);
  }
  void Place(float part) {
    size = part;
    Object* frame = film->Parent();
    Area inner = frame->LocalArea(), whole = stage->LocalArea();
    Vec2 lower = frame->ToLocal(stage->World()(whole.min)) - inner.min,
         upper = frame->ToLocal(stage->World()(whole.Max())) - inner.Max();
    film->SetOffsets((lower + margin) * part, (upper - margin) * part);
  }

  static constexpr Vec2 margin{16, 16};
  Ref<Object> film = field("film"), stage = field("stage");
  std::vector<Ref<Button>> buttons = field("buttons");
  Ref<NotificationAnimationPopup> panels = field("panels");
  Ref<CanvasGroup> smallControls = field("smallControls"), fullControls = field("fullControls");
  float animationDuration = field("animationDuration", 0.5f);
  float size = 0;  // from 0, beside the text, to 1
  bool isAtTarget = false;
  Tween motion;
};

namespace {
const Component::Known<VideoUIAnimator> known;
}

}  // namespace shell
