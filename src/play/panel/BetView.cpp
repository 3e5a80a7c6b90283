#include "play/panel/BetView.h"

#include <fmt/format.h>

#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/InfoMQContainer.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/data/Localization.h"
#include "engine/device/AppLifecycle.h"
#include "engine/scene/World.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Stage.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/UIExtensions.h"
#include "play/interfaces/ITurboGameManager.h"
#include "play/interfaces/ITurboGamePlayStopController.h"
#include "play/panel/AutoPlay.h"
#include "play/panel/HudPopups.h"
#include "play/records/SameBet.h"
#include "services/audio/AudioManager.h"
#include "services/popups/IPopupManager.h"
#include "services/text/NumberFormatHelper.h"
#include "services/theme/BlurController.h"
#include "shell/pages/IPageNavigator.h"
#include "shell/widgets/TextCounter.h"

namespace play {
namespace {
const Component::Known<BetView> known;

constexpr float disabledAlpha = 0.35f;
constexpr double settleTime = 0.35;  // seconds

bool CanTap(const Button* button) { return button && button->GetInteractable(); }
bool IsPressed(const Button* button) { return button && button->CurrentState() == Selectable::State::Pressed; }
void Enable(Button* button, bool on) {
  if (button) button->SetInteractable(on);
}
void Show(Canvas* canvas, bool on) {
  if (canvas) canvas->SetEnabled(on);
}
template <class T> CanvasGroup* GroupOf(const Ref<T>& part) {
  return part ? part->template Get<CanvasGroup>() : nullptr;
}
void StopFinishSound() { StopSound("Finish"); }
}  // namespace

BetView::BetView() = default;

void BetView::OnCreate() {
  // Before the PortraitLayout arranges the panel: upright, the box has a size of its own.
  const size_t market = InfoMQContainer::Instance().GetCurrentCountry() == Country::Nigeria ? 1 : 0;
  if (betRect && market < betSizeCont.size()) betRect->SetRectSize(betSizeCont[market]);
  if (betField) betField->SetText(ShowBet(defaultBet));
  if (betButtonField) betButtonField->SetText(Json(defaultBet).Text());
  Enable(playButton, false);
  if (playButton) playButton->Clicked.Subscribe(this, &BetView::OnPlayTapped);
  if (resetButton) resetButton->Clicked.Subscribe(this, &BetView::OnResetClicked);
  if (stopButton) stopButton->Clicked.Subscribe(this, &BetView::OnStopClicked);
  if (stopAutoplayButton) stopAutoplayButton->Clicked.Subscribe(this, &BetView::OnStopAutoplayClicked);
  if (plusBetButton) plusBetButton->Clicked.Subscribe(this, &BetView::OnPlusClicked);
  if (minusBetButton) minusBetButton->Clicked.Subscribe(this, &BetView::OnMinusClicked);
  if (fastGameToggle) fastGameToggle->Changed.Subscribe(this, &BetView::OnFastGameValueChanged);
  if (autoPlay) autoPlay->AutoSpinSet.Subscribe(this, &BetView::OnAutoplaySet);
  stopCanvasGroup = GroupOf(stopButton);
  resultCanvasGroup = GroupOf(resultField);
  resultCanvasGroupReplay = GroupOf(resultFieldReplay);
  turboGamePlayStopController = GetBelow<ITurboGamePlayStopController>(Inactive::Include);
  ValidateStopButton(false);
  ValidateStopAutoplayButton(false);
  otherGone = -1;  // the player hasn't seen another button yet, so his first tap counts at once
}

void BetView::OnStart() {
  // Whoever has left the client sees none of his bets. The spin that turns is played to its end.
  AppLifecycle::Shared().FocusChanged.Subscribe(this, [this](bool isHere) {
    if (!isHere && isActive && HasAutomaticSpins()) OnAutoplaySet(0);
  });
  turboGameManager = FindController<ITurboGameManager>();
  if (turboGameManager) turboGameManager->ReplayGameStateChanged.Subscribe(this, &BetView::OnReplayGameStateChanged);
  if (showHideSettingsPanel) {
    showHideSettingsPanel->FullAnimationChanged.Subscribe(this, &BetView::OnChangeFullAnimation);
    showHideSettingsPanel->Init();
  }
  if (showHideSelectPanel) showHideSelectPanel->Init();
  if (autospinsContinueTooltip) autospinsContinueTooltip->Init();
  if (auto* navigator = GetController<IPageNavigator>())
    navigator->SubPageChanged.Subscribe(this, &BetView::OnSubPageChanged);
}

void BetView::OnChangeFullAnimation(bool) {
  if (auto* blur = GetController<BlurController>()) blur->UpdateBlur.Raise(true);
}

void BetView::CloseChoices() {
  ClosePanels();
  if (autoPlay) autoPlay->HidePanel();
}

void BetView::ClosePanels() {
  if (showHideSettingsPanel) showHideSettingsPanel->SetShowHidePanel(false);
  if (showHideSelectPanel) showHideSelectPanel->SetShowHidePanel(false);
  if (autospinsContinueTooltip) autospinsContinueTooltip->SetShowHidePanel(false);
}

// ---- in and out of service

void BetView::Init(Decimal newDefault, const std::vector<play::Bet>& newBets, bool forceUpdateToDefault) {
  defaultBet = newDefault;
  BetChanged.Raise(defaultBet);
  bets = baseBets = ByAmount(newBets);
  isActive = true;
  ActiveStatusChanged.Raise(true);

  int index = FindBet(Bet());
  if (index >= 0) currentBetIndex = index;
  if (forceUpdateToDefault || index < 0) {
    bet = defaultBet;
    if ((index = FindBet(Bet())) >= 0) currentBetIndex = index;
  }
  if (betField) betField->SetText(ShowBet(bet));
  Show(startContainer, true);
  if (finishContainerCanBeDisabled) Show(finishContainer, false);
  ValidateStopButton(false);
  ValidateStopAutoplayButton(false);
  UpdateAutoPlay(0);
  isOneBet = bets.size() < 2;
  ShowBetButtons(true);
  ValidatePlayButton(false);  // the game says when it is ready
}

void BetView::Deactivate() {
  isActive = false;
  ActiveStatusChanged.Raise(false);
  Show(startContainer, false);
  Show(finishContainer, false);
  playWanted = false;
  Enable(playButton, false);
  Enable(stopButton, false);
  ClosePanels();
  StopFinishSound();
  AwaitAnswer(false);
  ResetBuyBonusState();  // otherwise the bonus would be bought when the player returns
}

// ---- bets

int BetView::FindBet(Decimal amount) const {
  auto found = std::ranges::find_if(bets, [&](const play::Bet& one) { return IsSameBet(one.amount, amount); });
  return found == bets.end() ? -1 : static_cast<int>(found - bets.begin());
}

// Every redraw of the bet also announces it.
std::string BetView::ShowBet(Decimal amount) {
  BetChanged.Raise(amount);
  return Format(Term("BetFieldLocalFormat"), AmountText(amount));
}

void BetView::UpdateBets(std::vector<play::Bet> newBets, Decimal betMultiplier) {
  bets = std::move(newBets);
  currentBetMultiplier = betMultiplier > 0 ? betMultiplier : 1;
}

void BetView::UpdateCurrentBetIndex() {
  if (int index = FindBet(Bet()); index >= 0) currentBetIndex = index;
}

void BetView::UpdateBetShow(bool isUpdateButtons, bool) {
  if (bets.empty()) return;
  currentBetIndex = isOneBet ? 0 : std::clamp(currentBetIndex, 0, static_cast<int>(bets.size()) - 1);
  if (isUpdateButtons) ShowBetButtons(true);
  bet = bets[currentBetIndex].amount;
  std::string text = ShowBet(bet);
  if (currentBetMultiplier != 1) text = ShowBet(Bet());
  if (betField) betField->SetText(text);
  BetShowUpdated.Raise(Bet());
}

void BetView::ShowBetButtons(bool active) {
  Enable(minusBetButton, active && !isOneBet && currentBetIndex > 0);
  Enable(plusBetButton, active && !isOneBet && currentBetIndex < static_cast<int>(bets.size()) - 1);
}

void BetView::StepBet(int by) {
  currentBetIndex += by;
  UpdateBetShow(true);
  Analytic::Send({"mq_slot_hud_change_bet", {{"bet", bet}}});
}

void BetView::SetBet(Decimal selectedBet) {
  if (int index = FindBet(selectedBet); index >= 0) {
    currentBetIndex = index;
    return UpdateBetShow(true);
  }
  if (currentBetMultiplier <= 1) return;
  // An interrupted game may have a multiplied bet that isn't in the list any more. It is shown, but not chosen.
  if (betField) betField->SetText(ShowBet(OneOf(selectedBet)));
  BetShowUpdated.Raise(OneOf(selectedBet));
}

// Shows the bet of a replay in place of the player's own, without raising `BetChanged`. 0 shows his own again.
void BetView::SetReplayBet(Decimal replayBet) {
  if (!betField || !betFieldReplay) return;
  const bool isReplay = replayBet > 0;
  betFieldReplay->SetText(isReplay ? Format(Term("BetFieldLocalFormat"), AmountText(replayBet)) : "");
  betField->SetEnabled(!isReplay);
}

// ---- play

// A tap right after "stop" or "again" has made room for the play button was meant for that one, and must not place a
// bet. After "again" this also holds for further quick taps, or the player would play a table that he hasn't seen.
void BetView::OnPlayTapped() {
  if (Time().real - otherGone > settleTime) return OnPlayClicked(false);
  if (resetButton) otherGone = Time().real;
}

void BetView::OnPlayClicked(bool) {
  if (CanTap(stopButton)) return;
  if (!turboGameManager || !turboGameManager->IsActiveForPlayer()) return PlayClicked({}, true);
  if (!turboGamePlayStopController) return MQLogger::LogError("turboGamePlayStopController is NULL");
  if (CanTap(playButton))
    turboGamePlayStopController->PlayTurboGame(WhileAlive(this, [this] { PlayClicked({}, true); }));
}

void BetView::PlayClicked(std::optional<Decimal> selectedBet, bool resetResult) {
  if (turboGameManager && turboGameManager->IsReplay()) return;
  playWanted = false;
  startGameFromPopup = false;  // if the player taps "play" before a chosen bonus has begun, the bonus is given up
  Enable(playButton, false);
  if (resetResult) ResetResultField();
  (IsTextGame() ? PlayTextGame : PlayGame).Raise(selectedBet.value_or(bet));
}

bool BetView::IsTextGame() const { return turboGameManager && turboGameManager->GameMode() == TurboGameMode::Text; }

void BetView::OnStopClicked() {
  if (HasAutomaticSpins()) OnStopAutoplayClicked();
  if (!CanTap(stopButton)) return;
  (IsTextGame() ? StopTextGame : StopGame).Raise();
  Analytic::Send({"mq_slot_hud_button_force_stop", {{"userAction", true}}});
}

void BetView::OnResetClicked() {
  otherGone = Time().real;
  ResetGame.Raise();
  StopFinishSound();
}

void BetView::ValidatePlayButton(bool isValid) {
  playWanted = isValid;
  ShowPlayButton();
}

// The play button stays off before a bought bonus, which begins by itself, and during automatic spins, which can only
// be stopped.
void BetView::ShowPlayButton() {
  if (startGameFromPopup) return;
  bool valid = playWanted && !CanTap(stopAutoplayButton) && !(autoPlay && autoPlay->IsAutoSpinActive());
  Enable(playButton, valid);
  if (validButtonGroup) validButtonGroup->SetAlpha(valid ? 1 : disabledAlpha);
}

// The reels spin until the casino answers. After three seconds the panel says that the casino is late.
void BetView::AwaitAnswer(bool on) {
  timeout.Kill();
  if (!silence) return;
  silence->SetActive(false);
  if (on) timeout = CallLater(this, 3, [this] { silence->SetActive(true); }, TweenClock::Real);
}

void BetView::ValidateStopButton(bool isValid) {
  if (!stopCanvasGroup) return;
  // The two stop signs take each other's place, also while the player's finger lies on one of them.
  if (HasAutomaticSpins() && (IsPressed(stopButton) || IsPressed(stopAutoplayButton))) OnStopAutoplayClicked();
  if (!isValid && CanTap(stopButton)) otherGone = Time().real;
  Enable(stopButton, isValid);
  SetActiveWithInteractable(stopCanvasGroup, isValid);
  StopButtonValidated.Raise(isValid);
}

void BetView::ValidateStopAutoplayButton(bool isValid) {
  if (!isValid && CanTap(stopAutoplayButton)) otherGone = Time().real;
  SetActiveWithInteractable(stopAutoplayCanvasGroup, isValid);
  Enable(stopAutoplayButton, isValid);
  ShowPlayButton();
}

void BetView::ChangeButtonStateOnPlayMode(bool active) {
  ShowBetButtons(active);
  for (const auto& button : playDependentButtons) Enable(button, active);
  ValidateAutoplay(active);
  ClosePanels();
}

bool BetView::EmulateOnPlayClicked(int betIndex, Decimal betAmount) {
  currentBetIndex = betIndex;
  bet = betAmount;
  UpdateBetShow(true);
  PlayClicked(betAmount, true);
  return true;
}

void BetView::StartGameAfterPopup(Decimal newBet, bool startsGame, bool showsPopup) {
  MQLogger::Log(fmt::format("BetView: Set bonus data, bet - {}", Json(newBet).Text()));
  bonusBet = newBet;
  startGameFromPopup = startsGame;
  showBuyBonusPopup = showsPopup;
}

void BetView::EmulateOnPlayClickedFromPopup() {
  if (startGameFromPopup) {
    Analytic::Send({"mq_emulate_play"});
    MQLogger::Log(fmt::format("BetView: Emulate play from popup button with bet - {}", Json(bonusBet).Text()));
    BonusBegins.Raise();
    PlayClicked(bonusBet, true);
  }
  ResetBuyBonusState();
}

void BetView::ResetBuyBonusState() {
  MQLogger::Log("BetView: Reset bonus variables");
  startGameFromPopup = showBuyBonusPopup = false;
  ShowPlayButton();
}

// ---- automatic spins

void BetView::OnStopAutoplayClicked() {
  hasPendingManualAutoplayStop = true;
  UpdateAutoPlay(0);
  AutoplaySet.Raise(0, bet, false);
}

void BetView::OnAutoplaySet(int spinAmount) {
  if (spinAmount > 0) AutoPlayStart.Raise();
  if (spinAmount == 0) UpdateAutoPlay(0);
  AutoplaySet.Raise(spinAmount, bet, false);
}

void BetView::UpdateAutoPlay(int value) {
  automaticSpins = value;
  if (autoPlay) autoPlay->UpdateCounter(value);
  ShowPlayButton();
}

void BetView::ValidateAutoplay(bool isValid) {
  if (autoPlay) autoPlay->SetAutoplayButtonInteractable(isValid);
}

bool BetView::IsCovered() const {
  if (!stopAutoplayButton) return false;
  if (auto* popups = GetController<services::IPopupManager>(); popups && popups->CurrentPopup()) return true;
  const Graphic* touched = Stage::Current().At(stopAutoplayButton->Host()->WorldCenter());
  return touched && !touched->Host()->IsBelow(Host());
}

void BetView::ShowHideAutospinsContinueTip(bool show, float seconds) {
  if (!autospinsContinueTooltip) return;
  if (show) autospinsContinueTooltip->ShowPanel(seconds);
  else autospinsContinueTooltip->HidePanel();
}

// ---- what was won

// A new win replaces one that still waits for its delay. Otherwise the 0 at the start of an automatic spin could come
// late, and erase its win.
void BetView::UpdateWin(Decimal win, float delay, bool immediate) {
  winUpdate.Stop();
  winUpdate = CoUpdateWin(win, delay, immediate);
}

Routine BetView::CoUpdateWin(Decimal win, float delay, bool immediate) {
  if (delay > 0) co_await Seconds(delay);
  ShowWin(win, immediate);
  shownWin = win;
}

void BetView::ShowWin(Decimal win, bool immediate) {
  for (shell::TextCounter* field : {resultField.Get(), resultFieldReplay.Get()})
    if (field) field->UpdateValue(shownWin, win, immediate);
}

void BetView::ResetResultField() {
  shownWin = 0;
  ShowWin(0, true);
}

void BetView::SetChosenValues(int value, int maxValue) {
  if (startChosenField) startChosenField->SetText(fmt::format("{} / {}", value, maxValue));
}

void BetView::SetFinalView(bool isWin, int matches, int maxMatches, bool needPlaySounds) {
  if (finishContainer) {
    Show(finishContainer, true);
    Show(startContainer, false);
    for (Canvas* won : {winElement.Get(), winSum.Get()}) Show(won, isWin);
    for (Canvas* lost : {looseElement.Get(), loseText.Get()}) Show(lost, !isWin);
    if (finishMatchField) finishMatchField->SetText(fmt::format("{} / {}", matches, maxMatches));
    auto* audio = GetController<AudioManager>();
    if (needPlaySounds && audio) audio->PlaySound(isWin ? "Quorvel_Win_Scene" : "Quorvel_Lose_Scene");
  }
  if (!nextTryField) return;
  nextTryField->SetAlpha(isWin ? 0 : 1);
  nextTryField->SetInteractable(!isWin);
  for (CanvasGroup* group : {resultCanvasGroup.Get(), resultCanvasGroupReplay.Get()}) {
    if (!group) continue;
    group->SetAlpha(isWin ? 1 : 0);
    group->SetInteractable(isWin);
  }
}

// ---- by voice

namespace {
void Report(const VoiceCallback& done, VoiceAction action, bool did, const char* otherwise) {
  if (done) done({action, did ? "" : otherwise, {}});
}
}  // namespace

void BetView::VoiceTriggerPlay(const VoiceCallback& done) {
  bool can = isActive && CanTap(playButton);
  if (can) OnPlayClicked(false);
  Report(done, VoiceAction::StartGame, can, "Play button is not interactable");
}

void BetView::VoiceTriggerStop(const VoiceCallback& done) {
  bool can = isActive && (CanTap(stopButton) || HasAutomaticSpins());
  if (can) OnStopClicked();
  Report(done, VoiceAction::StopGame, can, "Stop button is not interactable");
}

void BetView::VoiceTriggerIncreaseBet(const VoiceCallback& done) {
  bool can = isActive && CanTap(plusBetButton);
  if (can) OnPlusClicked();
  Report(done, VoiceAction::IncreaseBet, can, "Plus bet button is not interactable");
}

void BetView::VoiceTriggerDecreaseBet(const VoiceCallback& done) {
  bool can = isActive && CanTap(minusBetButton);
  if (can) OnMinusClicked();
  Report(done, VoiceAction::DecreaseBet, can, "Minus bet button is not interactable");
}

void BetView::VoiceTriggerMaxBet(const VoiceCallback& done) {
  bool can = isActive && CanTap(plusBetButton);
  if (can) StepBet(static_cast<int>(bets.size()) - 1 - currentBetIndex);
  Report(done, VoiceAction::MaxBet, can, "Plus bet button is not interactable");
}

void BetView::VoiceTriggerSetBet(Decimal amount, const VoiceCallback& done) {
  const char* reason = nullptr;
  int index = FindBet(amount);
  if (!isActive || bets.empty()) reason = "BetView is not active or bets are not available";
  else if (!CanTap(minusBetButton) && !CanTap(plusBetButton)) reason = "Bet buttons are not interactable";
  else if (index < 0) reason = "Bet amount not found";
  if (!reason) {
    currentBetIndex = index;
    UpdateBetShow(true);
  }
  Report(done, VoiceAction::SetBet, !reason, reason);
}

}  // namespace play
