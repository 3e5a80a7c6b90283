#pragma once
#include <optional>

#include "engine/device/Display.h"
#include "engine/scene/Component.h"
#include "engine/ui/CanvasScaler.h"

namespace shell {

// Tells everybody about another size or orientation of the screen. The first frame reports what it finds.
class ScreenListener : public Component {
 public:
  static Event<Vec2>& ScreenResolutionChanged();
  static Event<Orientation>& ScreenOrientationChanged();

  void OnLateFrame() override;

 private:
  std::optional<Vec2> res;
  std::optional<Orientation> orient;
};

// Changes how many units the canvas has when a game turns the screen. The first one made is the client's.
class CanvasScalerAxesSwitcher : public Component {
 public:
  static CanvasScalerAxesSwitcher* Instance() { return instance; }
  void SetLadscapeReferenceResolution() { SetReferenceResolution(landscapeReferenceResolution); }
  void SetPortraitReferenceResolution() { SetReferenceResolution(portraitReferenceResolution); }

  void OnCreate() override;

 private:
  void SetReferenceResolution(Vec2 size);
  Vec2 landscapeReferenceResolution = field("landscapeReferenceResolution", Vec2{1280, 720});
  Vec2 portraitReferenceResolution = field("portraitReferenceResolution", Vec2{720, 1280});
  Ref<CanvasScaler> canvasScaler;
  static inline Ref<CanvasScalerAxesSwitcher> instance;
};

}  // namespace shell
