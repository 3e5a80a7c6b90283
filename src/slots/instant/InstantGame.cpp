#include "slots/instant/InstantGame.h"

#include "core/EventBusController.h"
#include "core/Game.h"
#include "core/events/ProgressFloatEvent.h"
#include "engine/base/Log.h"
#include "engine/data/Localization.h"
#include "play/page/GamePage.h"
#include "slots/popups/BigWinPopup.h"

namespace slots {

void InstantGame::Init(GameName name, std::function<void(bool)> allowStart, const GameElementList* elements,
                       GamePage* newPage) {
  BetGame::Init(name, std::move(allowStart), elements, newPage);
  if (newPage) page = newPage;  // a reset names none
  slides = Get<TweenAnimation>();
  winPopup = GetBelow<BigWinPopup>(Inactive::Include);
  PlaySound(Music());
  GameScoreChanged.Raise(0, 0, true);
  answer = Default<PlayBaseStyleGameResponse>();
  Prepare();
  LetChoose(true);
  slid.clear();
  Slide("choose");
  TellReady();
  OnReadyToPlay();
}

void InstantGame::Play(Decimal bet) {
  if (isPlaying) return MQLogger::LogWarning("a play is under way, no second bet");
  if (!IsReady()) return OfferPlay();
  BetGame::Play(bet);
  if (!isPlayAvailable) return;
  LetChoose(false);
  Slide("play");
  OnAsked();
  GameScoreChanged.Raise(0, 0, true);
  PlayGameRequest(bet, Input(), -1);
  GamePlayed.Raise();
  AllowStart(false);
}

void InstantGame::OnGameGetResultSuccess(const std::string& response) {
  BetGame::OnGameGetResultSuccess(response);
  Json body = Json::Parse(response).value_or(Json::Object());
  if (!body.Has("playPrize")) {  // no loss: who opens the game again gets what it has won
    RefusePlay();
    return ShowErrorPopUp(Term("SomethingGoesWrong"), true);
  }
  answer = ReadRecord<PlayBaseStyleGameResponse>(body);
  if (!Guarded(Host()->Name() + " can't show its result", [this] { Show(answer); })) Finish();
}

void InstantGame::Finish() {
  hasCelebrated = winPopup && winPopup->Deserves(answer.PlayPrize, answer.BetAmount);
  if (!hasCelebrated) return FinishGameRequest();
  winPopup->PopupClosed.Subscribe(this, &InstantGame::OnCelebrated);
  if (betView) winPopup->Counts.Subscribe(this, &InstantGame::OnFeastCounts);
  winPopup->Show(answer.PlayPrize, answer.BetAmount, GameOf(gameName).server);
}

void InstantGame::OnCelebrated() {
  winPopup->PopupClosed.Unsubscribe(this, &InstantGame::OnCelebrated);
  winPopup->Counts.Unsubscribe(this, &InstantGame::OnFeastCounts);
  FinishGameRequest();
}

void InstantGame::OnGameFinished(const FinishGameResponse& response) {
  BetGame::OnGameFinished(response);
  SetPlaying(false);
  const bool isWin = answer.PlayPrize > 0;
  GameScoreChanged.Raise(answer.PlayPrize, 0, hasCelebrated);
  TellSeen(response);
  Slide("result");
  if (!slides) {
    LetChoose(true);
    if (!IsAutoPlay()) TellReady();
  }
  OnResult(isWin);
  auto [matches, most] = Matches();
  GameAnimationFinished.Raise({isWin, matches, most, answer.PlayPrize, answer.BetAmount, false, false});
}

// The page settles the play when the game is opened again.
void InstantGame::OnGameFailFinished(const std::string& failResponse) {
  MQLogger::LogError(Host()->Name() + " game finished fail: " + failResponse);
  ShowErrorPopUp(Term("SomethingGoesWrong"), true);
}

// Nothing was played: the player has what he had chosen, and may play it now.
void InstantGame::OfferPlay() {
  LetChoose(true);
  if (slid == "play") Slide("result");
  BetGame::OfferPlay();
  TellReady();
}

bool InstantGame::IsCelebrating() const { return isPlaying && winPopup && winPopup->IsActive(); }

void InstantGame::CloseGame() {
  if (IsCelebrating()) FinishGameRequest();
  BetGame::CloseGame();
  StopRoutines();
  if (winPopup) {
    winPopup->PopupClosed.Unsubscribe(this, &InstantGame::OnCelebrated);
    winPopup->Counts.Unsubscribe(this, &InstantGame::OnFeastCounts);
    winPopup->Deactivate();
  }
  AllowStart(false);
  Leave();
}

void InstantGame::TellReady() {
  AllowStart(!isPlaying && IsReady());
  if (betView && !isPlaying) betView->ValidateAutoplay(IsReady());
}

bool InstantGame::IsAutoPlay() const { return page && page->AutoplayRounds() > 0; }

void InstantGame::PublishLastWin() const {
  EventBusController::Publish(ProgressFloatEvent(answer.PlayPrize.ToDouble(), ProgressTypeEvent::LastWinFromExitGame));
}

void InstantGame::LetChoose(bool on) {
  Lock(!on);
  if (hint) FadeTo(hint, on ? 1 : 0, 0.25f);
}

void InstantGame::Slide(const std::string& to) {
  if (!slides || slid == to) return;
  slid = to;
  slides->StopAll();
  slides->Play(to);
}

}  // namespace slots
