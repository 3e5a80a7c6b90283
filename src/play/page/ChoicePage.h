#pragma once
#include "core/names/PopupData.h"
#include "play/page/GamePage.h"
#include "services/popups/IPopupManager.h"

namespace play {

// The page of a game that lets the player choose the volatility and one of its tables or looks before it opens.
class ChoicePage : public GamePage {
 public:
  void Activate(const Param& param) override;
  void Deactivate() override;

 protected:
  virtual void OnChosen(int volatility, int which) = 0;  // both count from 1

  PopupData question = PopupData::VolatilityChoose;

 private:
  Ref<services::IPopup> choice;
};

}  // namespace play
