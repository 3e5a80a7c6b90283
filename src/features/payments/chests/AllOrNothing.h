#pragma once
#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Particles.h"
#include "engine/ui/Text.h"
#include "features/payments/Payments.h"

namespace features::payments {

// Two chests, and the player's choice. It shows an offer, mixes the chests, and opens the chosen one as its page says:
// it decides nothing.
class AllOrNothing : public Component {
 public:
  void OnCreate() override;
  void StartGame(const Decimal& startAmount, const Decimal& stake);
  // Opens the chosen chest; `prize` is what the player takes out now.
  void WinOrLoseAnimation(bool isWin, const Decimal& prize);
  void StartGameStep3(const Decimal& prize);  // the end of a round that was played before
  void LetChooseAgain();                      // nothing was played after all
  void EnableFinish(bool on);

  Event<> ActionChestSelected;
  Event<> ActionReadyForFinish;  // the result is on the screen
  Event<> ActionViewFinish;

 private:
  void ShowPage(int number);
  void OnStartClick();
  void OnChest(int side);
  void OnFinishClick() { ActionViewFinish.Raise(); }
  Routine MixChests();
  Routine OpenChest(bool isWin);
  void ShowResult(bool isWin, bool isRecovered, const Decimal& prize);
  static void Play(const char* sound);

  struct Chest {
    Ref<Button> button = field("button");
    Ref<Image> image = field("image");
    Vec2 home;
  };
  std::vector<Chest> chests = field("chests");  // left and right
  std::vector<Ref<Object>> pages = field("pages");
  Ref<Text> stake = field("stake"), playText = field("playText"), withdrawText = field("withdrawText"),
            startAmount = field("startAmount"), potentialAmount = field("potentialAmount"),
            restAmount = field("restAmount");
  Ref<Text> title = field("title"), resultBottom = field("resultBottom"), resultAmount = field("resultAmount");
  Ref<Object> resultPanel = field("resultPanel");
  Ref<Particles> moneyFx = field("moneyFx");
  Ref<Button> startButton = field("startButton"), finishButton = field("finishButton");
  int chosen = 0;
  Decimal prize;
  Routine running;
};

}  // namespace features::payments
