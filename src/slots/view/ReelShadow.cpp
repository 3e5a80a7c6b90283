#include "slots/view/ReelShadow.h"

#include "engine/motion/Animated.h"
#include "engine/motion/Tween.h"

namespace slots {
namespace {
const Component::Known<ReelShadow> known;
}

void ReelShadow::Use(Component* picture) {
  layer = picture;
  if (auto* fading = dynamic_cast<IFading*>(picture)) alpha = fading->GetAlpha();
  Hide();
}

void ReelShadow::Dim(bool on) {
  auto* fading = dynamic_cast<IFading*>(layer.Get());
  if (!fading || (!on && !layer->IsEnabled())) return;
  if (!layer->IsEnabled()) fading->SetAlpha(0);
  KillTweens(layer);
  layer->SetEnabled(true);
  FadeTo(layer, on ? alpha : 0, dimTime).OnComplete([this, on] {
    layer->SetEnabled(on);
    dynamic_cast<IFading&>(*layer).SetAlpha(alpha);
  });
}

void ReelShadow::Show() {
  if (layer) layer->SetEnabled(true);
}

void ReelShadow::Show(float endValue, float duration) {
  if (!layer) return;
  FadeAnew(layer, 0, 0).Complete();
  layer->SetEnabled(true);
  FadeTo(layer, endValue, duration);
}

void ReelShadow::Hide() {
  if (!layer) return;
  KillTweens(layer);
  layer->SetEnabled(false);
}

void ReelShadow::Hide(float duration) {
  if (!layer) return;
  FadeAnew(layer, 0, duration).OnComplete([layer = layer] { layer->SetEnabled(false); });
}

}  // namespace slots
