#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "api/Asking.h"
#include "core/Names.h"
#include "play/IBetProxy.h"
#include "play/records/LobbyGameData.h"

namespace play {

// Sends the requests that a game page needs: for the game's bets, and for a play that was left unfinished. It lives as long
// as the game stays built.
class GamePageProxy : public Owner {
 public:
  explicit GamePageProxy(GameName gameName);

  // Calls one of the three functions: there is no unfinished play, there is one, or the request has failed.
  void LoadLobbyGameData(std::function<void()> noRecover, std::function<void(const Json&)> recover,
                         std::function<void(const std::string&)> fail);
  // Ends the unfinished play.
  void FinishGame(std::function<void(const FinishGameResponse&)> done, std::function<void(const std::string&)> fail);
  void ForgetCallbacks();  // call it when the page is left

  const std::optional<LobbyGameData>& GetLobbyGameData() const { return lobbyGameData; }
  Decimal RecoveredBet() const { return recoveredBet; }  // the bet of the unfinished play, or 0
  bool IsFailureTold() const { return isFailureTold; }   // whether the player knows that the play couldn't be opened

  Event<const LobbyGameData&> LobbyGameDataChanged;

 private:
  void OnLobbyGameDataLoaded(const ReqEvtArgs& answer, int load);
  void OnGameRecovered(const Json& response);
  void OnRecoverFailed(const std::string& response);
  void OnFinishAnswered(const FinishGameResponse& response);
  void OnFinishFailed(const std::string& response);
  IBetProxy& Unfinished();  // the proxy through which the unfinished play was made

  GameName name;
  std::shared_ptr<IBetProxy> betProxy, textGameProxy;
  std::optional<LobbyGameData> lobbyGameData;
  Decimal recoveredBet = 0;
  bool isFailureTold = false;
  int loads = 0;  // counts requests: answers to earlier ones are ignored

  std::function<void()> loadLobbyInfoNoRecover;
  std::function<void(const FinishGameResponse&)> finished;
  std::function<void(const Json&)> loadLobbyInfoRecover;
  std::function<void(const std::string&)> recoverFailed, finishFailed;
};

}  // namespace play
