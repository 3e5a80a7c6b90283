/*
 * Builds the lobby's tiles from LobbyModel and keeps them current. CreateLobbyPanels works over
 * several frames: Build packs each tile into a column, creates it from its template and
 * initializes it. UpdateLobbyPanelsData then walks over the panels, one a frame, and passes on the
 * state of their games. A new tile list, another player or other looks lead to Rebuild, which
 * stops both routines before it clears the lists they use. Model updates during building only set
 * isStale, which is looked at when building ends.
 */
#include "lobby/grid/LobbyGamePanelController.h"

#include "api/AskAgain.h"
#include "api/requests/ServiceRequests.h"
#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "core/RemoteConfig.h"
#include "core/games/Game.h"
#include "core/market/CountryContainer.h"
#include "core/names/PageId.h"
#include "core/names/RemoteConfigParam.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/device/AppLifecycle.h"
#include "engine/device/Display.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"
#include "lobby/interfaces/LobbyInterfaces.h"
#include "lobby/tiles/LobbyGamePanel.h"
#include "lobby/tiles/LobbyGamePanelDoubleSkin.h"
#include "models/GameData.h"
#include "models/LobbyModel.h"
#include "models/PlayerModel.h"
#include "models/lobby/IVipManager.h"
#include "services/analytics/LobbyAnalyticHelper.h"
#include "services/popups/ShowPopup.h"
#include "shell/loading/IGameLoader.h"
#include "shell/network/TellError.h"

