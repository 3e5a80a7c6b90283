#pragma once
#include <map>
#include <string>

#include "slots/popups/SlotPopup.h"

namespace slots {

// Shows a number of spins or an amount over the slot: free spins won, more of them, what they have brought. The game
// opens it and waits for `ActiveStateChanged(false)`: its button, a tap, the player's voice or time closes it.
class SlotGamePopup : public SlotPopup, public IVoiceContinuablePopup {
 public:
  SlotGamePopup();
  void OnStart() override;
  void OnFrame() override;

  void Activate(const Param& param) override;  // an int: spins; a Decimal: an amount; a text; nothing
  void Tell(const Param& param);               // the same, with nothing to press: the caller closes it
  void Deactivate() override;
  void DeactivateFast() override;

  void ActivateBuyBonusButton(bool activate, bool repeat, Decimal price);
  bool OffersBonus() const { return buyBonusButtonGO && buyBonusButtonGO->IsActive(); }

  void VoiceTriggerCollect(const VoiceCallback& onExecutionCompleted, VoiceAction action);
  void VoiceTriggerContinue(const VoiceCallback& onExecutionCompleted, VoiceAction action);
  bool TryVoiceContinue(VoiceAction action, VoiceTriggerResult& result) override;

  Event<> BuyBonusClicked;

 protected:
  void OnResultValue(Decimal value) override;

 private:
  void ShowValue(const Param& param);
  void TellNoWin(bool on);
  void TellOnly(bool on);
  void StartClosing();
  void OnBuyBonusClicked();
  void Hook(bool on);

  bool autoHide = field("autoHide", false);
  float popupDuration = field("popupDuration", 0.0f);
  float smallDuration = field("smallDuration", 0.0f);  // for an amount that is no big win, where it differs
  bool skippable = field("skippable", false);
  float skippableStartDelay = field("skippableStartDelay", 1.0f);
  // Terms of its texts by their paths, where nothing was won.
  std::map<std::string, std::string> withoutWin = field("withoutWin");
  bool isFsWinPopup = field("isFsWinPopup", false);  // automatic spins wait until it has closed
  Ref<Button> buyBonusButton = field("buyBonusButton"), multBtn;
  Ref<Text> buyBonusButtonText = field("buyBonusButtonText");
  Ref<Object> buyBonusButtonGO = field("buyBonusButtonGO"), buttonParticleGO = field("buttonParticleGO");
  Ref<Object> more = field("more");  // in place of its button, where it only tells: something greater follows

  double skippableFrom = 0;  // game time
  bool canSkip = false, tellsNoWin = false, onlyTells = false;
  std::map<std::string, std::string> usualTerms;
};

}  // namespace slots
