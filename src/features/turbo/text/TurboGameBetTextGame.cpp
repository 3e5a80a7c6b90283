/*
 * Plays spins whose results appear as rows of text. A bet goes from Play through the proxy; the
 * answer adds a row to the panel, the end of its animation asks the casino to finish, and the
 * finish answer starts the next automatic spin or gives the controls back. `state` follows this
 * path from Idle through Asked, Shown and Finishing, and OnPlayAnswered, FinishGame and
 * OnFinishAnswered leave at once in any state but their own. Init must come before Play, since it
 * makes the proxy.
 */
#include "features/turbo/text/TurboGameBetTextGame.h"

#include "core/ControllersManager.h"
#include "engine/data/Localization.h"
#include "features/turbo/TurboGameManager.h"
#include "features/turbo/replay/TurboGameReplayController.h"
#include "models/GameData.h"
#include "models/PlayerBalanceModel.h"
#include "play/WaitingRounds.h"
#include "play/page/GameEvents.h"
#include "play/page/GamePage.h"
#include "play/panel/UntilUncovered.h"
#include "services/device/ScreenOrientationController.h"
#include "shell/network/ErrorReaction.h"
#include "shell/network/TellError.h"
#include "shell/toppanel/TopPanelController.h"

namespace features::turbo {
namespace {

using play::AutomaticSpins;

const Component::Known<TurboGameBetTextGame> known;

bool IsTextMode(const TurboGameManager* turbo) { return turbo && turbo->GameMode() == play::TurboGameMode::Text; }

}  // namespace

void TurboGameBetTextGame::OnStart() {
  panel->ItemAnimationBegun.Subscribe(this, [this] { betView->LetStop(true); });
  panel->ItemAnimationFinished.Subscribe(this, &TurboGameBetTextGame::FinishGame);
  panel->ReplayClicked.Subscribe(this, &TurboGameBetTextGame::OnClickReplay);
}

// ---- with the game's page

void TurboGameBetTextGame::Init(GameName name) {
  turbo = GetController<TurboGameManager>();
  page = GetInParents<play::GamePage>();
  betView = GetInParents<play::BetView>();
  // Without page or bet view there is no proxy, and Listen, CloseGame and Show take that as no
  // game.
  proxy = page && betView ? std::make_shared<play::BetGameProxy>(name, true) : nullptr;
  Listen(true);
}

void TurboGameBetTextGame::Listen(bool on) {
  if (!proxy) return;
  proxy->PlayAnswered.Listen(this, &TurboGameBetTextGame::OnPlayAnswered, on);
  proxy->PlayFailed.Listen(this, &TurboGameBetTextGame::OnPlayFailed, on);
  proxy->PlayRefused.Listen(this, &TurboGameBetTextGame::OnPlayRefused, on);
  proxy->FinishAnswered.Listen(this, &TurboGameBetTextGame::OnFinishAnswered, on);
  proxy->FinishFailed.Listen(this, &TurboGameBetTextGame::OnFinishFailed, on);
  betView->PlayTextGame.Listen(this, &TurboGameBetTextGame::Play, on);
  betView->StopTextGame.Listen(this, &TurboGameBetTextGame::OnStopPressed, on);
  betView->AutoplaySet.Listen(this, &TurboGameBetTextGame::OnAutoplaySet, on);
}

void TurboGameBetTextGame::CloseGame(bool isOpenedAnew) {
  if (!proxy) return;
  if (IsAutoPlay()) EndAutoPlay(AutomaticSpins::leftGame);
  Listen(false);
  // The proxy itself owns the subscriptions made below, as this object has stopped listening and
  // lets go of it.
  auto* left = proxy.get();                   // it lasts until it is answered
  if (isOpenedAnew && state == State::Asked)  // it would be in the way of the next play
    left->PlayAnswered.Subscribe(left, [left](const Json&) { left->FinishGame(true, {}); });
  // This play has its answer already, so it can be finished at once, but only while the player who
  // made the bet is still the current one.
  if (isOpenedAnew && state == State::Shown && player == CurrentPlayer()) left->FinishGame(true, {});
  if (state == State::Finishing)  // it may have cost him his last money
    left->FinishAnswered.Subscribe(left, [left](const auto&) {
      if (left->Player() == CurrentPlayer()) GetModel<PlayerBalanceModel>()->NoMoneyBonusCheck();
    });
  state = State::Idle;
  isCounting = false;
  LockTopPanel(false);
  proxy.reset();
  if (!panel) return;
  panel->Clear();
  panel->Show(false);
}

void TurboGameBetTextGame::OnPlayerChanged() {
  // Read before CloseGame, which clears the state and isCounting; afterwards nothing would tell
  // that the controls are locked.
  bool isLocked = IsBusy() || IsAutoPlay() || isCounting;
  CloseGame();
  if (isLocked) ComeToRest(AutomaticSpins::otherPlayer);
}

// Between two automatic spins the bet panel is locked, and no answer is to come that would free it.
void TurboGameBetTextGame::Show(bool on) {
  // A spin under way isn't brought to rest here: its answer is still to come, and with the
  // automatic spins ended OnFinishAnswered then calls ComeToRest.
  if (((betView && betView->HasAutomaticSpins()) || isCounting) && !IsBusy()) ComeToRest(AutomaticSpins::otherWay);
  else EndAutoPlay(AutomaticSpins::otherWay);
  panel->Show(on && proxy);
}

// ---- a spin

void TurboGameBetTextGame::Play(Decimal bet) {
  if (IsBusy() || !IsTextMode(turbo) || turbo->IsReplay()) return;
  const auto& bets = betView->Choice().GetBets();
  // And no bonus's price.
  bool isOffered = std::ranges::any_of(bets, [bet](const play::Bet& one) { return one.amount == bet; });
  if (!isOffered) return ComeToRest(AutomaticSpins::noSuchBet);
  // He may have paid in elsewhere. Then it goes on, unless he has stopped it meanwhile or looks at something else.
  auto afterAll = WhileAlive(this, [=, this] {
    // ComeToRest and CloseGame clear isCounting, so a call that comes after either does nothing,
    // and a second one can't play twice.
    if (!std::exchange(isCounting, false)) return;
    if (betView->IsCovered()) ComeToRest(AutomaticSpins::covered);
    else Play(bet);
  });
  isCounting = !page->Play().IsEnoughMoney(bet, afterAll);
  // No spin is under way while he is short of money, so the top panel is free until Play runs
  // again.
  if (isCounting) return LockTopPanel(false);
  currentBet = bet;
  player = CurrentPlayer();
  // Set before the proxy is asked, since OnPlayAnswered drops an answer in any other state.
  state = State::Asked;
  LockTopPanel(true);
  betView->LetChangeBet(false);
  betView->LetPlay(false);
  page->Report().play.Start();
  page->Play().NoteBet(bet);
  play::WaitingRounds::EndBetSearch(page->Name());  // this play isn't the one that it looks for
  betView->AwaitAnswer(true);
  proxy->PlayGame(bet, {}, false, -1);
}

void TurboGameBetTextGame::OnPlayAnswered(const Json& response) {
  if (state != State::Asked) return;
  betView->AwaitAnswer(false);
  if (response.Size() == 0) return OnFinishFailed("");  // nobody knows what it has won
  state = State::Shown;
  auto spin = ReadRecord<TextModeSpinData>(response);
  lastPlayPrize = spin.PlayPrize;
  EventBusController::Publish(play::BetTaken{*page, spin.BetAmount});
  auto* screen = GetController<ScreenOrientationController>();
  const play::GameReport& report = page->Report();
  Report("mq_start_game_",
         report.Describe({.bet = spin.BetAmount,
                          .prize = lastPlayPrize,
                          .isAutomatic = betView->Automatic().IsOn(),
                          .skin = report.ServerId(),
                          .orientation = screen ? screen->GetGameScreenOrientation(page->Name()) : ""}));
  // Comes last: `spin` is moved away, and the row's animation leads to FinishGame, which needs the
  // state Shown set above.
  panel->Add(std::move(spin));
}

void TurboGameBetTextGame::Report(const std::string& event, AnalyticEvent::Data data) const {
  Analytic::Send({event + page->Report().ServerId() + "TextGame", std::optional(std::move(data))});
}

void TurboGameBetTextGame::FinishGame() {
  if (state != State::Shown) return;
  state = State::Finishing;
  betView->LetStop(false);
  page->Report().finish.Start();
  betView->AwaitAnswer(true);
  proxy->FinishGame(false, {});
}

void TurboGameBetTextGame::OnFinishAnswered(const play::FinishGameResponse& response) {
  if (state != State::Finishing) return;
  // Idle before anything is planned, since Play refuses while a spin is under way.
  state = State::Idle;
  betView->AwaitAnswer(false);
  EventBusController::Publish(play::GameFinished{page->Name(), response});
  GetModel<PlayerBalanceModel>()->NoMoneyBonusCheck();
  AnalyticEvent::Data data{{"mq_prize", lastPlayPrize}};
  page->Report().finish.Describe(data);
  Report("mq_finish_game_", std::move(data));
  betView->ResetResultField();
  betView->UpdateWin(lastPlayPrize, 0, false);  // a table's own view of the end would lie over "stop"
  // The bet controls stay locked between automatic spins; ComeToRest is what frees them.
  if (IsAutoPlay()) nextSpin = CoNextSpin();
  else ComeToRest();
}

// Not between two automatic spins, either.
void TurboGameBetTextGame::LockTopPanel(bool on) {
  auto* top = GetController<shell::TopPanelController>();
  // Told on a change only, so repeated calls don't lock or free the buttons twice; the flag is
  // kept even without a top panel.
  if (std::exchange(locksTopPanel, on) != on && top) top->SetButtonsBusy(on);
}

// It is the player's turn.
void TurboGameBetTextGame::ComeToRest(AutomaticSpins::Reason why) {
  state = State::Idle;
  isCounting = false;
  LockTopPanel(false);
  EndAutoPlay(why);
  panel->LetScroll(true);
  betView->AwaitAnswer(false);
  betView->LetChangeBet(true);
  betView->LetPlay(true);
}

void TurboGameBetTextGame::OnPlayFailed(const std::string& response) {
  ComeToRest(AutomaticSpins::notPlayed);
  // The general message is for answers that have no reaction of their own.
  if (!shell::ErrorReaction::Find(response)) proxy->tellMore = shell::TellError(Term("SomethingGoesWrong"), true);
}

// The play waits at the casino: who opens the game again gets what it has won.
void TurboGameBetTextGame::OnFinishFailed(const std::string& response) {
  // ComeToRest isn't called: the state stays as it was and the bet controls stay locked, as the
  // play isn't over.
  EndAutoPlay(AutomaticSpins::noEnd);
  panel->LetScroll(true);
  betView->AwaitAnswer(false);
  play::WaitingRounds::SetUnfinished(page->Name(), true);
  play::BetGame::TellUnfinished(response);
}

void TurboGameBetTextGame::OnStopPressed() {
  betView->LetStop(false);
  panel->Skip();
}

// ---- automatic spins

void TurboGameBetTextGame::OnAutoplaySet(int spinAmount, Decimal bet) {
  if (!IsTextMode(turbo) || turbo->IsReplay()) return;
  // Zero or less means stop. A spin under way is played to its end, and only those after it are
  // given up.
  if (spinAmount <= 0) {
    panel->Skip();
    return IsBusy() ? EndAutoPlay(AutomaticSpins::allPlayed) : ComeToRest();
  }
  nextSpin.Stop();  // of a former choice
  betView->Automatic().Begin(spinAmount);
  betView->UpdateWin(0, 0, true);
  // The first spin goes straight to Play; those after it pass through CoNextSpin, which calls
  // BeginNext first.
  Play(bet);
}

bool TurboGameBetTextGame::IsAutoPlay() const { return IsTextMode(turbo) && betView && betView->HasAutomaticSpins(); }

void TurboGameBetTextGame::EndAutoPlay(AutomaticSpins::Reason why) {
  nextSpin.Stop();
  if (betView) betView->Automatic().End(why);
}

// Nothing is played that the player couldn't stop.
Routine TurboGameBetTextGame::CoNextSpin() {
  // EndAutoPlay can cut off either wait, as it stops the routine before BeginNext and the bet.
  co_await Seconds(delayNextAutoplay);
  co_await play::UntilUncovered(betView);
  betView->Automatic().BeginNext();
  betView->UpdateWin(0, 1, true);  // the next result may come sooner
  // Play checks the mode, the bet and the money again, as each may have changed during the waits.
  Play(currentBet);
}

// ---- once more, on the reels

void TurboGameBetTextGame::OnClickReplay(const TextModeSpinData& spin) {
  // The replay leaves the text mode, so it isn't let in while a spin or automatic spins still need
  // it.
  if (!IsBusy() && !IsAutoPlay()) turbo->Need<TurboGameReplayController>()->OnClickReplay(spin);
}

}  // namespace features::turbo
