#pragma once
#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"

namespace shell {

// A plate over its own page: `shell/Dialog`. It can grow out of what it tells about. Its cross, a tap beside it, another page
// or sub-page closes it. Data: "plate", "close" and "beside" (buttons).
class PageDialog : public Component {
 public:
  void OnCreate() override;
  void OnStart() override;

  void Show(std::optional<Vec2> from = {});  // a place on the screen
  void Hide();
  bool IsShown() const { return isShown; }
  void SetClosable(bool on);  // false: the player waits until it closes by itself
  Object* Plate() const { return plate; }

  Event<> Closed;

 private:
  void Vanish();  // with its page
  Ref<Object> plate = field("plate");
  Ref<Button> close = field("close"), beside = field("beside");
  Ref<CanvasGroup> group;
  Sequence motion;
  bool isShown = false;
};

}  // namespace shell
