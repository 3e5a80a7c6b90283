#pragma once
#include "engine/scene/Object.h"

namespace shell {

// What pages ask of the panel at the top of the screen.
class ITopPanel {
 public:
  virtual ~ITopPanel() = default;
  virtual void SetButtonsBusy(bool busy) = 0;  // a play is under way
  virtual Object* PanelObject() const = 0;     // for features that cover it
};

}  // namespace shell
