#pragma once
#include <functional>
#include <vector>

#include "core/Manager.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/ScrollRectFaster.h"
#include "lobby/grid/ColumnPacking.h"
#include "lobby/grid/ILobbyPanel.h"

namespace lobby {

class LobbyGamePanelController;

// The lobby's second list: only the games of a filter, in its order, each on a single tile. Its tiles are built when a
// filter asks for them, so that the lobby starts no later for it. "filterLobby": groups; "noObjects": shown when the
// favourites are empty.
class FavoriteLobbyController : public Manager {
 public:
  void OnCreate() override;
  void OnStart() override;

  void OpenFilterLobby(std::vector<PageId> pages, bool tellsWhenEmpty = false);  // also in place of another filter
  void CloseFilterLobby(bool atOnce = false);
  bool FilterEnable() const { return isOpen; }
  void SetPages(std::vector<PageId> pages);  // of the open one: a favourite came or went
  void SwipeFilterToStart();
  std::vector<PageId> AllPages() const;  // in the lobby's order
  const LobbyGamePanelData* DataOf(PageId page) const;

  Event<> FilterClosed;
  Event<> LobbyCreated;

 private:
  void OnTile(const LobbyGamePanelData& data, PageId page);
  void OnClear();
  void OnCreated();
  void AddLooks();
  void OnDemoUpdated(bool demo);
  void Turn(std::function<void()> middle);
  void Switch(bool filter);
  Routine Fill(size_t columnsAtOnce = 0);
  size_t ColumnsInSight() const;
  void OnTurned();
  std::vector<std::vector<size_t>> Columns(size_t count) const;
  void Build(const LobbyGamePanelData& data, PageId page, Object* column, int index);

  Ref<LobbyGamePanelController> grid = field("grid");
  Ref<CanvasGroup> mainLobby = field("mainLobby"), filterLobby = field("filterLobby");
  Ref<ScrollRectFaster> filterScroll = field("filterScroll");
  Template columnTemplate = field("columnTemplate");
  Ref<Object> noObjects = field("noObjects");

  std::vector<std::pair<PageId, LobbyGamePanelData>> tiles;
  std::vector<PageId> wanted;
  bool isOpen = false, tellsEmpty = false;
  Tween turning;
  Routine filling;
};

}  // namespace lobby
