#include "play/page/GamePageProxy.h"

#include "api/requests/GameRequests.h"
#include "core/games/Game.h"
#include "play/BetGameProxy.h"
#include "play/BetProxyController.h"
#include "play/records/Output.h"
#include "play/records/PlayResult.h"
#include "play/records/SameBet.h"

namespace play {
namespace {

// Calls a callback, if there is one. It has been taken out of its member before, so it is called only once.
template <class F, class... Args> void Call(F callback, const Args&... args) {
  if (callback) callback(args...);
}

}  // namespace

GamePageProxy::GamePageProxy(GameName gameName)
    : name(gameName), textGameProxy(std::make_shared<BetGameProxy>(name, true)) {}

IBetProxy& GamePageProxy::Unfinished() { return lobbyGameData && lobbyGameData->textGame ? *textGameProxy : *betProxy; }

void GamePageProxy::LoadLobbyGameData(std::function<void()> noRecover, std::function<void(const Json&)> recover,
                                      std::function<void(const std::string&)> fail) {
  loadLobbyInfoNoRecover = std::move(noRecover);
  loadLobbyInfoRecover = std::move(recover);
  recoverFailed = std::move(fail);
  for (auto& proxy : {betProxy, textGameProxy}) {  // from an earlier visit to the page
    if (!proxy) continue;
    proxy->GameRecovered.Drop(this);
    proxy->RecoverFailed.Drop(this);
  }
  auto* proxies = GetController<BetProxyController>();  // a battle may have begun or ended since
  betProxy = proxies ? proxies->GetProxy(name) : std::make_shared<BetGameProxy>(name);
  Request request = GameRequests::GetLobby(GameOf(name));
  Ask(request, WhileAlive(this, [this, load = ++loads, asked = request.get()](const ReqEvtArgs& answer) {
        isFailureTold = asked->isQuiet && !answer.IsSuccessResponse();
        OnLobbyGameDataLoaded(answer, load);
      }));
}

// A refusal is read like empty data. Then there are no bets, and the page leads the player back to the lobby.
void GamePageProxy::OnLobbyGameDataLoaded(const ReqEvtArgs& answer, int load) {
  if (load != loads) return;
  lobbyGameData = ReadRecord<LobbyGameData>(answer.parsedContent);
  LobbyGameDataChanged.Raise(*lobbyGameData);
  recoveredBet = 0;
  if (!lobbyGameData->started) return Call(std::exchange(loadLobbyInfoNoRecover, {}));
  Unfinished().GameRecovered.Subscribe(this, &GamePageProxy::OnGameRecovered);
  Unfinished().RecoverFailed.Subscribe(this, &GamePageProxy::OnRecoverFailed);
  Unfinished().RecoverGame();
}

void GamePageProxy::OnGameRecovered(const Json& response) {
  // The bet of a bought bonus is recovered as its price. The next spin must cost the plain bet.
  const auto play = ReadRecord<PlayResult>(response);
  const auto plain = ReadValue<Decimal>(OutputOf(response)["base_bet"]);
  recoveredBet =
      plain > 0 ? BetOf(lobbyGameData->bets, plain, {}) : BetOf(lobbyGameData->bets, play.BetAmount, play.Input);
  Call(std::exchange(loadLobbyInfoRecover, {}), response);
}

void GamePageProxy::OnRecoverFailed(const std::string& response) { Call(std::exchange(recoverFailed, {}), response); }

void GamePageProxy::FinishGame(std::function<void(const FinishGameResponse&)> done,
                               std::function<void(const std::string&)> fail) {
  finished = std::move(done);
  finishFailed = std::move(fail);
  Unfinished().FinishAnswered.Subscribe(this, &GamePageProxy::OnFinishAnswered);
  Unfinished().FinishFailed.Subscribe(this, &GamePageProxy::OnFinishFailed);
  Unfinished().FinishGame(true);
}

void GamePageProxy::OnFinishAnswered(const FinishGameResponse& response) {
  Call(std::exchange(finished, {}), response);
}
void GamePageProxy::OnFinishFailed(const std::string& response) { Call(std::exchange(finishFailed, {}), response); }

void GamePageProxy::ForgetCallbacks() {
  ++loads;
  loadLobbyInfoNoRecover = {};
  finished = {};
  loadLobbyInfoRecover = {};
  recoverFailed = finishFailed = {};
}

}  // namespace play
