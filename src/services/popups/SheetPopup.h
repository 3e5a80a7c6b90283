#pragma once
#include "services/popups/PopupUniversal.h"

namespace services {

// A popup that comes up from the lower edge and stays there. A tap beside it closes it.
class SheetPopup : public PopupUniversal {
 public:
  void Show(Vec2 showPosition, Vec2 hidePosition, PopupBackgroundController* background) override;
  void Hide(Vec2 showPosition, Vec2 hidePosition, PopupBackgroundController* background) override;

 private:
  void CloseOnMissClick() override { Dismiss(); }
};

}  // namespace services
