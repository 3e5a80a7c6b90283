#pragma once
#include <string>

#include "engine/scene/Component.h"
#include "engine/ui/CanvasGroup.h"

namespace slots {

// The background behind the reels: one for the base game, and one for free spins.
class SlotBackgroundController : public Component {
 public:
  virtual void ChangeBackground(bool isFreespinMode, bool animated);

  // For `Backdrop`, which draws the place where a game is played: the frame of the reels, and the id of the game.
  Object* Frame() const { return frame; }
  const std::string& Game() const { return game; }

  Event<bool> Changed;  // with true if it is the background of free spins now

 protected:
  Ref<CanvasGroup> regularBackground = field("regularBackground");
  Ref<CanvasGroup> fsBackground = field("fsBackground");
  Ref<Object> frame = field("frame");
  std::string game = field("game");
  float fadeTime = field("fadeTime", 0.0f);  // 0: it changes at once
};

}  // namespace slots
