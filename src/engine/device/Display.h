#pragma once
#include "engine/base/Enum.h"
#include "engine/base/Event.h"
#include "engine/base/Math.h"

namespace engine {

NAMED_ENUM(Orientation, Unknown = 0, Portrait = 1, PortraitUpsideDown = 2, LandscapeLeft = 3, LandscapeRight = 4,
           Auto = 5)

// The screen as the client sees it. The window loop tells it the size; to turn the screen, ask here, and the loop
// shapes its window accordingly.
class Display : public Owner {
 public:
  static Display& Shared();

  Vec2 Size() const { return size; }  // pixels
  void SetSize(Vec2 pixels);
  Insets safeMargins;  // pixels that a camera or rounded corners take
  float Dpi() const;

  Orientation GetOrientation() const { return orientation; }  // never Auto
  void SetOrientation(Orientation wished);
  bool IsPortrait() const { return size.y > size.x; }

  Event<> Changed;        // size or orientation
  Event<bool> TurnAsked;  // true for portrait: for the window loop

 private:
  Vec2 size{1280, 720};
  Orientation orientation = Orientation::LandscapeLeft;
};

}  // namespace engine
