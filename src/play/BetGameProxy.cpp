#include "play/BetGameProxy.h"

#include "api/AskAgain.h"
#include "api/BalanceSync.h"
#include "api/requests/GameRequests.h"
#include "api/requests/ServiceRequests.h"
#include "core/Analytic.h"
#include "core/FocusManager.h"
#include "engine/data/Localization.h"
#include "models/GameData.h"
#include "models/ProfileModel.h"
#include "play/WaitingRounds.h"
#include "play/interfaces/IBonusesController.h"
#include "play/page/FreeSpinsLeft.h"
#include "play/records/Output.h"
#include "play/records/PlayResult.h"

namespace play {
namespace {
constexpr float longestFinishPause = 30;  // seconds
constexpr double shortestFreeSpin = 1;    // seconds on any device
constexpr double silentFinish = 30;       // seconds until he hears that the end of a round got lost
constexpr double silentOpening = 10;      // the same while a game waits for that to open
}  // namespace

BetGameProxy::BetGameProxy(GameName name, bool asText)
    : urls(GameOf(name).Urls(asText)), name(name), serverId(GameOf(name).server) {
  if (!GameOf(name)) MQLogger::LogError("nobody knows the game " + NameOf(name));
  balance = GetModel<ProfileModel>()->ProfileData.PlayerBalance.Balance;
}

// A play in text mode has played all its free spins at once, though its record still lists them.
void BetGameProxy::Remember(GameName game, const Json& play, int before) {
  const Json output = OutputOf(play);
  const int left = ReadRecord<PlayResult>(play).TextGame ? 0 : FreeSpinsLeft(game, output, before);
  shownFreeSpins[{CurrentPlayer(), game}] =
      left > 0 ? Shown{output.Write(), left, false, FocusManager::Clock()} : Shown();
}

int BetGameProxy::FreeSpinsWaiting(GameName game) { return shownFreeSpins[{CurrentPlayer(), game}].left; }

// The answer has waited while the game was loading.
void BetGameProxy::GoOnFrom(GameName game, const Json& response) {
  Remember(game, response, 0);
  shownFreeSpins[{CurrentPlayer(), game}].isOld = true;
}

void BetGameProxy::PlayGame(Decimal bet, const Json& input, bool, int jackpotId) {
  player = CurrentPlayer();
  const Shown& shown = shownFreeSpins[{player, name}];
  const bool isOld = shown.isOld || FocusManager::Clock() - shown.heard >= shown.left * shortestFreeSpin;
  if (shown.left == 0 || !isOld || IsAgainstTime()) return SendPlay(bet, input, jackpotId);
  AskForFreeSpins([=, this] { SendPlay(bet, input, jackpotId); });
}

// Had the player played the rest of his free spins on another device, the next play would cost him a bet. So the casino
// is asked what it holds, whenever there was time enough for that. Another result than the one that was shown last
// answers this play: the game goes on from there.
void BetGameProxy::AskForFreeSpins(std::function<void()> play) {
  shownFreeSpins[{player, name}].isOld = true;  // until a result comes
  Request recover = GameRequests::RecoverGame(urls.recoverRequestUrl);
  recover->tellsRefusal = true;
  Ask(recover, Later([this, play = std::move(play)](const ReqEvtArgs& held) {
        if (player != CurrentPlayer()) return PlayRefused.Raise("");
        if (ReadRecord<PlayResult>(held.parsedContent).TextGame)
          return EndFreeSpins();  // another round, and nothing to show on reels
        if (IsNewRound(held, player, name)) {
          ReqEvtArgs answer = held;
          answer.parsedContent.Set("hasGap", true);  // others may have been played since the last one that was shown
          return OnPlayAnswer(answer);
        }
        if (held.IsSuccessResponse() && held.parsedContent.Size()) return play();
        if (held.IsSuccessResponse() || held.Says("CURRENT_PLAY_NOT_EXISTS")) return AskIfTheyGoOn(play);
        PlayFailed.Raise(held.content);
      }));
}

// The casino may hold no result between two free spins. Then the game's data say whether any are left.
void BetGameProxy::AskIfTheyGoOn(std::function<void()> play) {
  Ask(GameRequests::GetLobby(GameOf(name)), Later([this, play = std::move(play)](const ReqEvtArgs& answer) {
        if (player != CurrentPlayer()) return PlayRefused.Raise("");
        if (!answer.IsSuccessResponse()) return PlayFailed.Raise(answer.content);
        if (answer.parsedContent["started"].Bool()) return play();
        EndFreeSpins();
      }));
}

void BetGameProxy::EndFreeSpins() {
  GoOnFrom(name, {});
  SyncBalance();
  FreeSpinsOver.Raise();
  PlayRefused.Raise("");
}

void BetGameProxy::SendPlay(Decimal bet, const Json& input, int jackpotId) {
  TakesOver();
  Request play = MakePlay(bet, input, jackpotId);
  Ask(play, Later([this, asked = play.get()](const ReqEvtArgs& answer) {
        tellMore = asked->tellMore;
        OnPlayAnswer(answer);
      }));
}

Request BetGameProxy::MakePlay(Decimal bet, const Json& input, int jackpotId) const {
  return GameRequests::PlayGame(bet, input, urls.playRequestUrl, jackpotId);
}

void BetGameProxy::RecoverGame() {
  player = CurrentPlayer();
  Ask(GameRequests::RecoverGame(urls.recoverRequestUrl),
      Later([this](const ReqEvtArgs& answer) { OnRecoverAnswer(answer); }));
}

// It is forced by a game that opens with a round of before: until that is over, its page shows no way back.
void BetGameProxy::FinishGame(bool forceSendRequest, std::function<void(bool)> callback) {
  finishPause = 0;
  SendFinish(std::move(callback), forceSendRequest ? silentOpening : silentFinish);
}

// He may have left the game before its round was ended, and opened it again. What he does there must not be ended by a
// request of that time: from now on it isn't repeated. True if the casino hasn't answered it yet.
bool BetGameProxy::TakesOver() {
  const auto former = ending[{player, name}].lock();
  if (former) former->once = true;
  return former != nullptr;
}

// No round ends twice. So a lost end is sent again without a word to him.
void BetGameProxy::SendFinish(std::function<void(bool)> callback, double silence) {
  Request request = GameRequests::FinishGame(urls.finishRequestUrl);
  if (player != -1) request->player = player;  // if somebody else has signed in, this must not finish his round
  request->tellsRefusal = IsAgainstTime();     // he hears of it only when the casino has refused it again and again
  request->repeatsUntil = Time().real + silence;
  request->wasLost = TakesOver();
  ending[{player, name}] = request;
  Ask(request, Later([this, asked = request.get(), callback = std::move(callback)](const ReqEvtArgs& answer) {
        if (answer.IsLost() && asked->once) return SyncBalance();  // a later request tells the rest
        OnFinishAnswer(answer, asked->wasLost, callback);
      }));
}

void BetGameProxy::OnPlayAnswer(const ReqEvtArgs& answer) {
  // The casino has played it, but its answer can't be read.
  bool isUnreadable = answer.statusCode < 300 && !answer.isReadable;
  if (answer.IsLost() || isUnreadable || answer.IsUntold())
    return CurrentPlayer() == player ? LookUpPlay(false) : PlayRefused.Raise("");
  if (answer.IsSuccessResponse()) {
    Remember(name, answer.parsedContent, std::max(0, FreeSpinsWaiting(name) - 1));
    PlayAnswered.Raise(answer.parsedContent);
    if (const Json* money = answer.parsedContent.Find("playerBalance"))
      balance = ReadValue<Decimal>((*money)["balance"]);
    return;
  }
  auto refuse = [this, answer] {
    shownFreeSpins[{player, name}].isOld = true;
    // The refusal may follow from an earlier play whose answer was lost, and that has changed the balance.
    SyncBalance();
    // A refused free spin has cost nothing, so there is nothing to look up.
    if (FreeSpinsWaiting(name) == 0 && !IsAgainstTime()) {
      if (auto tell = answer.Says("NOT_FINISHED_PLAY_EXISTS") ? std::exchange(tellMore, {}) : api::TellMore())
        tell(Term("BetAfterOther"));
      LookUpPlay(true);
    }
    // The player reads about these two elsewhere. The game only has to learn that there will be no result.
    if (answer.Says("NO_TRIAL_BETS", "SERVER_ERROR")) return PlayRefused.Raise(answer.content);
    ReportFail(answer, urls.playRequestUrl);
    PlayFailed.Raise(answer.content);
  };
  if (FreeSpinsWaiting(name) > 0 || !IsAgainstTime()) return refuse();
  // The casino may have taken an earlier spin only after the client had given up looking for it. Then it refuses each
  // further one until the player has seen the first. In a battle he can't leave the game and come back to see it, as
  // the time of his step runs. So the reels that turn for the refused spin show the first one.
  Ask(Quietly(GameRequests::RecoverGame(urls.recoverRequestUrl)), Later([this, refuse](const ReqEvtArgs& held) {
        if (held.IsSuccessResponse() && held.parsedContent.Size()) OnPlayAnswer(held);
        else refuse();
      }));
}

// Between two free spins the casino still returns the result of the first, which the game has shown already.
bool BetGameProxy::IsNewRound(const ReqEvtArgs& held, long long player, GameName game) {
  const bool wasShown = OutputOf(held.parsedContent).Write() == shownFreeSpins[{player, game}].output;
  return held.IsSuccessResponse() && held.parsedContent.Size() && !wasShown;
}

// A play wasn't answered, or was refused for what may be a fault of the casino's own. If the casino has taken it all
// the same, it holds its result until the round is finished.
void BetGameProxy::LookUpPlay(bool isRefused) {
  Request recover = GameRequests::RecoverGame(urls.recoverRequestUrl);
  Ask(isRefused ? Quietly(recover) : recover, Later([this, isRefused](const ReqEvtArgs& held) {
        const bool isResult = IsNewRound(held, player, name);
        if (isResult && !isRefused) return OnPlayAnswer(held);
        // The casino has taken the bet, though it has refused it.
        if (isResult && !IsAgainstTime()) WaitingRounds::SetUnfinished(name, true);
        if (!isRefused) {
          shownFreeSpins[{player, name}].isOld = true;
          SyncBalance();
          PlayFailed.Raise("");  // tells the player why the reels have stopped
          if (!IsAgainstTime() && CurrentPlayer() == player) return LookAgain();
        }
        TellBet(held);
      }));
}

// The casino may still be working on the bet. So the player is told that it wasn't taken only after half a minute.
void BetGameProxy::LookAgain() {
  TellBet(ReqEvtArgs());
  auto isRound = [player = player, name = name](const ReqEvtArgs& held) { return IsNewRound(held, player, name); };
  auto notTaken = [tellMore = FreeSpinsWaiting(name) > 0 ? api::TellMore() : tellMore] {
    if (tellMore) tellMore(Term("BetNotTaken"));
  };
  WaitingRounds::LookForBet(name, GameRequests::RecoverGame(urls.recoverRequestUrl), isRound, notTaken);
}

void BetGameProxy::TellBet(const ReqEvtArgs& held) const {
  if (!tellMore || IsAgainstTime() || FreeSpinsWaiting(name) > 0 || CurrentPlayer() != player) return;
  bool isNotTaken = !held.IsSuccessResponse() && held.Says("CURRENT_PLAY_NOT_EXISTS");
  tellMore(Term(isNotTaken ? "BetNotTaken" : "BetMayWait"));
}

void BetGameProxy::OnRecoverAnswer(const ReqEvtArgs& answer) {
  // An answer without a result must not count as recovered: the play would be finished, and its win never shown.
  if (answer.IsSuccessResponse() && answer.parsedContent.Size()) {
    GameRecovered.Raise(answer.parsedContent);
    balance = GetModel<ProfileModel>()->ProfileData.PlayerBalance.Balance;
    return;
  }
  ReportFail(answer, urls.recoverRequestUrl);
  RecoverFailed.Raise(answer.content);
}

void BetGameProxy::OnFinishAnswer(const ReqEvtArgs& answer, bool wasLost, const std::function<void(bool)>& callback) {
  // The round is over already: an earlier request has ended it and its answer was lost, or another device has.
  bool wasOver = !answer.IsSuccessResponse() && answer.Says("CURRENT_PLAY_NOT_EXISTS");
  if (wasOver) return LookUpFinish(!wasLost, callback);
  if (!answer.IsSuccessResponse() && IsAgainstTime() && AsksAgainToFinish(callback)) return;
  if (callback) callback(answer.IsSuccessResponse());
  auto finished = ReadRecord<FinishGameResponse>(answer.parsedContent);
  if (finished.playerBalance.IsNull()) SyncBalance();
  if (!answer.IsSuccessResponse()) {
    ReportFail(answer, urls.finishRequestUrl);
    return FinishFailed.Raise(answer.content);
  }
  // This comes first, as the next event may start an automatic spin: the player reads about his bonus money before it.
  if (finished.bonusMoneyChanges)
    if (auto* bonuses = FindController<IBonusesController>()) bonuses->BonusMoneyChanges(*finished.bonusMoneyChanges);
  FinishAnswered.Raise(finished);
  OnMoney(finished.playerBalance);
  if (FreeSpinsWaiting(name) == 0) WaitingRounds::OnEnded(name);
}

// In a battle the turn passes only once the spin has ended, and the player can't leave the game and come back to end
// it. So the casino is asked again, for half a minute, and the game counts as playing meanwhile.
bool BetGameProxy::AsksAgainToFinish(const std::function<void(bool)>& callback) {
  if (finishPause >= longestFinishPause || player != CurrentPlayer()) return false;
  auto again = [this, callback, self = shared_from_this()](float next) {
    finishPause = next;
    SendFinish(callback, silentFinish);
  };
  api::AskAgain(this, std::max(1.0f, finishPause), again, longestFinishPause);
  return true;
}

void BetGameProxy::OnMoney(const Json& playerBalance) {
  if (auto money = ReadValue<Decimal>(playerBalance["balance"]); money != 0) {
    balance = money;
    BalanceCame.Raise();
  }
  if (balance == 0) Analytic::Send({"mq_loss_all", {{"mq_game", serverId}}});
}

// The casino had nothing to finish, so its answer lacks what a finished round tells. Asks for the balance first, and
// then for the game's data, which say whether free spins are left: if there are none, the next play would cost a bet.
// The game counts as playing until both are there, so the player can't start a spin. Bonuses look for their own
// changes.
void BetGameProxy::LookUpFinish(bool endedElsewhere, const std::function<void(bool)>& callback) {
  if (auto* bonuses = FindController<IBonusesController>()) bonuses->LookForChanges();
  Ask(ServiceRequests::lobby, Later([=, this](const ReqEvtArgs& answer) {
        OnMoney(answer.parsedContent["playerBalance"]);
        LookUpGame(endedElsewhere, callback);
      }));
}

void BetGameProxy::LookUpGame(bool endedElsewhere, const std::function<void(bool)>& callback) {
  Ask(GameRequests::GetLobby(GameOf(name)), Later([=, this](const ReqEvtArgs& answer) {
        if (callback) callback(false);
        // The game's data name the trial spins as the answer to a finished round does.
        auto finished = ReadRecord<FinishGameResponse>(answer.parsedContent);
        finished.wasEndedElsewhere = endedElsewhere;
        finished.areFreeSpinsOver = answer.IsSuccessResponse() && !answer.parsedContent["started"].Bool();
        if (finished.areFreeSpinsOver && player == CurrentPlayer()) GoOnFrom(name, {});
        else shownFreeSpins[{player, name}].isOld = true;
        FinishAnswered.Raise(finished);
      }));
}

void BetGameProxy::ReportFail(const ReqEvtArgs& answer, const std::string& url) const {
  Analytic::Send({"mq_request_fail", {{"mq_data", answer.ToString()}, {"mq_request_sub_url", url}}});
}

}  // namespace play