namespace lobby {
namespace {

const Component::Known<LobbyGamePanelController> known;

constexpr int atOnce = 12, eachFrame = 3;  // tiles: what shows first, and what follows behind the edge of the screen

struct LobbyVerticalListConfigData {
  std::vector<std::string> slots = field("slots");
};

}  // namespace

void LobbyGamePanelController::OnCreate() { lobbyModel = GetModel<LobbyModel>(); }

void LobbyGamePanelController::OnStart() {
  // Building waits a frame before it does anything, so the rest of OnStart, including remote
  // values that are already there, takes effect first.
  building = CreateLobbyPanels();
  // What didn't come while the client started.
  if (lobbyModel->Tiles().empty()) Reload();
  else if (!lobbyModel->HasGames()) AskForGames();
  GetModel<PlayerModel>()->DemoUpdated.Subscribe(this, &LobbyGamePanelController::OnPlayerChanged);
  if (auto* vip = FindController<IVipManager>())
    vip->VIPChanged.Subscribe(this, &LobbyGamePanelController::OnVipChanged);
  if (auto* navigator = GetController<IPageNavigator>())
    navigator->PageChanged.Subscribe(this, &LobbyGamePanelController::OnPageChanged);
  lobbyModel->ModelUpdated.Subscribe(this, &LobbyGamePanelController::OnModelUpdated);
  fpsCounter.Start();
  AppLifecycle::Shared().Paused.Subscribe(this, &LobbyGamePanelController::OnPaused);
  // Stays off until ShowFirstTiles has laid out the first tiles and turns it on again.
  if (lobbyItems) lobbyItems->SetEnabled(false);
  if (auto* remote = GetController<RemoteConfig>()) {
    remote->RemoteValuesReceived.Subscribe(this, &LobbyGamePanelController::OnRemoteValues);
    // Values that came before the subscription raise no further event, so they are taken here.
    if (remote->IsRemoteValuesReceivedOrError()) OnRemoteValues();
  }
}

void LobbyGamePanelController::OnRemoteValues() {
  auto* remote = GetController<RemoteConfig>();
  auto config = remote->GetDeserializableJsonValue<LobbyVerticalListConfigData>(RemoteConfigParam::LobbyNoVerticalList);
  // An empty list becomes nullopt, which means that no tile grows tall. A filled one names the
  // games that must not, and lets the others.
  nonVerticalList = config.slots.empty() ? std::nullopt : std::optional(config.slots);
  std::string looks = remote->GetJsonValue(RemoteConfigParam::ReskinGamesConfig).Write() +
                      remote->GetJsonValue(RemoteConfigParam::LobbyNoVerticalList).Write();
  // The exchange stands first so that builtFor is updated even without panels. In that case there
  // is nothing to dress anew.
  bool isDressedAnew = std::exchange(builtFor, looks) != looks && !lobbyPanels.empty();
  // ArrangeTiles stands first because it has to run even when the looks alone would call for a
  // rebuild.
  if (lobbyModel->ArrangeTiles() || isDressedAnew) Rebuild();
}

// ---- building

Routine LobbyGamePanelController::CreateLobbyPanels() {
  co_await NextFrame();
  MQLogger::Log("LobbyGamePanelController CreateLobbyPanel() started.");
  lobbyPanels.clear();
  columns.clear();
  // Reset together with columns: Build uses the packing's column numbers as indexes into that
  // list.
  packing = {};
  // A copy of the list, since the model may get another one while this routine waits between
  // frames.
  const auto tiles = lobbyModel->Tiles();
  // Tiles without a known game build nothing, so the last tile to be built isn't always the last
  // of the list.
  int lastGame = 0;
  for (size_t i = 0; i < tiles.size(); ++i)
    if (lobbyGameContainer && lobbyGameContainer->FindByTile(tiles[i]->Type)) lastGame = static_cast<int>(i);
  // The list was taken just now, so only updates from here on count as missed.
  isStale = false;
  for (int i = 0; i < static_cast<int>(tiles.size()); ++i) {
    if (i == atOnce) ShowFirstTiles();
    // Of 20 tiles, 0 to 11 are built in one go, then 12 to 14, 15 to 17, and 18 and 19, each group
    // after a wait of a frame.
    if (i >= atOnce && i % eachFrame == 0) co_await NextFrame();
    Guarded("lobby tile " + tiles[i]->Type, [&] { Build(*tiles[i], i, i == lastGame); });
  }
  // With up to 12 tiles the loop never reaches the index at which it shows them, so it is done
  // here, also for an empty list.
  if (tiles.size() <= atOnce) ShowFirstTiles();
  parentCount = static_cast<int>(columns.size());
  // A refresh that is still running reaches the new tiles by itself, as it reads the size of the
  // list at each step. One that has ended may have missed the later ones, and after a model update
  // it has to start over in any case.
  if (std::exchange(isStale, false) || !refreshing.IsRunning()) Follow(false);  // it may have overtaken the building
  if (auto* tutorial = FindController<ITutorialManager>()) tutorial->OnLobbyCreated();
  layout::Refresh(verticalParent);
  // The casino can hide all tiles. Before its first answer that isn't known.
  if (nothing) nothing->SetActive(lobbyPanels.empty() && (isAnswered || !tiles.empty()));
  LobbyPanelsCreated.Raise();
}

void LobbyGamePanelController::ShowFirstTiles() {
  Follow(true);
  layout::Refresh(verticalParent);
  // The layout is already done by now; the canvas follows 0.2 seconds later.
  CallLater(this, 0.2f, [this] { EnableLobbyCanvas(); });
}

void LobbyGamePanelController::Follow(bool sendAnalytic) {
  // The old run is stopped first, so that no two walk over the panels at once. The report it may
  // still owe stays noted in analyticDue.
  refreshing.Stop();
  refreshing = UpdateLobbyPanelsData(sendAnalytic);
}

void LobbyGamePanelController::Build(Tile& tile, int index, bool isLastGame) {
  // A type that the container doesn't know is left out before it takes any room in the packing.
  auto game = lobbyGameContainer ? lobbyGameContainer->FindByTile(tile.Type) : nullptr;
  if (!game) return;
  PageId page = game->PageId;
  LobbyImagesSizeType size = tile.SizeType;
  auto* reskins = GetController<IReskinGamesController>();
  auto reskin = reskins ? reskins->TryGetReskinGameConfigs(page) : std::nullopt;
  // The reskin's size is also written back to the tile itself, while the narrowing below changes
  // only the local size.
  if (reskin) tile.SizeType = size = reskin->SizeType;
  // An upright phone shows two columns, and would cut a wide tile in half. One of two looks needs its width.
  bool isCut = size == LobbyImagesSizeType::doubleHTile && Display::Shared().IsPortrait();
  if (isCut && !dynamic_cast<const LobbyGameDoubleSkin*>(game.get())) size = LobbyImagesSizeType::singleTile;

  ColumnPacking::Place place = packing.Add(size);
  if (place.opensColumn) {
    Object* column = columnTemplate.Build(verticalParent);
    columns.push_back({column, column});
  }
  // Each new column adds one entry both here and in the packing, so the index fits. Its parent is
  // the column itself until OpenRow puts a row in its place.
  Column& column = columns[place.column];
  Object* object = TemplateOf(*game, size).Build(column.parent);
  auto* panel = object->GetBelow<ILobbyPanel>(Inactive::Include);
  if (!panel) return MQLogger::LogError("the template of " + NameOf(page) + "'s tile has no lobby panel");
  auto* gamePanel = dynamic_cast<LobbyGamePanel*>(panel);
  // Stays None unless the reskin takes the place of the main game and the tile is a
  // LobbyGamePanel.
  PageId reskinPage = reskin && reskin->IsReskinReplacedMainGame && gamePanel ? reskin->ReskinPageId : PageId::None;
  if (gamePanel) gamePanel->pageIdForLoad = reskinPage;

  // The last tile, when it stands alone in the last column, fills it.
  bool growsTall =
      isLastGame && place.column + 1 == columns.size() && packing.LastStandsAlone() && CheckForVPanelExist(tile.Type);
  bool isGame = GameOf(tile.Type);
  // Has to be in the list before TellTile, which looks at the last panel to see whether it shows
  // two skins.
  lobbyPanels.push_back(panel);
  // The click check holds a Ref to the controller, so a tile that outlives it gets false.
  LobbyGamePanelData data{.LobyContainer = lobbyGameContainer,
                          .LobbyGame = isGame ? game : nullptr,
                          .SizeType = growsTall ? LobbyImagesSizeType::doubleVTile : size,
                          .Holder = column.parent,
                          .PanelPageId = page,
                          .CheckIsClickable = [self = Ref(this)] { return self && self->CheckIsClickable(); },
                          .Stickers = tile.Stickers};
  // Listeners hear of the tile before it is initialized.
  TellTile(data, game, reskinPage);
  panel->Initialize(data, index);
  // Comes last because the wide tile belongs in the column itself; only the single ones after it
  // go into the row.
  if (place.opensRow) OpenRow(column);
  if (gamePanel && data.LobbyGame) MarkFirstGame(*gamePanel);
}

Template LobbyGamePanelController::TemplateOf(const LobbyGame& game, LobbyImagesSizeType size) const {
  // Where double skins aren't available, even a game of two looks gets its ordinary template at
  // every size.
  return CountryContainer::Current().isDoubleSkinsAvailable ? game.TemplateFor(size) : game.UiTemplate;
}

// Single tiles stand side by side below or above a wide one. One that stood there already moves into the row.
void LobbyGamePanelController::OpenRow(Column& column) {
  Object* row = rowTemplate.Build(column.parent);
  // The wide tile and the new row make two children. A third means that a single tile was there
  // first: it moves into the row, which then goes to the top so that the tile stays above the wide
  // one.
  if (column.parent->ChildCount() > 2) {
    column.parent->ChildAt(0)->SetParent(row);
    row->SetAsFirst();
  }
  column.parent = row;
}

void LobbyGamePanelController::TellTile(const LobbyGamePanelData& data, const std::shared_ptr<LobbyGame>& game,
                                        PageId reskinPage) {
  LobbyGamePanelData told = data;
  // Listeners get the game also for features, whose own data leaves it empty.
  told.LobbyGame = game;
  LobbyTileInitialized.Raise(told, reskinPage == PageId::None ? data.PanelPageId : reskinPage);
  auto* reskins = GetController<IReskinGamesController>();
  // A tile with two skins is announced a second time, with the game and page of its reskin, if
  // both the config and that game are found.
  if (!reskins || !dynamic_cast<LobbyGamePanelDoubleSkin*>(lobbyPanels.back().Get())) return;
  auto config = reskins->TryGetReskinGameConfigs(data.PanelPageId);
  if (!config) return;
  told.LobbyGame = reskins->TryGetSingleReskinLobbyGame(game->PageId, config->ReskinPageId);
  if (told.LobbyGame) LobbyTileInitialized.Raise(told, config->ReskinPageId);
}

void LobbyGamePanelController::MarkFirstGame(LobbyGamePanel& panel) {
  // Only the first game built since the lobby was last cleared becomes the tutorial's target.
  if (std::exchange(isFirstGameTargetInstance, true)) return;
  if (auto* tutorial = FindController<ITutorialManager>())
    tutorial->AddTarget("UI02_FirstGame", panel.Host(), panel.Buttons);
}

void LobbyGamePanelController::EnableLobbyCanvas() {
  if (lobbyItems) lobbyItems->SetEnabled(true);
}

void LobbyGamePanelController::ClearLobby() {
  // Both routines have to stop before the lists are emptied, or they would go on with tiles that
  // are being destroyed.
  building.Stop();
  refreshing.Stop();
  // Raised before the tiles are destroyed and the lists emptied. The adopted copies aren't touched
  // here.
  LobbyCleared.Raise();
  if (verticalParent)
    for (Object* child : verticalParent->Children()) child->Destroy();
  lobbyPanels.clear();
  columns.clear();
  isFirstGameTargetInstance = false;
}

// ---- following the games

Routine LobbyGamePanelController::UpdateLobbyPanelsData(bool sendAnalytic) {
  analyticDue |= sendAnalytic;  // also when a newer answer starts this anew
  // Goes by index and reads the size anew each time, because building may add panels during the
  // waits. Entries that are gone by then are null and are passed over.
  for (const auto* panels : {&copies, &lobbyPanels})
    for (size_t i = 0; i < panels->size(); ++i) {
      if (ILobbyPanel* panel = (*panels)[i]) Guarded("lobby panel", [&] { Refresh(panel); });
      co_await NextFrame();
    }
  if (std::exchange(analyticDue, false)) SendLobbyInfo();
}

void LobbyGamePanelController::Adopt(ILobbyPanel* copy) {
  // Copies that have been destroyed are dropped here, whenever a new one comes.
  std::erase_if(copies, [](const auto& one) { return !one; });
  copies.push_back(copy);
  // Refreshed at once, so that the copy needn't wait for the next round.
  Refresh(copy);
}

void LobbyGamePanelController::Refresh(ILobbyPanel* panel) {
  auto stateOf = [&](const LobbyGame* game) {
    return game ? lobbyModel->GetGameLobbyGameInfo(Upper(game->ServerId)) : nullptr;
  };
  if (auto* tile = dynamic_cast<LobbyGamePanel*>(panel)) {
    if (LobbyGameInfo* info = stateOf(tile->LobbyGame.get())) {
      tile->UpdateMaxPot(info->MaxWin);
      tile->UpdateLobbyGameInfo(info);
    }
  } else if (auto* pair = dynamic_cast<LobbyGamePanelDoubleSkin*>(panel)) {
    if (LobbyGameInfo* info = stateOf(pair->Game())) pair->UpdateLobbyGameInfo(info);
  }
  // Comes after the game's state has been passed on, and also runs for panels that have none, such
  // as those of features.
  panel->UpdateStatus();
}

void LobbyGamePanelController::SendLobbyInfo() const {
  auto* vip = FindController<IVipManager>();
  // Without a VIP manager no game is reported as locked.
  auto isLocked = [&](GameName game) { return vip && vip->IsPageLockedForVipStatus(GameOf(game).page); };
  Analytic::Send({"mq_full_lobby_info", {{"info", GetFullLobbyTilesInfo(*lobbyModel, isLocked)}}});
}

// Tiles that came too late for the first build would otherwise never show.
void LobbyGamePanelController::OnModelUpdated() {
  if (building.IsRunning()) return void(isStale = true);
  // Only an empty lobby is built from here. Otherwise the tiles stay where they are and just their
  // state is refreshed.
  if (lobbyPanels.empty() && !lobbyModel->Tiles().empty()) return Rebuild();
  Follow(false);
}

// ---- another player, or one of another status

void LobbyGamePanelController::OnPlayerChanged(bool) {
  Ask(Quietly(Make(GET, ServiceRequests::promo)));
  Reload();
}

void LobbyGamePanelController::Reload() {
  Request request = Make(GET, ServiceRequests::tiles);
  // While older tiles are still there to show, a refusal needn't be told.
  request->tellsRefusal = lobbyModel->Tiles().empty();
  // The player is remembered as of the request, to be compared with the one signed in when the
  // answer comes.
  Ask(request, WhileAlive(this, [this, player = CurrentPlayer()](const ReqEvtArgs& answer) {
        // It was given up because another player signed in.
        if (answer.IsLost() && player != CurrentPlayer()) return Reload();
        // A successful answer with an empty list counts as not arrived.
        bool arrived = answer.IsSuccessResponse() && answer.parsedContent["list"].Size();
        if (!arrived && lobbyModel->Tiles().empty())  // an empty lobby would be a dead end
          return void(ShowPopup(PopupData::ErrorConnect, "Error", shell::WhatFailed(answer),
                                {"Retry", WhileAlive(this, [this] { Reload(); })}));
        // Set before building, which uses it to decide whether to show that there are no tiles.
        isAnswered = arrived;
        Rebuild();
        AskForGames();
      }));
}

// Much depends on it, such as bonuses and where a round waits. So it is asked for until it comes.
void LobbyGamePanelController::AskForGames() {
  // Hands over a function rather than a request, so that a new one can be made for each attempt.
  games.Ask([] { return Make(GET, ServiceRequests::lobby); });
}

void LobbyGamePanelController::Rebuild() {
  // Stops the former building first; otherwise two of them would fill the same lists.
  ClearLobby();
  building = CreateLobbyPanels();
}

// ---- what others ask

ILobbyPanel* LobbyGamePanelController::GetLobbyPanel(PageId page) const {
  // Searched from the end: if several panels have the same page, the one built last is returned.
  for (auto panel = lobbyPanels.rbegin(); panel != lobbyPanels.rend(); ++panel)
    if (*panel && (*panel)->GetPanelPageId() == page) return *panel;
  MQLogger::Log("LobbyPanel " + NameOf(page) + " not found");
  return nullptr;
}

bool LobbyGamePanelController::CheckIsClickable() const {
  auto* transport = GetController<INetworkTransportSystem>();
  // Without a transport no request can be under way, so tiles stay clickable. Otherwise a single
  // blocking request in progress is enough to refuse.
  return !transport || std::ranges::none_of(blockingRequests, [&](const std::string& name) {
    return transport->HasInProgressRequests({name, {}});
  });
}

bool LobbyGamePanelController::CheckForVPanelExist(const std::string& type) const {
  // With a list of just "A", that game's tile keeps its size and another may grow; without a list
  // none does.
  return nonVerticalList && !Contains(*nonVerticalList, GameOf(type).name);
}

// ---- pages

void LobbyGamePanelController::OnPageChanged(shell::IPage* page) {
  hidingLoader.Stop();  // it may cover a game by now
  // Any other page only ends the waiting; the loader is then left to others.
  if (page->PageIdentifier() == PageId::GameSelector) hidingLoader = HideLoaderWhenLoaded();
}

Routine LobbyGamePanelController::HideLoaderWhenLoaded() {
  auto* transport = GetController<INetworkTransportSystem>();
  // If no lobby request is under way when the page opens, the loader isn't touched.
  if (!transport || !transport->HasInProgressRequests(ServiceRequests::lobby)) co_return;
  while (transport->HasInProgressRequests(ServiceRequests::lobby)) co_await NextFrame();
  // Looked up only after the wait, which may have lasted many frames.
  if (auto* loader = GetController<IGameLoader>()) loader->Deactivate();
}

}  // namespace lobby
