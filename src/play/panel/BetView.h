#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Decimal.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "play/panel/AutomaticSpins.h"
#include "play/panel/BetChoice.h"

namespace engine {
class Button;
class Canvas;
class CanvasGroup;
class Text;
class Toggle;
}  // namespace engine
namespace shell {
class ISubPage;
class TextCounter;
}  // namespace shell

namespace play {

class AutoPlay;
class ITurboGameManager;
class ITurboGamePlayStopController;
class AutospinsContinueTooltip;
class ShowHideSelectPanel;
class ShowHideSettingsPanel;

NAMED_ENUM(BetType, Default = 0, Battle = 1)

// The bet panel of a game: the bet with its two buttons, the play and stop buttons, automatic spins, and WIN. A panel
// may lack some of these parts.
class BetView : public Component {
 public:
  BetView();
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

  // ---- called by the game page
  // `forceUpdateToDefault`: choose the default bet even if the player's present bet is in the list.
  virtual void Init(Decimal defaultBet, const std::vector<play::Bet>& bets, bool forceUpdateToDefault);
  void Deactivate();
  virtual void LetPlay(bool isValid);
  virtual void LetStop(bool isValid);
  void LetPlayAgain(bool isValid);  // the button beside a result
  void UpdateWin(Decimal win, float delay, bool immediate);
  Decimal Win() const { return shownWin; }  // of the whole round, also while WIN still counts up to it
  void SetFinalView(bool isWin, int matches, int maxMatches, bool needPlaySounds);
  void LetChangeBet(bool isActive);  // switches the buttons that can't be used while the reels spin
  AutomaticSpins& Automatic() { return automatic; }
  bool HasAutomaticSpins() const { return automatic.Left() > 0; }
  void StopAutomaticSpins(AutomaticSpins::Reason why);
  void AwaitAnswer(bool on);  // true: shows after a while that the casino is late
  void OnEnoughMoney() { EnoughMoney.Raise(); }
  Object* RootObject() const { return Host(); }
  void AnnounceBet() { BetChanged.Raise(Bet()); }
  virtual play::BetType BetType() const { return play::BetType::Default; }
  virtual std::string WhoseWin() const { return {}; }  // unless it is his own

  // ---- bets
  Decimal Bet() const { return choice.Bet(); }
  BetChoice& Choice() { return choice; }     // call `UpdateBetShow` after a change
  void UpdateBetShow(bool isUpdateButtons);  // chooses the bet at the current index, and shows it
  void SetBet(Decimal selectedBet);
  void ReturnToBet(Decimal own);  // after a round at another one: if his next tap costs something else, it stirs
  bool ReturnToOwnBet();          // the same for the bet that `Choice` keeps for him; false if it keeps none
  void SetReplayBet(Decimal replayBet);

  // ---- what was won
  void ResetResultField();

  // ---- spins without a tap
  bool EmulateOnPlayClicked(int betIndex, Decimal betAmount);
  void AutoSpinsEmulateOnPlayClicked(bool resetResult) { PlayClicked({}, resetResult); }
  void ValidateAutoplay(bool isValid);
  bool IsCovered() const;  // whether a popup or a page covers it, so that automatic spins couldn't be stopped
  void ShowHideAutospinsContinueTip(bool show, float seconds);
  // That they have ended by themselves, until he taps: that tap may be meant to stop them, and does nothing else.
  void TellAutomaticSpinsOver();
  bool IsTellingOfAutomaticSpins() const;  // the one or the other
  void CloseChoices();                     // closes the lists of settings, bets and automatic spins

  // ---- for who plays without a finger: what a tap does, unless that button sleeps
  bool IsActive() const { return isActive; }
  bool TapPlay();
  bool HoldsTap();  // the play button waits for a pause in his taps, and so does a table that takes bets
  bool TapStop();
  bool CanStepBet(int by) const;  // -1: the lower one, 1: the higher one
  void StepBet(int by);

  bool IsTextGame() const;  // whether the game shows rows of text in place of reels
  Object* TrialSpinSpawnPoint() const { return trialSpinSpawnPoint; }

