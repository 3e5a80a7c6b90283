#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace shell {

// The base of components that hold their day look and their night look side by side.
class ThemeFollower : public Component {
 public:
  void OnStart() override;

 protected:
  virtual void OnTheme() = 0;  // at the start, and each time the player chooses
  bool IsNight() const;        // day where nobody chooses
};

// What labels and icons have in common: their colour, but not how opaque they are.
template <class G> void Paint(const Ref<G>& graphic, Color color) {
  if (graphic) graphic->SetColor(color);
}

}  // namespace shell
