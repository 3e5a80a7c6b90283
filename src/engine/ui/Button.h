#pragma once
#include "engine/ui/Action.h"
#include "engine/ui/Selectable.h"

namespace engine {

// Data: those of Selectable, and "onClick" (see Action).
class Button : public Selectable, public IPointerClick {
 public:
  Event<> Clicked;
  void Click();  // as if it had been tapped; nothing while it is not interactable
  void OnPointerClick(PointerEvent& event) override;

 private:
  Actions onClick = field("onClick");
};

}  // namespace engine
