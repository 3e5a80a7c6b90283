#pragma once
#include "engine/scene/Component.h"

namespace slots {

// The dark layer over the reels of a slot. Symbols that win are drawn above it.
class ReelShadow : public Component {
 public:
  void Use(Component* picture);  // the picture that darkens the reels; nullptr: nothing gets dark
  void Show();
  void Show(float alpha, float duration);
  void Hide();
  void Hide(float duration);
  void Dim(bool on);  // fades it in, as dark as its picture is, or out

  static constexpr float dimTime = 0.15f;

 private:
  Ref<Component> layer;
  float alpha = 1;
};

}  // namespace slots
