#pragma once
#include "core/IActivatable.h"
#include "engine/scene/Component.h"

namespace engine {
class CanvasGroup;
}

namespace slots {

// The least that a game's own popup needs: it says whether it is open. How it shows is up to it.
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
