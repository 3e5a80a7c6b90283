#pragma once
#include <functional>
#include <string>
#include <vector>

#include "services/popups/PopupUniversal.h"

namespace shell {

// The wheels that wait for the player: how many of each kind, and what they are. Both texts are lists with commas, a
// part for each row; rows without a part are gone. Data besides those of PopupUniversal: "amountTexts", "descriptions"
// (Texts), "icons" (of the secret, the super and the fortune wheel), "rows".
class WheelPopup : public PopupStandard {
 public:
  void UpdateMainText(const std::string& text) override { Spread(text, amountTexts); }
  void UpdateTitle(const std::string& text) override { Spread(text, descriptions); }
  void UpdateImage(bool haveSecretWheel, bool haveSuperWheel, bool haveFortuneWheel);
  void Initialize(int variantId) override;
  void Hide(Vec2 showPosition, Vec2 hidePosition, PopupBackgroundController* background) override;
  void OnClickOk() override;
  bool IsWheel() const override { return true; }
  void OnMissClick(std::function<void()> action) { callback = std::move(action); }  // he left them

 private:
  void CloseOnMissClick() override { Dismiss(); }
  static void Spread(const std::string& list, const std::vector<Ref<Text>>& rows);
  std::vector<Ref<Text>> amountTexts = field("amountTexts"), descriptions = field("descriptions");
  std::vector<Ref<Object>> icons = field("icons");
  std::function<void()> callback;
};

}  // namespace shell
