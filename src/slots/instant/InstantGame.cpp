#include "slots/instant/InstantGame.h"

#include "core/EventBusController.h"
#include "core/events/ProgressFloatEvent.h"
#include "engine/base/Log.h"
#include "engine/data/Localization.h"
#include "engine/scene/StopAll.h"
#include "engine/ui/Text.h"
#include "play/WaitingRounds.h"
#include "play/page/GamePage.h"
#include "services/text/MoneyText.h"
#include "shell/network/TellError.h"

namespace slots {

void InstantGame::Init(GameName name, std::function<void(bool)> allowStart, GamePage* newPage) {
  BetGame::Init(name, std::move(allowStart), newPage);
  if (newPage) page = newPage;  // a reset names none
  slides = Get<TweenAnimation>();
  PlaySound(Music());
  WinChanged.Raise(0, 0, true);
  answer = Default<PlayResult>();
  Guarded(Host()->Name() + " can't lay its table", [this] { Prepare(); });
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
  Guarded(Host()->Name() + " can't show that it plays", [this] { OnAsked(); });
  WinChanged.Raise(0, 0, true);
  playedBet = bet;
  PlayGameRequest(bet, Input(), -1);
  PlaySent.Raise();
  AllowStart(false);
}

void InstantGame::OnPlayAnswered(const Json& body) {
  BetGame::OnPlayAnswered(body);
  if (!body.Has("playPrize")) {  // nobody knows what was won: the player gets it when he opens the game again
    RefusePlay();
    WaitingRounds::SetUnfinished(gameName, true);
    return void(shell::TellError(Term("SomethingGoesWrong"), true));
  }
  answer = ReadRecord<PlayResult>(body);
  if (answer.BetAmount <= 0) answer.BetAmount = playedBet;
  if (!Guarded(Host()->Name() + " can't show its result", [this] { Show(answer); })) Finish();
}

Json InstantGame::PaysAt(Decimal bet) const {
  const auto& bets = betView->Choice().GetBets();
  auto own = std::ranges::find(bets, bet, &play::Bet::amount);
  return own != bets.end() ? own->coeffs : Json();
}

void InstantGame::Finish() {
  if (slides) {
    TellEnd();
    betView->LetPlayAgain(false);  // until the casino has booked this play
  }
  FinishGameRequest();
}

Routine InstantGame::CoFinishAnyway(Routine shows) {
  co_await shows;
  if (HasFailed(shows)) Finish();
}

void InstantGame::TellWin() {
  if (!won || answer.PlayPrize < answer.BetAmount || answer.PlayPrize <= 0) return;
  won->NeedBelow<Text>()->SetText(answer.PlayPrize == answer.BetAmount
                                      ? Term("Instant_BetBack")
                                      : Term("Slot_YouHaveWon") + " " + services::MoneyText(answer.PlayPrize));
  won->Say();
}

void InstantGame::OnFinishAnswered(const FinishGameResponse& response) {
  BetGame::OnFinishAnswered(response);
  SetPlaying(false);
  TellSeen(response);
  if (slides) return betView->LetPlayAgain(true);
  LetChoose(true);
  if (!IsAutoPlay()) TellReady();
  TellEnd();
}

void InstantGame::TellEnd() {
  const bool isWin = answer.PlayPrize > 0;
  WinChanged.Raise(answer.PlayPrize, 0, false);
  Slide("result");
  Guarded(Host()->Name() + " can't tell its result", [&] {
    OnResult(isWin);
    TellWin();
  });
  auto [matches, most] = Matches();
  RoundShown.Raise({isWin, matches, most, answer.PlayPrize, answer.BetAmount});
}

// Nothing was played. What the player had chosen is still chosen, and he may play it now.
void InstantGame::OfferPlay() {
  LetChoose(true);
  if (slid == "play") Slide("result");
  BetGame::OfferPlay();
  TellReady();
}

void InstantGame::CloseGame() {
  BetGame::CloseGame();
  StopRoutines();
  if (won) won->Hide();
  AllowStart(false);
  Guarded(Host()->Name() + " can't clear its table", [this] { Leave(); });
  game->sounds.StopAll();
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
  Guarded(Host()->Name() + (on ? " can't let anybody choose" : " can't lock its table"), [this, on] {
    if (won) won->Hide();  // it speaks of the last play
    Lock(!on);
    if (hint) FadeTo(hint, on ? 1 : 0, 0.25f);
  });
}

void InstantGame::Slide(const std::string& to) {
  if (!slides || slid == to) return;
  slid = to;
  slides->StopAll();
  slides->Play(to);
}

}  // namespace slots
