#pragma once
#include "engine/scene/Component.h"

namespace slots {

// What voice control asks of a game's offer to buy its bonus.
class IBuyBonusPopupStateProvider {
 public:
  virtual ~IBuyBonusPopupStateProvider() = default;
  virtual bool IsBuyBonusPopupOpen() const = 0;
};
class IBuyBonusPopupVoiceController {
 public:
  virtual ~IBuyBonusPopupVoiceController() = default;
  virtual void SyncBetForVoice() = 0;  // the bet was changed by a word
  virtual void ClosePopupForVoice() = 0;
};

// The base of a game's own offer.
class BuyButtonController : public Component, public IBuyBonusPopupStateProvider, public IBuyBonusPopupVoiceController {
 public:
  bool IsBuyBonusPopupOpen() const override { return false; }
  virtual void ShowPopup() {}
  void SyncBetForVoice() override {}
  void ClosePopupForVoice() override {}
};

}  // namespace slots
