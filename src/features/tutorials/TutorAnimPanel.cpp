#include "core/ControllersManager.h"
#include "engine/motion/TweenAnimation.h"
#include "engine/ui/Text.h"
#include "features/tutorials/TutorialManager.h"

namespace features::tutorials {
namespace {

// Says for a moment that the hints are on or off now. Data: "info" (a text), "animation" (with the set "show").
class TutorAnimPanel : public Component {
 public:
  void OnStart() override {
    if (auto* manager = GetController<TutorialManager>()) manager->Switched.Subscribe(this, &TutorAnimPanel::AnimPanel);
  }

 private:
  void AnimPanel(bool isOn) {
    info->SetTerm(isOn ? "tutorInfoStatOn" : "tutorInfoStatOff");
    if (!leaving.IsAlive()) animation->Play("show");
    leaving.Kill();
    leaving = CallLater(this, 1.5f, [this] { animation->PlayBackwards("show"); });
  }

  Ref<Text> info = field("info");
  Ref<TweenAnimation> animation = field("animation");
  Tween leaving;
};

const Component::Known<TutorAnimPanel> known;

}  // namespace
}  // namespace features::tutorials
