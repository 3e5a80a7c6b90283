#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace shell {

// The base of components that look different by day and by night.
class ThemeFollower : public Component {
 public:
  void OnStart() override;

 protected:
  virtual void OnTheme() = 0;  // called at the start, and when the player changes the theme
  bool IsNight() const;        // false if the player hasn't chosen a theme
};

// Sets the colour of a text or picture, and keeps its opacity.
template <class G> void Paint(const Ref<G>& graphic, Color color) {
  if (graphic) graphic->SetColor(color);
}

}  // namespace shell
