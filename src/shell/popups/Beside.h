#pragma once
#include "engine/scene/Component.h"

namespace shell {

// The ground around a dialog, the search or the menu: a tap there puts it away, and so does Escape
// (KeysEverywhere.cpp).
struct IBeside {
  virtual ~IBeside() = default;
};
struct Beside : Component, IBeside {};

}  // namespace shell
