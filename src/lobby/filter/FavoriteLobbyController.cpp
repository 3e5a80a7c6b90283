#include "lobby/filter/FavoriteLobbyController.h"

#include "core/IPlayer.h"
#include "core/games/Game.h"
#include "core/names/PageId.h"
#include "engine/base/Lists.h"
#include "engine/device/Display.h"
#include "engine/ui/Settling.h"
#include "lobby/grid/ColumnBands.h"
#include "lobby/grid/LobbyGamePanelController.h"
#include "lobby/tiles/LobbyGamePanel.h"
#include "lobby/tiles/LobbyGamePanelDoubleSkin.h"

namespace lobby {
namespace {

const Component::Known<FavoriteLobbyController> known;

constexpr float halfTurn = 0.15f;
constexpr size_t atOnce = 10;  // tiles: what shows first; the others follow, a column a frame
constexpr PageId neverCopied = PageId::RandomGame;

// What moves on a tile rests while a filter hides it.
void SetMoving(ILobbyPanel* panel, bool on) {
  if (!panel) return;
  if (on) panel->EnableTile();
  else panel->DisableTile();
}

}  // namespace

void FavoriteLobbyController::OnCreate() {
  if (!grid) return;
  grid->LobbyTileInitialized.Subscribe(this, &FavoriteLobbyController::OnTile);
  grid->LobbyCleared.Subscribe(this, &FavoriteLobbyController::OnClear);
  grid->LobbyPanelsCreated.Subscribe(this, &FavoriteLobbyController::OnCreated);
}

void FavoriteLobbyController::OnStart() {
  if (IPlayer::Current) IPlayer::Current->DemoUpdated.Subscribe(this, &FavoriteLobbyController::OnDemoUpdated);
  Display::Shared().Changed.Subscribe(this, &FavoriteLobbyController::OnTurned);
}

// ---- what there is to choose from

void FavoriteLobbyController::OnTile(const LobbyGamePanelData& data, PageId page) {
  if (page == neverCopied || DataOf(page)) return;  // a second tile of one page shows the same game
  LobbyGamePanelData copy = data;
  // What tells more than a name needs its height: only games become small.
  copy.SizeType = GameOf(page) || copy.SizeType == LobbyImagesSizeType::singleTile ? LobbyImagesSizeType::singleTile
                                                                                   : LobbyImagesSizeType::doubleVTile;
  copy.Holder = nullptr;
  copy.Stickers.clear();
  tiles.emplace_back(page, std::move(copy));
}

const LobbyGamePanelData* FavoriteLobbyController::DataOf(PageId page) const {
  auto found = std::ranges::find(tiles, page, &std::pair<PageId, LobbyGamePanelData>::first);
  return found == tiles.end() ? nullptr : &found->second;
}

std::vector<PageId> FavoriteLobbyController::AllPages() const {
  std::vector<PageId> pages;
  for (const auto& [page, data] : tiles) pages.push_back(page);
  return pages;
}

// Each look of a pair can be a favourite, also one without a tile of its own.
void FavoriteLobbyController::AddLooks() {
  for (const auto& panel : grid->LobbyPanels()) {
    auto* pair = dynamic_cast<LobbyGamePanelDoubleSkin*>(panel.Get());
    auto* both = pair ? dynamic_cast<const LobbyGameDoubleSkin*>(pair->Game()) : nullptr;
    const LobbyGamePanelData* shared = both ? DataOf(both->PageId) : nullptr;
    if (!shared) continue;
    LobbyGamePanelData look = *shared;
    for (auto [page, images] : {std::pair(both->LeftPartPageId, &both->ImagesListLeftPart),
                                {both->RightPartPageId, &both->ImagesListRightPart}}) {
      if (page == PageId::None || DataOf(page)) continue;
      look.LobbyGame = std::make_shared<LobbyGame>(*both);
      look.LobbyGame->ImagesList = *images;
      tiles.emplace_back(page, look);
    }
  }
}

void FavoriteLobbyController::OnCreated() {
  AddLooks();
  LobbyCreated.Raise();
  if (!isOpen) return;  // else it was opened before all tiles were known
  for (const auto& panel : grid->LobbyPanels()) SetMoving(panel, false);
  filling.Stop();
  filling = Fill();
}

void FavoriteLobbyController::OnClear() {
  tiles.clear();
  CloseFilterLobby(true);
}

void FavoriteLobbyController::OnDemoUpdated(bool demo) {
  if (demo) CloseFilterLobby(true);
}

// ---- opening and closing: the last wish counts

void FavoriteLobbyController::OpenFilterLobby(std::vector<PageId> pages, bool tellsWhenEmpty) {
  wanted = std::move(pages);
  tellsEmpty = tellsWhenEmpty;
  isOpen = true;
  Turn([this] {
    Switch(true);
    if (filterScroll) filterScroll->SetHorizontalPosition(0);
    filling.Stop();
    filling = Fill();
  });
}

void FavoriteLobbyController::CloseFilterLobby(bool immediately) {
  if (!std::exchange(isOpen, false) && !immediately) return;
  if (immediately) {
    turning.Kill();
    Switch(false);
    return FilterClosed.Raise();
  }
  Turn([this] {
    Switch(false);
    FilterClosed.Raise();
  });
}

// One list pales, the other comes.
void FavoriteLobbyController::Turn(std::function<void()> middle) {
  turning.Kill();
  CanvasGroup* shown = filterLobby && filterLobby->Host()->IsActive() ? filterLobby.Get() : mainLobby.Get();
  if (!shown) return middle();
  turning = FadeTo(shown, 0, halfTurn);
  turning.OnComplete([this, middle = std::move(middle)] {
    middle();
    CanvasGroup* next = isOpen ? filterLobby.Get() : mainLobby.Get();
    if (!next) return;
    next->SetAlpha(0);
    turning = FadeTo(next, 1, halfTurn);
  });
}

void FavoriteLobbyController::Switch(bool filter) {
  for (auto [group, on] : {std::pair(mainLobby.Get(), !filter), {filterLobby.Get(), filter}}) {
    if (!group) continue;
    group->SetAlpha(on ? 1 : 0);  // the lobby may still switch on the canvas of its games
    group->SetBlocksRaycasts(on);
    if (auto* canvas = group->Get<Canvas>(); canvas && group == mainLobby.Get()) canvas->SetEnabled(on);
    if (group == filterLobby.Get()) group->Host()->SetActive(on);
  }
  for (const auto& panel : grid->LobbyPanels()) SetMoving(panel, !filter);
  if (filter || !filterScroll) return;
  filling.Stop();
  for (Object* child : filterScroll->Content()->Children()) child->Destroy();
}

void FavoriteLobbyController::SetPages(std::vector<PageId> pages) {
  if (!isOpen || pages == wanted) return;
  wanted = std::move(pages);
  filling.Stop();
  filling = Fill(ColumnsInSight());
  // Another tile may have come below his finger: a second tap was meant for the one that has gone.
  filterLobby->Need<Settling>()->Restart();
}

// Up to the last one that begins before the right edge of what he sees.
size_t FavoriteLobbyController::ColumnsInSight() const {
  const Object* view = filterScroll->Viewport();
  const auto columns = filterScroll->Content()->Children();
  auto begins = [&](const Object* column) { return view->ToLocal(column->World()(column->LocalArea().min)).x; };
  for (size_t count = columns.size(); count > 0; --count)
    if (begins(columns[count - 1]) < view->LocalArea().Right()) return count;
  return 0;
}

void FavoriteLobbyController::SwipeFilterToStart() {
  if (!filterScroll || !filterScroll->Content()) return;
  filterScroll->StopMovement();
  MoveXTo(filterScroll->Content(), 0, 0.33f).SetEase(Ease::OutCubic);
}

// ---- its tiles

void FavoriteLobbyController::OnTurned() {
  if (!isOpen) return;
  filling.Stop();
  filling = Fill();
}

// Which tiles stand in each column. They are read in rows: a screenful is filled from left to right, then the next one.
std::vector<std::vector<size_t>> FavoriteLobbyController::Columns(size_t count) const {
  constexpr float width = 376;  // of a column, with its margin
  auto* bands = filterScroll->Content()->Get<ColumnBands>();
  size_t high = bands ? static_cast<size_t>(bands->Bands()) : 1;
  size_t across = std::max<size_t>(1, static_cast<size_t>(filterScroll->Viewport()->Size().x / width));
  std::vector<std::vector<size_t>> columns;
  for (size_t first = 0; first < count; first += 2 * high * across) {
    if (first > 0)
      across = std::min(across, (count - first + 2 * high - 1) / (2 * high));  // what is left stands closely
    for (size_t x = 0; x < across; ++x)
      for (size_t band = 0; band < high; ++band) {
        auto& column = columns.emplace_back();
        for (size_t tile = first + 2 * band * across + x; tile < count && column.size() < 2; tile += across)
          column.push_back(tile);
      }
  }
  while (!columns.empty() && columns.back().empty()) columns.pop_back();
  return columns;
}

// What he sees already stays where it is: so many columns come at once.
Routine FavoriteLobbyController::Fill(size_t columnsAtOnce) {
  for (Object* child : filterScroll->Content()->Children()) child->Destroy();
  std::vector<PageId> present, tall;
  for (PageId page : wanted)
    if (auto* data = DataOf(page)) (data->SizeType == LobbyImagesSizeType::singleTile ? present : tall).push_back(page);
  layout::Refresh(filterLobby->Host());  // it may just have been switched on
  // Tall tiles follow the others, each in a column of its own.
  auto columns = Columns(present.size());
  for (PageId page : tall) {
    columns.push_back({present.size()});
    present.push_back(page);
  }
  if (noObjects) noObjects->SetActive(tellsEmpty && present.empty());
  columnsAtOnce = std::min(columnsAtOnce, columns.size());
  size_t built = 0, tilesBuilt = 0;
  for (const auto& tilesOfOne : columns) {
    Object* column = columnTemplate.Build(filterScroll->Content());
    for (size_t tile : tilesOfOne) {
      PageId page = present[tile];
      Guarded("tile of a filter", [&] { Build(*DataOf(page), page, column, static_cast<int>(tile)); });
    }
    tilesBuilt += tilesOfOne.size();
    if (++built == columnsAtOnce) layout::Refresh(filterScroll->Content());
    if (tilesBuilt >= atOnce && built >= columnsAtOnce) co_await NextFrame();
  }
}

void FavoriteLobbyController::Build(const LobbyGamePanelData& data, PageId page, Object* column, int index) {
  if (!data.LobbyGame || !data.LobbyGame->UiTemplate) return;
  auto* panel = data.LobbyGame->UiTemplate.Build<ILobbyPanel>(column);
  if (!panel) return;
  if (auto* tile = dynamic_cast<LobbyGamePanel*>(panel); tile && page != data.PanelPageId) tile->pageIdForLoad = page;
  LobbyGamePanelData own = data;
  own.Holder = column;
  panel->Initialize(own, index);
  grid->Adopt(panel);
}

}  // namespace lobby
