#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Particles.h"
#include "engine/ui/Text.h"
#include "shell/widgets/ThemeFollower.h"
#include "slots/instant/InstantGame.h"

// Zarvel, a lottery: the player picks ten of eighty numbers, twenty balls are drawn.
namespace games::zarvel {
using namespace slots;

struct ZarvelButtonColors {
  Color gridStartColor = field("start", Color{}), gridEndColor = field("end", Color{}),
        fontColor = field("font", Color{});
};
struct ZarvelGameContainer {  // the colours of the numbers, by day or at night
  ZarvelButtonColors idleColors = field("idle"), focusedColors = field("focused"), selectedColors = field("selected"),
                     disabledColors = field("disabled");
};

// A drawn number as a ball in the colour of its row. It belongs to a number of the grid, or is the big one.
class ZarvelBall : public Component {
 public:
  void Show(int number);
  void Hide();
  void Roll() const;                      // its number comes round
  void Greet(bool isMatched) const;       // a ring and sparks for one of the player's, else a gleam
  void SetMatchedStatus(bool isMatched);  // dims one that isn't
  void Pulse() const { motion->Play("pulse"); }

 private:
  std::vector<std::string> pictures = field("pictures");  // one for each row of the grid
  Ref<Image> image = field("image");
  Ref<Text> numberText = field("numberText");
  Ref<Object> matchedMask = field("matchedMask"), circle = field("circle");
  Ref<TweenAnimation> motion = field("motion");
  Ref<Particles> particle = field("particle");
};

class ZarvelGridButton : public Component, public IPointerDown, public IPointerUp, public IPointerClick {
 public:
  static constexpr int columns = 10, rows = 8;
  enum class State { Idle, Selected, Disabled };

  void Initialize(int number);
  void ChangeVisualState(const ZarvelButtonColors& colors);
  int Number() const { return number; }
  int Column() const { return (number - 1) % columns; }
  int Row() const { return (number - 1) / columns; }
  ZarvelBall& Ball() const { return *ball; }

  void OnPointerDown(PointerEvent&) override { Focus.Raise(this); }
  void OnPointerUp(PointerEvent&) override { DragEnd.Raise(this); }
  void OnPointerClick(PointerEvent&) override { Click.Raise(this); }

  Event<ZarvelGridButton*> Click, Focus, DragEnd;  // tapped; pressed; let go, wherever
  State state = State::Idle;

 private:
  Ref<Image> border = field("border");
  Ref<Text> digit = field("digit");
  Ref<ZarvelBall> ball = field("ball");
  int number = 0;
};

// Where the player picks his numbers: with the tenth all others rest.
class ZarvelGridController : public shell::ThemeFollower {
 public:
  static constexpr int maxBallsCount = 10;

  void OnCreate() override;
  void UnselectAll();
  void SelectRandom();
  void SelectConcrete(const std::vector<int>& numbers);
  void EnableChoice(bool on);
  const std::vector<int>& Selected() const { return selected; }  // in the order of the picks
  ZarvelGridButton* ButtonOf(int number) const;                  // nothing outside the grid

  Event<> UpdateSelectButtonsCount;

 protected:
  void OnTheme() override;

 private:
  void Arrange();
  void ShowAll();
  void ShowState(ZarvelGridButton& button);
  const ZarvelGameContainer& Colors() const { return IsNight() ? night : day; }
  void OnButtonClick(ZarvelGridButton* button);
  void OnButtonFocus(ZarvelGridButton* button);
  void OnDragEnd(ZarvelGridButton* button) { ShowState(*button); }
  void OnClear();
  void OnRandom();

