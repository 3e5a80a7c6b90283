#pragma once
#include "engine/scene/Component.h"

namespace services {

class IPopup;

// A close button that stands beside the popups, not on them: it shows while one is there and hides that one.
class ClosePopupButton : public Component {
 public:
  void OnStart() override;

 private:
  void OnClick();
  void OnPopupShown(IPopup*) { Host()->SetActive(true); }
  void OnPopupHidden(IPopup*);

  bool hideAfterClick = field("hideAfterClick", true);
};

}  // namespace services
