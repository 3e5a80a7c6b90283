// No page uses it yet.
#pragma once
#include "core/IActivatable.h"
#include "engine/scene/Component.h"

namespace engine {
class CanvasGroup;
}

namespace slots {

// The base of a game's own popups. It only keeps whether the popup is open; the game shows and hides it.
class BasicSlotPopup : public Component, public IActivatable {
 public:
  void OnCreate() override;
  bool IsActive() const override { return isActive; }
  void Activate(const Param& param) override;
  void Deactivate() override;
  virtual void FastDeactivate();

 protected:
  Ref<engine::CanvasGroup> CanvasGroup;
  bool isActive = false;
};

}  // namespace slots
