#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "api/PatientQuestion.h"
#include "core/Manager.h"
#include "core/Names.h"
#include "core/names/VipStatus.h"
#include "core/time/FpsCounter.h"
#include "engine/motion/Tween.h"
#include "lobby/grid/ColumnPacking.h"
#include "lobby/grid/ILobbyPanel.h"
#include "shell/pages/IPageNavigator.h"

namespace engine {
class Canvas;
}
namespace models {
class LobbyModel;
}

namespace lobby {

class LobbyGamePanel;

// Builds the lobby out of the casino's tiles, and again when another player, or one of another status, looks at it.
// Afterwards the panels only follow the state of their games.
class LobbyGamePanelController : public Manager {
 public:
  Routine CreateLobbyPanels();
  Routine UpdateLobbyPanelsData(bool sendAnalytic);  // one panel a frame
  void ClearLobby();

  int ParentCount() const { return parentCount; }  // columns of the last build
  ILobbyPanel* GetLobbyPanel(PageId page) const;
  const std::vector<Ref<ILobbyPanel>>& LobbyPanels() const { return lobbyPanels; }
  bool CheckIsClickable() const;                            // nothing is on its way that forbids it
  bool CheckForVPanelExist(const std::string& type) const;  // the last tile, when alone, may stand tall
  void EnableLobbyCanvas();
  void Refresh(ILobbyPanel* panel);  // with the state of its game
  void Adopt(ILobbyPanel* copy);     // one of another list: refreshes it now, and whenever the lobby's own are

  Event<> LobbyPanelsCreated;
  Event<const LobbyGamePanelData&, PageId> LobbyTileInitialized;  // each tile; its game is always there
  Event<> LobbyCleared;

  void OnCreate() override;
  void OnStart() override;
  void OnDestroy() override { fpsCounter.Stop(); }

 private:
  struct Column {
    Ref<Object> object, parent;  // new tiles come below `parent`: the column, or a row in it
  };
  void Build(Tile& tile, int index, bool isLastGame);
  Template TemplateOf(const LobbyGame& game, LobbyImagesSizeType size) const;
  void OpenRow(Column& column);
  void TellTile(const LobbyGamePanelData& data, const std::shared_ptr<LobbyGame>& game, PageId reskinPage);
  void MarkFirstGame(LobbyGamePanel& panel);
  void ShowFirstTiles();
  void Follow(bool sendAnalytic);
  void SendLobbyInfo() const;

  void OnPlayerChanged(bool);
  void OnVipChanged(VipStatus) { Reload(); }
  void Reload();
  void AskForGames();
  void Rebuild();
  void OnModelUpdated();
  void OnPageChanged(shell::IPage* page);
  Routine HideLoaderWhenLoaded();
  void OnPaused(bool paused) {
    if (paused) fpsCounter.Stop();
    else fpsCounter.Start();
  }
  void OnRemoteValues();

  Template columnTemplate = field("columnTemplate"), rowTemplate = field("rowTemplate");
  Ref<Object> verticalParent = field("verticalParent");
  Asset<LobbyGameContainer> lobbyGameContainer = field("lobbyGameContainer");
  std::vector<std::string> blockingRequests = field("blockingRequests");  // names of routes
  Ref<Canvas> lobbyItems = field("lobbyItems");
  Ref<Object> nothing = field("nothing");  // a sentence for a lobby without tiles

  Ref<LobbyModel> lobbyModel;
  std::vector<Ref<ILobbyPanel>> lobbyPanels, copies;
  ColumnPacking packing;
  std::vector<Column> columns;
  int parentCount = 0;
  std::optional<std::vector<std::string>> nonVerticalList;  // names of games
  std::string builtFor;                                     // what the casino said last about their looks and sizes
  bool isFirstGameTargetInstance = false;
  bool analyticDue = false;
  bool isStale = false;     // the games changed while their tiles were being built
  bool isAnswered = false;  // there are tiles, or there were some
  Routine building, refreshing, hidingLoader;
  api::PatientQuestion games{this};
  FpsCounter fpsCounter;
};

}  // namespace lobby
