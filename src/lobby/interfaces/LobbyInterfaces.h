#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/ui/Button.h"
#include "lobby/games/LobbyGameContainer.h"
#include "models/lobby/LobbyGameInfo.h"

// What the lobby asks of features that stand around it. Each may be absent.
namespace lobby {

// Games that wear the look of another for a while.
struct ReskinGameConfig {
  core::PageId PageId{}, ReskinPageId{};
  bool IsReskinReplacedMainGame = false;
  LobbyImagesSizeType SizeType = LobbyImagesSizeType::singleTile;
};
class IReskinGamesController {
 public:
  virtual ~IReskinGamesController() = default;
  virtual std::optional<ReskinGameConfig> TryGetReskinGameConfigs(PageId page) const = 0;
  virtual std::shared_ptr<LobbyGame> TryGetSingleReskinLobbyGame(PageId page, PageId reskinPage) const = 0;
};

// Leads a newcomer through the client.
class ITutorialManager {
 public:
  virtual ~ITutorialManager() = default;
  virtual void AddTarget(const std::string& name, Object* highlight, const std::vector<Ref<Button>>& buttons) = 0;
  virtual void OnLobbyCreated() = 0;
  virtual bool IsActiveTutorial() const { return false; }  // the player's own switch
  virtual void SetActiveTutor(bool on) {}
};

// The badge of trial spins on a tile.
class ITrialSpinLobbyItem {
 public:
  virtual ~ITrialSpinLobbyItem() = default;
  virtual void Init(const LobbyGame& game, const std::string& pictureTitle, PageId look) = 0;  // `None`: its own
  virtual void SetItemStatus(const LobbyGameInfo& info, Object* title) = 0;                    // or hides itself
  virtual std::string GetRecoverySprite(const std::vector<VipStatus>& statuses) const = 0;
};
class ITrialSpinLobbyConfig {
 public:
  virtual ~ITrialSpinLobbyConfig() = default;
  virtual Template GetTrialSpinLobbyBack(LobbyImagesSizeType size, bool isDouble) const = 0;
};

// The names of games where the languages have none.
class ILobbyGamePanelsPrettyNamesController {
 public:
  virtual ~ILobbyGamePanelsPrettyNamesController() = default;
  virtual std::string GetPrettyName(PageId page) const = 0;
};

// Brings a tile to the middle of the view.
class ILobbyCenterOnItem {
 public:
  virtual ~ILobbyCenterOnItem() = default;
  virtual void CenterOnItem(Object* target, std::function<void()> callback) = 0;
};

}  // namespace lobby
