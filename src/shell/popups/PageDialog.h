#pragma once
#include <optional>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"

namespace shell {

// A plate over its own page: `shell/Dialog`. It can grow out of what it tells about. Its cross, a tap beside it,
// another page or sub-page closes it. "on": buttons; "on" covers the plate; "flies": only this part grows out of there,
// and goes back.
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
  Ref<Object> plate = field("plate"), flies = field("flies");
  Ref<Button> close = field("close"), beside = field("beside"), on = field("on");
  Ref<CanvasGroup> group;
  Sequence motion;
  std::optional<Vec2> origin;
  Vec2 rest;  // of what flies
  bool isShown = false;
};

}  // namespace shell
