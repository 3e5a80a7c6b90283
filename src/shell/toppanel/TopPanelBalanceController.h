#pragma once
#include <string>

#include "engine/motion/ClipPlayer.h"
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "models/PlayerBalanceModel.h"
#include "shell/pages/IPageNavigator.h"

namespace shell {

class TopPanelModel;

// What the balance is made of: real money and bonus money. The next tap, wherever it goes, closes it.
class PopUpBalance : public Component {
 public:
  void UpdateBalance(const std::string& realBalance, const std::string& bonusBalance);
  void OnEnable() override { isNew = true; }
  void OnFrame() override;

 private:
  bool isNew = false;  // the tap that opened it may have ended in this frame
  Ref<Text> realBalanceText = field("realBalanceText"), bonusBalanceText = field("bonusBalanceText");
};

// The player's money in the top panel, real and bonus money in one sum. More money is counted up; less shows at once.
class TopPanelBalanceController : public Component {
 public:
  void Init(TopPanelModel* topPanelModel);
  void DecreaseBalance(Decimal amount);
  void ShowBalancePopup(bool isOn);
  void SwitchBalancePopup();
  void HideBalancePopup() { ShowBalancePopup(false); }

 private:
  void OnBalanceChanged(Decimal balance);
  void OnPageChanged(IPage* page);
  void OnButtonClick();
  void CountTo(Decimal amount);
  void ShowAmount(const std::string& amount);
  void SetBonusLook(bool isOn);
  Decimal BonusMoney() const { return playerBalanceModel->PlayerBalance.BonusMoneyTotalBalance; }

  Ref<ClipPlayer> animator = field("animator");  // its clip "Anim" plays when money arrives
  Ref<Text> balanceLabel = field("balanceLabel");
  float balanceSpeed = field("balanceSpeed", 0.1f);  // seconds that it counts
  Ref<Button> balanceButton = field("balanceButton");
  Ref<PopUpBalance> balancePopup = field("balancePopup");
  Ref<Image> balanceBackground = field("balanceBackground");  // shows while there is bonus money

  Decimal previousBalance, currentBalance;
  bool isBalanceBackOn = false, wasBalanceBlocked = false;
  Tween tween;
  Ref<TopPanelModel> model;
  Ref<PlayerBalanceModel> playerBalanceModel;
};

}  // namespace shell
