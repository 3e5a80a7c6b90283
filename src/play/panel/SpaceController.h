#pragma once
#include <vector>

#include "core/IActivatable.h"
#include "engine/scene/Component.h"
#include "services/keys/ISpaceManager.h"

namespace engine {
class Button;
}

namespace play {

// Lets the space key tap the first button that can be tapped, while its element is shown.
class SpaceController : public Component, public services::ISpaceHandler {
 public:
  void OnDestroy() override;

  void OnElementViewActive(bool active);
  void OnSpaceClick() override;

 private:
  std::vector<Ref<Button>> buttons = field("buttons");  // the most important first
  bool isActive = false;
};

// The same for the buttons of the bet panel on its object.
class BetViewSpaceController : public SpaceController {
 public:
  void OnCreate() override;
};

// The same for the popup on its object.
class SlotPopupSpaceController : public SpaceController {
 public:
  void OnCreate() override;
};

}  // namespace play
