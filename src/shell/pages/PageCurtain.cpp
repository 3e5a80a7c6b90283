#include "core/ControllersManager.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "shell/pages/IPageNavigator.h"

namespace shell {

// On a background above all pages: lifts whenever another page shows, so that none jumps into view.
class PageCurtain : public Component {
 public:
  void OnStart() override {
    Host()->SetActive(false);
    auto* navigator = GetController<IPageNavigator>();
    if (!navigator) return;
    navigator->PageChanged.Subscribe(this, &PageCurtain::Lift);
    navigator->OverlappedPageChanged.Subscribe(this, &PageCurtain::Lift);
  }

 private:
  void Lift(IPage*) {
    auto* picture = Get<Image>();
    if (!picture) return;
    KillTweens(picture);
    Host()->SetActive(true);
    picture->SetAlpha(1);
    FadeTo(picture, 0, duration).SetEase(Ease::OutQuad).OnComplete([this] { Host()->SetActive(false); });
  }
  float duration = field("duration", 0.2f);
};

namespace {
const Component::Known<PageCurtain> known;
}

}  // namespace shell
