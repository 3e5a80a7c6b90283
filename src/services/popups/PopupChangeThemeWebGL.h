#pragma once
#include "engine/ui/Canvas.h"
#include "services/popups/PopupUniversal.h"

namespace services {

// Asks for another look of the client. It lies above the other popups, on a canvas of its own that can be switched off.
class PopupChangeThemeWebGL : public PopupUniversal {
 public:
  void Initialize(int variantId) override;
  void Hide(Vec2 showPosition, Vec2 hidePosition, PopupBackgroundController* background) override;
  void SwitchOffCanvas(bool value);

 private:
  Ref<Canvas> canvas = field("canvas");
};

}  // namespace services
