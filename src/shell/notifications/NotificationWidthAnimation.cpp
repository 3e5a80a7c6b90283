#include "shell/notifications/NotificationWidthAnimation.h"

namespace shell {
namespace {

const Component::Known<NotificationWidthAnimation> known;
constexpr float margin = 26;  // to the edges of its parent

}  // namespace

void NotificationWidthAnimation::OnEnable() {
  if (auto* panels = GetInParents<NotificationAnimationPopup>())
    panels->InfoPanelAnim.Subscribe(this, &NotificationWidthAnimation::OnInfoPanelAnim);
  KillTweens(Host());
  Host()->SetSize({originalWidth, Host()->Size().y});
}

void NotificationWidthAnimation::OnInfoPanelAnim(bool opens) {
  KillTweens(Host());
  float width = opens ? std::min(targetWidth, Host()->Parent()->Size().x - 2 * margin) : originalWidth;
  SizeTo(Host(), {width, Host()->Size().y}, opens ? animationDuration : animationDuration / 2).SetEase(Ease::OutQuad);
}

}  // namespace shell
