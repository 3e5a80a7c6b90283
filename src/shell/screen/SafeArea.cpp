#include "shell/screen/SafeArea.h"

#include <cstdlib>

#include "engine/motion/Tween.h"
#include "engine/ui/Preview.h"
#include "engine/ui/Stage.h"

namespace shell {
namespace {
const Component::Known<SafeArea> area;
const Component::Known<SafeAreaHelper> helper;

// ./look --notch 90: a camera that takes so many pixels at the left end of the screen, or at its upper one.
float notchDepth = 0;
const Preview::Setting notch("notch", [](const std::string& pixels) {
  notchDepth = static_cast<float>(std::atof(pixels.c_str()));
});
}  // namespace

void SafeAreaInfo::UpdateValues(float left, float bottom, float top, float right) {
  CanvasLeft = left;
  CanvasBottom = bottom;
  CanvasTop = top;
  CanvasRight = right;
}

// ---- the panels

void SafeArea::OnCreate() {
  Display& display = Display::Shared();
  if (notchDepth > 0)
    display.safeMargins = display.IsPortrait() ? Insets{0, 0, notchDepth, 0} : Insets{notchDepth, 0, 0, 0};
  Apply();
}

void SafeArea::OnFrame() {
  const Display& display = Display::Shared();
  if (applied != display.safeMargins || screen != display.Size()) Apply();
}

void SafeArea::Apply() {
  applied = Display::Shared().safeMargins;
  screen = Display::Shared().Size();
  float scale = Stage::Current().Scale();
  Vec2 lower = Vec2{applied.left, applied.bottom} / scale, upper = Vec2{applied.right, applied.top} / scale;
  for (const auto& panel : panels)
    if (panel) panel->SetOffsets(lower, -upper);
  for (const auto& panel : heights)
    if (panel) panel->SetOffsets({0, lower.y}, {0, -upper.y});
  SafeAreaInfo::UpdateValues(applied.left, applied.bottom, applied.top, applied.right);
  Changed.Raise();
}

// ---- the watch for turns

void SafeAreaHelper::OnStart() { previousOrientation = Display::Shared().GetOrientation(); }

void SafeAreaHelper::OnLateFrame() {
  if (!isChecking && Display::Shared().GetOrientation() != previousOrientation) Check();
}

Routine SafeAreaHelper::Check() {
  isChecking = true;
  co_await Seconds(delay);
  isChecking = false;
  Orientation orientation = Display::Shared().GetOrientation();
  if (std::exchange(previousOrientation, orientation) != orientation) ChangScreenOrientation.Raise();
}

}  // namespace shell
