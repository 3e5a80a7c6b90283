#pragma once
#include <string>

#include "engine/scene/Component.h"

namespace services {

// Gives the picture or text on its object a look of the theme, and another one when the theme changes. The looks stand
// in assets/config/*Theme.json.
class Themed : public Component {
 public:
  void OnCreate() override;
  void SetLook(std::string name);

 private:
  void Apply(float shown = 1);  // how much of it has not faded
  void OnThemeChange();
  std::string look = field("look");
  float opacity = 1;  // of the look's own colour
};

}  // namespace services
