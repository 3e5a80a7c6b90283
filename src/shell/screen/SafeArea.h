#pragma once
#include <vector>

#include "core/Manager.h"
#include "engine/device/Display.h"
#include "engine/scene/Component.h"

namespace shell {

// How far cameras and rounded corners reach into the screen, in pixels. All 0 until the first SafeArea has measured.
struct SafeAreaInfo {
  static inline float CanvasLeft = 0, CanvasBottom = 0, CanvasTop = 0, CanvasRight = 0;
  static void UpdateValues(float left, float bottom, float top, float right);
};

// Keeps panels of the main canvas within the part of the screen that nothing covers: "panels" on all sides, "heights"
// only above and below.
class SafeArea : public Component {
 public:
  void OnCreate() override;
  void OnFrame() override;

  Event<> Changed;  // the panels have another place

 private:
  void Apply();
  std::vector<Ref<Object>> panels = field("panels"), heights = field("heights");
  Insets applied;
  Vec2 screen;
};

// Tells, a moment after the screen was turned, that it stands still again.
class SafeAreaHelper : public Manager {
 public:
  Event<> ChangScreenOrientation;

  void OnStart() override;
  void OnLateFrame() override;

 private:
  Routine Check();
  float delay = field("delay", 0.05f);
  Orientation previousOrientation = Orientation::Unknown;
  bool isChecking = false;
};

}  // namespace shell
