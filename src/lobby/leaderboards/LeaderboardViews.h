#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "lobby/leaderboards/LeaderboardsManager.h"
#include "lobby/leaderboards/Ticker.h"
#include "lobby/tiles/LinkPanel.h"
#include "lobby/tiles/LobbyGamePanel.h"
#include "shell/lists/RecycledList.h"
#include "shell/pages/DefaultPage.h"

namespace lobby {

// One win with its game: on the tile, and in the lists of the page, where a tap opens the game.
class LeaderboardItem : public Component {
 public:
  void OnStart() override;
  void Show(const LeaderboardsDto& win);

 private:
  void Open() { OpenWonGame(page); }
  Ref<Image> itemIcon = field("itemIcon");
  Ref<Text> itemText = field("itemText"), itemName = field("itemName"), itemWhen = field("itemWhen");
  PageId page{};
};

// The lobby's tile of the latest big wins. Gone while the casino shows none; a tap opens the page.
class LobbyLeaderboardPanel : public LinkPanel {
 public:
  void OnCreate() override;
  void Initialize(const LobbyGamePanelData& data, int index) override;
  void UpdateStatus() override { UpdateDisplay(); }
  void EnableTile() override { PauseTickers(false); }
  void DisableTile() override { PauseTickers(true); }

 protected:
  void OnClick() override { Open(); }  // guests may see it, too

 private:
  void UpdatePanel();
  void UpdateDisplay();
  void PauseTickers(bool on);
  std::vector<Ref<LeaderboardItem>> PanelItems = field("PanelItems");
  Ref<TickerVerticalSet> tickerVerticalSet = field("tickerVerticalSet");
  Ref<LeaderboardsManager> manager;
};

// The biggest wins of the week and of the month, the game of the day and what is won right now.
class LeaderboardGamePage : public DefaultPage {
 public:
  void OnStart() override;
  void Activate(const Param& param) override;

 private:
  void Fill();
  void FillList(RecycledList* list, const std::vector<LeaderboardsDto>& wins);
  void FillDay();
  void OnFailed();
  void PlayDay();
  Ref<RecycledList> itemWeek = field("itemWeek"), itemMonth = field("itemMonth");
  Ref<Ticker> ticker = field("ticker");
  Ref<Object> dayTile = field("dayTile");                            // where the tile of that game stands
  Ref<Text> dayText = field("dayText"), dayName = field("dayName");  // the name in the place of a tile
  Ref<Button> goToGameButton = field("goToGameButton");
  Asset<LobbyGameContainer> lobbyGameContainer = field("lobbyGameContainer");
  Ref<LeaderboardsManager> manager;
  PageId dayPage{};
  Ref<ILobbyPanel> dayPanel;
};

}  // namespace lobby