  Event<Decimal> PlayTextGame;  // raised in text mode, in place of `PlayGame` and `StopGame`
  Event<> StopTextGame;
  Event<> EnoughMoney;
  Event<Decimal> BetShowUpdated;  // with the bet that the player sees
  Event<bool> StopButtonValidated;
  Event<> AutoPlayStart;
  Event<Decimal, Decimal, bool> WinShown;  // with the former win, the new one, and whether it doesn't count up to it
  Event<bool> EndShown;                    // with whether the round has won

  Event<bool> ActiveStatusChanged;
  Event<Decimal> PlayGame;
  Event<Decimal> BetChanged;
  Event<> ResetGame;
  Event<> StopGame;
  Event<bool> FastAnimationStateChanged;
  Event<int, Decimal> AutoplaySet;  // with the number of spins (0: they have ended), and the bet

 protected:
  void OnPlayClicked();
  void PlayClicked(std::optional<Decimal> selectedBet, bool resetResult);

 private:
  void OnStopClicked();
  void OnResetClicked();
  void OnAutomaticSpinsChanged();
  bool IsFingerOnStop() const;
  void ShowStopAutoplay(bool on);
  void OnAutoplaySet(int spinAmount);
  void OnFastGameValueChanged(bool isChecked) { FastAnimationStateChanged.Raise(isChecked); }
  void OnChangeFullAnimation(bool isBlurAvailable);
  void OnReplayGameStateChanged(bool) { ResetResultField(); }
  void OnSubPageChanged(shell::ISubPage*) { CloseChoices(); }
  void ClosePanels();
  void OnPlusClicked() { StepBet(1); }
  void OnMinusClicked() { StepBet(-1); }
  void ShowPlayButton();
  void ShowBetButtons(bool isActive);
  void ShowWin(Decimal win, bool immediate);
  Routine CoUpdateWin(Decimal win, float delay, bool immediate);
  Routine CoPointOutBet();

  Ref<Canvas> startContainer = field("startContainer"), finishContainer = field("finishContainer");
  Ref<Canvas> looseElement = field("looseElement");
  Ref<Text> betField = field("betField"), betFieldReplay = field("betFieldReplay");
  Ref<shell::TextCounter> resultField = field("resultField");
  Ref<Button> minusBetButton = field("minusBetButton"), plusBetButton = field("plusBetButton");
  Ref<Button> playButton = field("playButton"), resetButton = field("resetButton"), stopButton = field("stopButton");
  Ref<Button> stopAutoplayButton = field("stopAutoplayButton");
  Ref<CanvasGroup> stopAutoplayCanvasGroup = field("stopAutoplayCanvasGroup");
  Ref<Toggle> fastGameToggle = field("fastGameToggle");
  Ref<Text> finishMatchField = field("finishMatchField");
  Ref<CanvasGroup> validButtonGroup = field("validButtonGroup");
  Ref<AutoPlay> autoPlay = field("autoPlay");
  std::vector<Ref<Button>> playDependentButtons = field("playDependentButtons");
  Ref<Object> silence = field("silence"), betRect = field("betRect"),
              trialSpinSpawnPoint = field("trialSpinSpawnPoint");
  Ref<ShowHideSettingsPanel> showHideSettingsPanel = field("showHideSettingsPanel");
  Ref<AutospinsContinueTooltip> autospinsContinueTooltip = field("autospinsContinueTooltip");
  Ref<ShowHideSelectPanel> showHideSelectPanel = field("showHideSelectPanel");
  const bool hidesEnd = field("finishContainerCanBeDisabled", true);  // when a game opens
  std::vector<Vec2> betSizeCont = field("betSizeCont");  // the size of the bet's box, and its size in Nigeria

  Ref<CanvasGroup> stopCanvasGroup;
  Ref<ITurboGameManager> turboGameManager;
  Ref<ITurboGamePlayStopController> turboGamePlayStopController;
  BetChoice choice;
  Decimal shownWin = 0;
  Routine winUpdate, returned;
  Tween timeout;
  bool isActive = false;
  // Whether the game wants the play button active. Automatic spins may keep it off for now; it comes on when they end.
  bool playWanted = false;
  AutomaticSpins automatic;
};

}  // namespace play
