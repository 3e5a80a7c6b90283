#include "shell/screen/ScreenListener.h"

#include "engine/base/Format.h"
#include "engine/base/Log.h"

namespace shell {
namespace {
const Component::Known<ScreenListener> listener;
const Component::Known<CanvasScalerAxesSwitcher> switcher;
}  // namespace

Event<Vec2>& ScreenListener::ScreenResolutionChanged() {
  static auto& event = *new Event<Vec2>;
  return event;
}
Event<Orientation>& ScreenListener::ScreenOrientationChanged() {
  static auto& event = *new Event<Orientation>;
  return event;
}

void ScreenListener::OnLateFrame() {
  const Display& display = Display::Shared();
  if (res != display.Size()) {
    res = display.Size();
    MQLogger::Log(Format("Screen Resolution changed {0} x {1}", res->x, res->y));
    ScreenResolutionChanged().Raise(*res);
  }
  if (orient != display.GetOrientation()) {
    orient = display.GetOrientation();
    MQLogger::Log("Screen orientation changed " + NameOf(*orient));
    ScreenOrientationChanged().Raise(*orient);
  }
}

void CanvasScalerAxesSwitcher::OnCreate() {
  if (!instance) instance = this;
  canvasScaler = Get<CanvasScaler>();
}

void CanvasScalerAxesSwitcher::SetReferenceResolution(Vec2 size) {
  if (canvasScaler) canvasScaler->SetReferenceResolution(size);
}

}  // namespace shell
