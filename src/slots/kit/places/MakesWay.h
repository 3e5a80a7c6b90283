#pragma once
#include "engine/device/Display.h"
#include "engine/scene/Component.h"

namespace slots {

// Add it to an object that serves only while nothing happens, such as the numbers of the lines. Upright, where there is
// little room, the words of a `Toast` may stand in its place; it isn't there meanwhile. With "alsoLying" they may do so
// however the phone is held.
class MakesWay : public Component {
 public:
  bool IsWilling() const { return alsoLying || Display::Shared().IsPortrait(); }

 private:
  bool alsoLying = field("alsoLying", false);
};

}  // namespace slots
