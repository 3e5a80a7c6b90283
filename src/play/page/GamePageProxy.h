#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "api/Asking.h"
#include "core/Names.h"
#include "play/GameElementList.h"
#include "play/IBetProxy.h"
#include "play/records/LobbyGame.h"
#include "play/records/LobbyGameData.h"

namespace play {

// The requests around a game: what the lobby knows of it, the play that was left unfinished, and its extra pieces. The
// page makes one each time it shows a game.
class GamePageProxy : public Owner {
 public:
  GamePageProxy(GameName gameName, std::shared_ptr<const LobbyGame> lobbyGame);
  ~GamePageProxy() override;  // takes the pieces along

  // One of the three is called: there is no play to recover, here is the unfinished one, or it couldn't be fetched.
  void LoadLobbyGameData(std::function<void()> noRecover, std::function<void(const Json&)> recover,
                         std::function<void(const std::string&)> fail);
  // The unfinished play.
  void FinishGame(std::function<void(const FinishGameResponse&)> done, std::function<void(const std::string&)> fail);
  void InstanceResources(std::function<void()> done);
  void ForgetCallbacks();  // the page has been left

  const std::optional<LobbyGameData>& GetLobbyGameData() const { return lobbyGameData; }
  const std::vector<Ref<IGameElement>>& GameElements() const { return gameElements; }
  Decimal RecoveredBet() const { return recoveredBet; }  // 0: none
  bool IsFailureTold() const { return isFailureTold; }   // he has read that it can't be opened, and gone on without it

  Event<const LobbyGameData&> OnLobbyGameDataChanged;

 private:
  void OnLobbyGameDataLoaded(const ReqEvtArgs& answer, int load);
  void OnRecovered(const Json& response);
  void OnRecoverFailed(const std::string& response);
  void OnFinished(const FinishGameResponse& response);
  void OnFinishFailed(const std::string& response);
  IBetProxy& Unfinished();  // the proxy through which the unfinished play was made

  GameName name;
  std::shared_ptr<const LobbyGame> lobbyGame;
  std::shared_ptr<IBetProxy> betProxy, textGameProxy;
  std::optional<LobbyGameData> lobbyGameData;
  std::vector<Ref<IGameElement>> gameElements;
  std::vector<Ref<Object>> pieces;  // that hold the elements
  bool hasElements = false;
  size_t currentInitCount = 0;
  Decimal recoveredBet = 0;
  bool isFailureTold = false;
  int loads = 0;  // an answer to an earlier one comes too late

  std::function<void()> loadLobbyInfoNoRecover;
  std::function<void(const FinishGameResponse&)> finished;
  std::function<void(const Json&)> loadLobbyInfoRecover;
  std::function<void(const std::string&)> recoverFailed, finishFailed;
};

}  // namespace play
