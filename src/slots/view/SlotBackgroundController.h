#pragma once
#include <string>

#include "engine/scene/Component.h"
#include "engine/ui/CanvasGroup.h"

namespace slots {

// What stands behind the reels: one look for the base game, one for free spins. The one fades into the other, or takes
// its place at once.
class SlotBackgroundController : public Component {
 public:
  virtual void ChangeBackground(bool isFreespinMode, bool animated);

  // For a Backdrop: the frame of the reels, and whose they are.
  Object* Frame() const { return frame; }
  const std::string& Game() const { return game; }

  Event<bool> Changed;  // whether it is that of free spins

 protected:
  Ref<CanvasGroup> regularBackground = field("regularBackground");
  Ref<CanvasGroup> fsBackground = field("fsBackground");
  Ref<Object> frame = field("frame");
  std::string game = field("game");
  float fadeTime = field("fadeTime", 0.3f);
};

}  // namespace slots