  Template buttonTemplate = field("buttonTemplate");
  Vec2 step = field("step", Vec2{82, 61}), portraitStep = field("portraitStep", Vec2{66, 66});
  ZarvelGameContainer day = field("day"), night = field("night");
  Ref<Button> clearAll = field("clearAll"), random = field("random");
  Ref<Text> count = field("count");
  std::vector<Ref<ZarvelGridButton>> buttons;  // 1 to 80
  std::vector<int> selected;
  bool isEnabledChoices = true;
};

// The draw: each ball grows in the middle, then flies to its number; in fast games it lands there at once.
class ZarvelMatchAnimationController : public Component {
 public:
  void Match(const std::vector<int>& picks, const std::vector<int>& drawn, bool isFast);
  void ResetMatch();

  Event<bool> MatchElement;  // one of the player's?
  Event<> MatchFinish;

 private:
  Routine MatchProcess(std::vector<int> picks, std::vector<int> drawn, bool isFast);
  void SetFinalBallStatus(const std::vector<int>& picks, std::vector<int> drawn);

  Ref<ZarvelGridController> grid = field("grid");
  Ref<ZarvelBall> bigBall = field("bigBall");
  Vec2 cradle = field("cradle"),
       portraitCradle = field("portraitCradle");  // where balls come from, clear of the numbers
  float firstDelay = field("firstDelay", 0.5f), fastGameShowBallDelay = field("fastGameShowBallDelay", 0.25f);
  float showBigBall = field("showBigBall", 0.34f), showBigBallMatched = field("showBigBallMatched", 0.7f);
  float moveBigBallText = field("moveBigBallText", 0.2f), moveBigBall = field("moveBigBall", 0.22f);
  Routine draw;
};

// What so many hits win at the player's bet, for him to hope for the next one.
class ZarvelRung : public Component {
 public:
  int Hits() const { return count; }
  size_t Letters() const { return amount->GetText().size(); }
  void Show(int hits, Decimal money);
  void Light(bool on);

 private:
  int count = 0;
  Ref<Text> hits = field("hits"), amount = field("amount");
  Ref<Image> lit = field("lit");
};

// All of them, the highest above; side by side while the phone stands. There are as many as the casino pays.
class ZarvelLadder : public Component {
 public:
  void OnCreate() override;
  void Show(const std::vector<std::pair<int, Decimal>>& wins);
  void Light(int hits);  // none for less than 0

 private:
  void Arrange();
  Template rung = field("rung");
  std::vector<Ref<ZarvelRung>> rungs;
  size_t shown = 0;
};

class ZarvelGame : public InstantGame {
 public:
  void OnCreate() override;
  void Choose(const Json& play) override { grid->SelectConcrete(ReadValue<std::vector<int>>(play["input"])); }

 protected:
  void Prepare() override;
  void Lock(bool on) override;
  bool IsReady() const override { return grid->Selected().size() == ZarvelGridController::maxBallsCount; }
  Json Input() const override { return grid->Selected(); }
  void OnAsked() override;
  void Show(const PlayBaseStyleGameResponse& answer) override;
  void OnResult(bool isWin) override;
  std::pair<int, int> Matches() const override { return {currentMatches, ZarvelGridController::maxBallsCount}; }
  void Leave() override {
    matchAnimation->ResetMatch();
    winFx->Stop();
  }

 private:
  void TellChosen();
  void OnMatchElement(bool isMatched);
  void UpdateCount(int balls);
  void ShowHits(int count);
  void OnBetChanged(Decimal bet);
  void FadeFooter(float alpha, float seconds);

  Ref<ZarvelGridController> grid = field("grid");
  Ref<ZarvelMatchAnimationController> matchAnimation = field("matchAnimation");
  Ref<Text> ballsText = field("ballsText");
  // Of the chosen, and of the hits during the draw.
  Ref<Text> countTitle = field("countTitle"), countText = field("countText");
  Ref<Image> ballsImage = field("ballsImage");
  Ref<CanvasGroup> footer = field("footer");
  Ref<Particles> winFx = field("winFx");
  Ref<ZarvelLadder> ladder;
  int currentMatches = 0, balls = 0, hits = 0;
};

}  // namespace games::zarvel
