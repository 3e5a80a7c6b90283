#pragma once
#include "engine/motion/Animated.h"
#include "engine/ui/Visual.h"

namespace engine {

// Fades, greys out or lets touches through for everything below. The values of groups inside groups are multiplied.
class CanvasGroup : public Visual, public IFading {
 public:
  CanvasGroup();
  void OnEnable() override;
  void OnDisable() override;
  bool Hides() const override { return IsEnabled() && alpha == 0; }

  float GetAlpha() const override { return alpha; }
  void SetAlpha(float value) override;
  bool IsInteractable() const { return interactable; }
  void SetInteractable(bool on);
  bool BlocksRaycasts() const { return blocksRaycasts; }
  void SetBlocksRaycasts(bool on) { blocksRaycasts = on; }
  bool IgnoresParents() const { return ignoreParents; }
  void SetIgnoreParents(bool on);

  // What all groups above say together.
  static bool Interactable(const Object* object);

 private:
  void Tell();
  float alpha = field("alpha", 1.0f);
  bool interactable = field("interactable", true);
  bool blocksRaycasts = field("blocksRaycasts", true);
  bool ignoreParents = field("ignoreParents", false);
};

}  // namespace engine
