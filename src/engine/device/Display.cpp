#include "engine/device/Display.h"

#include <SDL.h>

namespace engine {
namespace {

bool IsPortraitOrientation(Orientation one) {
  return one == Orientation::Portrait || one == Orientation::PortraitUpsideDown;
}

}  // namespace

Display& Display::Shared() {
  static Display& shared = *new Display;
  return shared;
}

void Display::SetSize(Vec2 pixels) {
  if (pixels == size) return;
  size = pixels;
  if (IsPortraitOrientation(orientation) != IsPortrait())
    orientation = IsPortrait() ? Orientation::Portrait : Orientation::LandscapeLeft;
  Changed.Raise();
}

float Display::Dpi() const {
  float dpi = 0;
  return SDL_GetDisplayDPI(0, &dpi, nullptr, nullptr) == 0 && dpi > 0 ? dpi : 96;
}

void Display::SetOrientation(Orientation wished) {
  if (wished == Orientation::Auto || wished == Orientation::Unknown || wished == orientation) return;
  orientation = wished;
  if (IsPortraitOrientation(wished) == IsPortrait()) return Changed.Raise();
  if (TurnAsked.HasSubscribers()) TurnAsked.Raise(IsPortraitOrientation(wished));
  else SetSize({size.y, size.x});
}

}  // namespace engine
