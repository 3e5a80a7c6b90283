#pragma once
#include <vector>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Particles.h"
#include "engine/ui/Text.h"
#include "features/payments/Payments.h"
#include "shell/widgets/Shiny.h"

namespace features::payments {

// Two chests, and the player's choice. It shows an offer, mixes the chests, and opens the chosen one as its page says:
// it decides nothing.
class AllOrNothing : public Component {
 public:
  void OnCreate() override;
  void StartGame(const Decimal& startAmount, const Decimal& stake);
  // Opens the chosen chest; `prize` is what the player takes out now.
  void WinOrLoseAnimation(bool isWin, const Decimal& prize);
  void WaitForOldRound();  // until the casino says how one that he left has ended
  void StartGameStep3(const Decimal& prize, const Decimal& stake);  // shows what it brought, or has cost
  void LetChooseAgain();                                            // nothing was played after all
  void EnableFinish(bool on);

  Event<> ActionChestSelected;
  Event<> ActionReadyForFinish;  // the result is on the screen
  Event<> ActionViewFinish;

 private:
  void Clear();
  void ShowPage(int number);
  void OnStartClick();
  void OnChest(int side);
  void OnFinishClick() { ActionViewFinish.Raise(); }
  Routine MixChests();
  Routine OpenChest(bool isWin);
  void ShowOpened(bool isFull);
  void ShowResult(bool isWin, bool isRecovered, const Decimal& prize);
  static void Play(const char* sound);

  // The page places the buttons, lying or upright: only the pictures in them move.
  struct Chest {
    Ref<Button> button = field("button");
    Ref<Image> image = field("image");
    Ref<Shiny> shine = field("shine");  // while it can be chosen
  };
  std::vector<Chest> chests = field("chests");  // left and right
  Ref<Image> opened = field("opened");
  std::vector<Ref<Object>> pages = field("pages");
  Ref<Text> stake = field("stake"), playText = field("playText"), withdrawText = field("withdrawText"),
            startAmount = field("startAmount");
  std::vector<Ref<Text>> potentialAmounts = field("potentialAmounts"), restAmounts = field("restAmounts");
  Ref<Text> title = field("title"), resultBottom = field("resultBottom"), resultAmount = field("resultAmount");
  Ref<Object> choice = field("choice"), resultPanel = field("resultPanel");  // what he can get, what he got
  Ref<Object> resultNothing = field("resultNothing");  // stands where the amount would, if an old round brought none
  Ref<Particles> moneyFx = field("moneyFx");
  Ref<Button> startButton = field("startButton"), finishButton = field("finishButton");
  int chosen = 0;
  Decimal start, staked, prize;
  Routine running;
};

}  // namespace features::payments
