/*
 * Replays recorded wins on a game's reels, one at a time. A row of the text mode starts at once in
 * the open game; a top win or a shared one is first asked for, then Open stores it and opens its
 * page, and OnGameOpened starts the reels after a delay. A replay that runs to its end passes
 * through OnReplayGameChanged and CoEnd, which calls Reset. Fetching, starting and ending share
 * the one routine `waiting`, so a new step stops the one before.
 */
#include "features/turbo/replay/TurboGameReplayController.h"

#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/EventBusController.h"
#include "core/games/Game.h"
#include "core/games/GamePicture.h"
#include "core/names/PageId.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/data/Localization.h"
#include "features/sharing/SharingManager.h"
#include "features/turbo/ReplayRequests.h"
#include "features/turbo/TurboGameManager.h"
#include "services/sharing/NativeShareHelper.h"
#include "shell/autostart/GameAutoStartController.h"
#include "shell/network/TellError.h"
#include "shell/pages/IPageNavigator.h"
#include "slots/game/SlotGame.h"
#include "slots/kit/round/LineSlotView.h"

namespace features::turbo {
namespace {

const Component::Known<TurboGameReplayController> known;

// `toLobby`: the player can't play on here, and is led to the lobby.
void Tell(const char* term, bool toLobby) { shell::TellError(Term(term), toLobby); }

struct TopWinReplayData {
  std::string GameType = field("gameType"), Input = field("input");
  Json Output = raw("output");
  Decimal BetAmount = field("betAmount");
  Decimal WinAmount = field("winAmount");
};

}  // namespace

using play::TurboGameMode;

void TurboGameReplayController::OnStart() {
  turbo = Get<TurboGameManager>();
  // Given whatever manager is created, so the cast picks out the view; a null one fails it and
  // nothing is subscribed.
  auto follow = [this](Owner* manager) {
    if (auto* wins = dynamic_cast<account::ProfileTopWinView*>(manager))
      wins->ReplayClicked.Subscribe(this, &TurboGameReplayController::OnClickReplayProfileTopWin);
  };
  follow(FindController<account::ProfileTopWinView>());
  // The view is built when the player first opens it.
  ControllersManager::Instance().ManagerCreated.Subscribe(this, follow);
  if (auto* navigator = GetController<IPageNavigator>())
    navigator->OverlappedPageChanged.Subscribe(this, &TurboGameReplayController::OnOverlappedPageChange);
  EventBusController::On<shell::ReplayAskedEvent>().Subscribe(this, &TurboGameReplayController::ShowAnotherUserReplay);
}

void TurboGameReplayController::SetIsReplay(bool on) {
  // Raised on a change only, so Reset may be called when nothing runs without telling the views.
  if (std::exchange(isReplay, on) != on) turbo->ReplayGameStateChanged.Raise(on);
}

void TurboGameReplayController::Reset() {
  waiting.Stop();
  question.LetGo();
  link.LetGo();
  topWin.reset();
  shared.reset();
  isOthers = isTextRow = false;
  // Last, so that those who listen find the record and the flags cleared already.
  SetIsReplay(false);
}

// ---- a row of the text mode

void TurboGameReplayController::OnClickReplay(const slots::ReplayData& row) {
  auto* game = dynamic_cast<slots::SlotGame*>(turbo->Game());
  if (isReplay || !game || !turbo->ReplayPossible(turbo->CurrentGameName())) return;
  // The row comes by reference, so the steps below use a copy, whatever the switch of mode does to
  // its owner.
  slots::ReplayData record = row;
  isTextRow = true;
  bet = record.BetAmount;
  turbo->TrySwitchTo(TurboGameMode::Default);
  turbo->ApplyTimeScaleSelection(1);
  SetIsReplay(true);
  game->ReplayGameChanged.Subscribe(this, &TurboGameReplayController::OnReplayGameChanged);
  // A refusal takes the same way as an end, which works since isReplay is already set; the text
  // mode then comes back.
  if (!game->ReplayGame(record)) return OnReplayGameChanged(false);
  SendReplay("text_spins", record);
}

void TurboGameReplayController::OnReplayGameChanged(bool on) {
  if (on || !isReplay) return;
  // Each replay subscribes anew, so this subscription is dropped at the end.
  if (turbo->Game()) turbo->Game()->ReplayGameChanged.Drop(this);
  waiting.Stop();
  waiting = CoEnd();
}

// What the win came to is part of the replay.
Routine TurboGameReplayController::CoEnd() {
  auto* game = dynamic_cast<slots::SlotGame*>(turbo->Game());
  Ref<slots::LineSlotView> view = game ? game->GetBelow<slots::LineSlotView>() : nullptr;
  // Without a line view there is no total to wait for, and just the delay remains.
  co_await Until([view] { return !view || !view->ShowsTotal(); });
  co_await Seconds(delayAfterReplay);
  // Reset clears isTextRow, so it is read first; only a text row's replay goes back to the text
  // mode.
  bool wasText = isTextRow;
  Reset();
  if (wasText) turbo->TrySwitchTo(TurboGameMode::Text);
}

// ---- a great win

void TurboGameReplayController::OnClickReplayProfileTopWin(const account::TurboGameTopWinData& win) {
  if (isReplay || question.IsUnderway()) return;
  if (!turbo->ReplayPossible(GameOf(win.GameType).number)) return Tell("TurboGameProfileNotPossibleReplay", false);
  isOthers = false;
  // The id is copied into the callback, because `win` is a reference and the answer comes later.
  question.Ask(ReplayRequests::GetTurboGameReplay(win.GameId),
               [this, id = win.GameId](const ReqEvtArgs& answer) { Open(answer, id, "SomethingGoesWrong"); });
}

void TurboGameReplayController::Open(const ReqEvtArgs& answer, const std::string& gameId, const char* refusal) {
  // Taken out at once: were it still set, a return to the lobby would make OnPageChanged fetch it
  // again. The copy still tells SendReplay where the replay came from.
  auto link = std::exchange(shared, {});
  auto win = ReadRecord<TopWinReplayData>(answer.parsedContent);
  auto [game, page] = std::pair(GameOf(win.GameType).number, core::ShownLook(GameOf(win.GameType).page));
  if (!answer.IsSuccessResponse() || page == PageId::None || win.Output.IsNull()) {
    MQLogger::LogWarning("GetReplay error: " + answer.ToString());
    isOthers = false;
    return Tell(refusal, true);
  }
  if (!turbo->ReplayPossible(game)) {
    isOthers = false;
    return;
  }
  // OnPageChanged keeps a replay just when topWin names the new page, so it is stored before
  // OpenPage.
  topWin = TopWin{gameId, page, {win.Input, win.Output, win.BetAmount, win.WinAmount}};
  bet = win.BetAmount;
  SetIsReplay(true);
  SendReplay(link ? "sharing" : "user_profile_top_win", topWin->record, gameId, link ? link->userId : "");
  shell::OpenPage(page);
  auto* navigator = GetController<IPageNavigator>();
  if (navigator && navigator->CurrentPageId() != page) Reset();  // it didn't open: the player plays on where he is
}

void TurboGameReplayController::OnPageChanged(PageId page) {
  // Comes first, as a shared win has no topWin yet and the line below would drop it.
  if (shared && page == PageId::GameSelector && !IsDemo()) return FetchShared();
  if (!topWin || topWin->page != page) Reset();
}

void TurboGameReplayController::OnGameOpened() {
  if (!topWin) return;
  waiting.Stop();
  waiting = CoStartTopWin();
}

Routine TurboGameReplayController::CoStartTopWin() {
  // Another player's win waits twice as long: 1 second with the default of 0.5.
  co_await Seconds(delayReplayTopWin * (isOthers ? 2 : 1));
  auto* game = dynamic_cast<slots::SlotGame*>(turbo->Game());
  if (!game || !topWin) co_return Reset();
  game->ReplayGameChanged.Subscribe(this, &TurboGameReplayController::OnReplayGameChanged);
  if (!game->ReplayGame(topWin->record)) Reset();
}

// ---- that somebody shared

void TurboGameReplayController::ShowAnotherUserReplay(const shell::ReplayAskedEvent& asked) {
  Reset();
  shared = TopWinSharedData{asked.gameId, asked.userId};
  if (IsDemo()) return shell::OpenPage(PageId::Login, {}, true);
  shell::OpenPage(PageId::GameSelector);
  auto* navigator = GetController<IPageNavigator>();
  if (shared && navigator && navigator->CurrentPageId() == PageId::GameSelector)
    FetchShared();  // else the player is asked first whether to leave the page
}

void TurboGameReplayController::FetchShared() {
  // A page change and ShowAnotherUserReplay may both lead here; the earlier wait is then stopped
  // in its delay, before it has asked.
  waiting.Stop();
  waiting = CoFetchShared(*shared);
}

// The page that asked to sign in was closed: after signing in the shared replay is shown, else it is forgotten.
void TurboGameReplayController::OnOverlappedPageChange(shell::IPage* top) {
  if (!shared || top) return;
  if (IsDemo()) return shared.reset();
  FetchShared();
}

Routine TurboGameReplayController::CoFetchShared(TopWinSharedData wanted) {
  co_await Seconds(delayAfterReplay);
  // Who follows a link to his own win isn't another: isOthers is false, so he can share it and
  // waits the single delay.
  isOthers = wanted.userId != std::to_string(CurrentPlayer());
  question.Ask(ReplayRequests::GetTurboGameReplay(wanted.gameId, wanted.userId),
               [this, id = wanted.gameId](const ReqEvtArgs& answer) { Open(answer, id, "TurboGameLinkIsInvalid"); });
}

void TurboGameReplayController::Share() {
  if (!topWin || isOthers) return;
  link.Ask(ReplayRequests::GetTurboGameShortUrl(topWin->gameId), [this](const ReqEvtArgs& answer) {
    std::string url = answer.parsedContent["url"].Text();
    if (!answer.IsSuccessResponse() || url.empty()) return Tell("SomethingGoesWrong", true);
    sharing::SharingManager::ShareTextOnly(Term("TurboGameSharingTitle"), Format(Term("TurboGameSharing"), url), "");
    if (!FindController<IShareSheet>()) LinkCopied.Raise();
  });
}

void TurboGameReplayController::SendReplay(const char* from, const slots::ReplayData& record, const std::string& gameId,
                                           const std::string& owner) const {
  AnalyticEvent::Data data{{"from", from}, {"user_id", CurrentPlayer()}};
  if (!owner.empty()) data.emplace_back("owner_user_id", owner);
  if (!gameId.empty()) data.emplace_back("game_id", gameId);
  // The win as a multiple of the bet, rounded below to two places: 10 at a bet of 3 gives 3.33. A
  // bet of 0 gives 0 instead of a division.
  double bets = record.BetAmount > 0 ? record.PlayPrize / record.BetAmount : 0;
  data.emplace_back("bet", record.BetAmount);
  data.emplace_back("multiplier", std::nearbyint(bets * 100) / 100);
  data.emplace_back("play_prize", record.PlayPrize);
  Analytic::Send({"mq_bet_replay", std::optional(std::move(data))});
}

}  // namespace features::turbo
