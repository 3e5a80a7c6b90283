/*
 * Builds one particle system for each pair of neighbouring way points and fades them together
 * through a canvas group that starts invisible, so N points give N - 1 edges and a closed outline
 * must repeat its first point.
 */
#include "slots/symbols/SymbolsGroupEffect.h"

#include "engine/motion/Tween.h"

namespace slots {
namespace {
const Component::Known<SymbolsGroupEffect> known;
}

void SymbolsGroupEffect::OnCreate() {
  canvasGroup = Get<CanvasGroup>();
  if (!canvasGroup) canvasGroup = Host()->Add<CanvasGroup>();
  canvasGroup->SetAlpha(0);
}

void SymbolsGroupEffect::Activate(const std::vector<Vec2>& wayPoints) {
  isActive = true;
  for (size_t i = 1; i < wayPoints.size(); ++i) {
    auto* edge = symbolEdgeFX.Build<Particles>(Host());
    if (!edge) return;
    edge->Host()->SetWorldPosition(wayPoints[i - 1]);
    // Measured from the edge's own place, so its host must be moved there first.
    Vec2 way = edge->Host()->ToLocal(wayPoints[i]);
    edge->SetShape(way / 2, way);
    edge->Play();
    particles.push_back(edge);
  }
  FadeAnew(canvasGroup, 1, fadeDuration);
}

void SymbolsGroupEffect::Deactivate() {
  FadeAnew(canvasGroup, 0, fadeDuration).OnComplete([this] {
    isActive = false;
    Host()->Destroy();
  });
}

}  // namespace slots
