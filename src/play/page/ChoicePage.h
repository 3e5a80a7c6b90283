#pragma once
#include "core/names/PopupData.h"
#include "play/page/GamePage.h"
#include "services/popups/IPopupManager.h"

namespace play {

// The page of a game that asks before it opens how wild it shall play, and which of its tables or looks it shall be.
class ChoicePage : public GamePage {
 public:
  void Activate(const Param& param) override;
  void Deactivate() override;

 protected:
  virtual void OnChosen(int volatility, int which) = 0;  // counted from one

  PopupData question = PopupData::VolatilityChoose;

 private:
  Ref<services::IPopup> choice;
};

}  // namespace play
