#pragma once
#include "engine/ui/Action.h"
#include "engine/ui/Selectable.h"

namespace engine {

// Data: those of Selectable, and "onClick" (see Action).
class Button : public Selectable, public IPointerClick {
 public:
  Event<> Clicked;
  void Click();  // as if it had been tapped; ignored while it isn't interactable
  void OnPointerClick(PointerEvent& event) override;

 private:
  Actions onClick = field("onClick");
};

}  // namespace engine
