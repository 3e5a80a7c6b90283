#include "lobby/filter/FavoritesButtonController.h"

#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "core/RemoteConfig.h"
#include "core/names/RemoteConfigParam.h"
#include "engine/base/Log.h"
#include "engine/device/Display.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Template.h"
#include "lobby/favorites/FavoriteItemsController.h"
#include "lobby/filter/FavoriteLobbyController.h"
#include "lobby/grid/LobbyScrollController.h"
#include "lobby/search/LobbySearchController.h"

namespace lobby {
namespace {

const Component::Known<FavoriteButton> button;
const Component::Known<FavoritesButtonController> controller;

constexpr ButtonType groupTypes[] = {
    ButtonType::NewGames,        ButtonType::FreeSpins,           ButtonType::ReSpins,
    ButtonType::BonusesPurchase, ButtonType::BonusesAndActivites, ButtonType::Multiplier,
    ButtonType::CasualGames,     ButtonType::TopVolatility};

constexpr float ownWidth = 86, tileSpacing = 23;
constexpr float groupsRoom = 300;
constexpr float extendTime = 0.33f;

bool IsGroup(ButtonType type) {
  return type == ButtonType::OpenAllTiles || std::ranges::find(groupTypes, type) != std::end(groupTypes);
}

}  // namespace

// ---- a button

void FavoriteButton::OnStart() {
  if (auto* own = Get<Button>()) own->Clicked.Subscribe(this, &FavoriteButton::OnClick);
  if (icon && icons.contains(NameOf(type))) icon->SetPictureName(icons[NameOf(type)]);
}

void FavoriteButton::OnClick() {
  if (auto* all = GetController<FavoritesButtonController>()) all->ChangeLobby(type);
}

void FavoriteButton::SetChosen(bool on) {
  if (plate) plate->SetPictureName(on ? onPicture : offPicture);
}

// ---- the panel

void FavoritesButtonController::OnCreate() {
  if (behindGroups) behindGroups->Clicked.Subscribe(this, [this] { OpenGroups(false); });
  OpenGroups(false);
}

void FavoritesButtonController::OnStart() {
  favorites = GetController<FavoriteItemsController>();
  if (favorites) favorites->Changed.Subscribe(this, &FavoritesButtonController::OnFavorites);
  if (filterLobby) filterLobby->FilterClosed.Subscribe(this, &FavoritesButtonController::OnFilterClosed);
  if (filterLobby) filterLobby->LobbyCreated.Subscribe(this, &FavoritesButtonController::MakeGroupButtons);
  if (IPlayer::Current) IPlayer::Current->DemoUpdated.Subscribe(this, &FavoritesButtonController::OnDemoUpdated);
  Display::Shared().Changed.Subscribe(this, &FavoritesButtonController::OnRotated);
  if (auto* remote = GetController<RemoteConfig>())
    remote->RemoteValuesReceived.Subscribe(this, &FavoritesButtonController::OnRemoteValues);
  OnRemoteValues();
}

void FavoritesButtonController::OnRemoteValues() {
  auto* remote = GetController<RemoteConfig>();
  if (remote) {
    int tiles = std::max(1, remote->GetIntValue(RemoteConfigParam::FavoritePanelTilesHideCount));
    hideAfter = SizeOfTile(LobbyImagesSizeType::singleTile).x * static_cast<float>(tiles) + tileSpacing;
    followsWay = remote->GetBoolValue(RemoteConfigParam::FavoritePanelAutoHide);
  }
  bool isOffered = !remote || remote->GetBoolValue(RemoteConfigParam::LobbyFilterMode);
  if (panel) panel->Host()->SetActive(isOffered);
  if (!isOffered && groupsOpen) OpenGroups(false);
  if (!isOffered && filterLobby && filterType != ButtonType::Back) filterLobby->CloseFilterLobby(true);
  MakeGroupButtons();
}

// At the left, upright at the foot. Without the panel the games take its place.
void FavoritesButtonController::MakeRoom() {
  Vec2 room = Display::Shared().IsPortrait() ? Vec2{0, 112} : Vec2{72, 0};
  if (panel && !panel->Host()->IsActive()) room = {};
  for (const auto& scroll : scrolls) {
    Object* list = scroll ? scroll->Host()->Parent() : nullptr;
    if (!list) continue;
    RectTransform rect = list->Rect();
    Vec2 end = rect.position + rect.size * (Vec2{1, 1} - rect.pivot);
    rect.size = end - room;
    rect.position = room + rect.size * rect.pivot;
    list->SetRect(rect);
  }
}

// The groups that have a game here, each with a button.
void FavoritesButtonController::MakeGroupButtons() {
  if (!groupList) return;
  knowsGroups = filterLobby && !filterLobby->AllPages().empty();
  for (Object* child : groupList->Children()) child->Destroy();
  auto gamesIn = [this](ButtonType type) {
    return static_cast<int>(
        std::ranges::count_if(Group(type), [this](PageId page) { return filterLobby->DataOf(page); }));
  };
  hasPicks = gamesIn(ButtonType::Highlighted) > 0;
  for (ButtonType type : groupTypes)
    if (int games = gamesIn(type); games > 0) MakeGroupButton(type, games);
  if (groupList->ChildCount() > 0) {  // all games lead: on tiles of one size, and as the lobby has them
    auto all = static_cast<int>(filterLobby->AllPages().size());
    for (ButtonType type : {ButtonType::OpenAllTiles, ButtonType::FolderDefaultButton})
      if (auto* made = MakeGroupButton(type, all)) made->Host()->SetAsFirst();
  }
  ShowButtons();
}

FavoriteButton* FavoritesButtonController::MakeGroupButton(ButtonType type, int games) {
  auto* made = groupButton.Build<FavoriteButton>(groupList);
  if (!made) return nullptr;
  made->type = type;
  if (auto* words = made->GetBelow<Text>()) words->SetTerm("LobbyGroup_" + NameOf(type));
  if (made->count) made->count->SetText(std::to_string(games));
  return made;
}

void FavoritesButtonController::ShowButtons() {
  Json wanted = Remote<Json>(RemoteConfigParam::FavoritePanelFolderButtons);
  for (auto* one : GetAllBelow<FavoriteButton>(Inactive::Include)) {
    bool isFolder = one->type == ButtonType::FolderButton, isPicks = one->type == ButtonType::Highlighted;
    bool isEmpty = knowsGroups && ((isFolder && groupList->ChildCount() == 0) || (isPicks && !hasPicks));
    bool isShown = (one->type != ButtonType::Favorite || FavoriteItemsController::IsOffered()) &&
                   wanted[NameOf(one->type)].Bool(true) && !isEmpty;
    one->Host()->SetActive(isShown);
    bool isChosen = one->type == filterType && (!groupsOpen || IsGroup(filterType));
    one->SetChosen(isFolder ? groupsOpen || IsGroup(filterType) : isChosen);
    auto* words = isFolder ? one->GetBelow<Text>(Inactive::Include) : nullptr;
    if (words) words->SetTerm(IsGroup(filterType) ? "LobbyGroup_" + NameOf(filterType) : "LobbyFilterGroups");
  }
}

// ---- a press

void FavoritesButtonController::ChangeLobby(ButtonType type) {
  Analytic::Send({"filter_panel_item_click", {{"button_type", NameOf(type)}}});
  if (type == ButtonType::FolderButton) return OpenGroups(!groupsOpen);
  if (type == ButtonType::FolderDefaultButton) type = ButtonType::Back;
  OpenGroups(false);
  if (type == ButtonType::Search) {
    if (auto* search = GetController<LobbySearchController>()) search->OpenPanel();
    return;
  }
  if (!filterLobby) return;
  if (type == filterType) {  // it shows already: back to its start
    auto* scroll = GetController<LobbyScrollController>();
    if (type != ButtonType::Back) filterLobby->SwipeFilterToStart();
    else if (scroll) scroll->GoToPage(0);
    return;
  }
  filterType = type;
  furthest = 0;
  if (type == ButtonType::Back) filterLobby->CloseFilterLobby();
  else if (type == ButtonType::Favorite) filterLobby->OpenFilterLobby(Favorites(), true);
  else filterLobby->OpenFilterLobby(type == ButtonType::OpenAllTiles ? filterLobby->AllPages() : Group(type));
  ShowButtons();
}

// The last one that was added stands first.
std::vector<PageId> FavoritesButtonController::Favorites() const {
  auto pages = favorites ? favorites->GetFavoriteTiles() : std::vector<PageId>();
  std::ranges::reverse(pages);
  return pages;
}

std::vector<PageId> FavoritesButtonController::Group(ButtonType type) const {
  std::vector<PageId> pages;
  auto* remote = GetController<RemoteConfig>();
  if (!remote || !filterLobby) return pages;
  Json names = remote->GetJsonValue(RemoteConfigParam::FavoriteTilesGroup)[NameOf(type)];
  for (const Json& name : names.Items()) {
    auto page = ParseEnum<PageId>(name.Text());
    if (!page) MQLogger::LogWarning("Favorite Panel Button: No such pageid - " + name.Text() + " in " + NameOf(type));
    else pages.push_back(*page);
  }
  return pages;
}

void FavoritesButtonController::OnFavorites() {
  if (filterLobby && filterType == ButtonType::Favorite) filterLobby->SetPages(Favorites());
}

void FavoritesButtonController::OnFilterClosed() {
  filterType = ButtonType::Back;
  OpenGroups(false);
  ShowButtons();
}

void FavoritesButtonController::OpenGroups(bool on) {
  if (std::exchange(groupsOpen, on) != on) ShowButtons();
  if (!groups) return;
  groups->SetBlocksRaycasts(on);
  groupFade.Kill();
  groupFade = FadeTo(groups, on ? 1 : 0, extendTime);
  moving.Kill();
  moving = TweenValue(this, extended, on ? 1 : 0, extendTime, [this](float part) { MoveGames(part); });
}

void FavoritesButtonController::MoveGames(float part) {
  if (extended == part) return;
  extended = part;
  Vec2 place{Display::Shared().IsPortrait() ? 0 : groupsRoom * part, 0};
  for (const auto& one : scrolls) {
    if (!one) continue;
    one->Host()->SetPosition(place);
    one->Changed.Raise(one->GetNormalizedPosition());  // other tiles are in view now
  }
}

// At once: the other way round everything stands elsewhere.
void FavoritesButtonController::OnRotated() {
  OpenGroups(false);
  moving.Kill();
  MoveGames(0);
}

// The buttons hide while the player scrolls on through the games. They come back at the start of the list or, if the
// casino wants that, as soon as he scrolls back.
void FavoritesButtonController::OnLateFrame() {
  MakeRoom();
  ScrollRectFaster* scroll = nullptr;
  for (const auto& one : scrolls)
    if (one && one->IsActive() && one->Host()->IsActiveInTree()) scroll = one;
  if (!scroll || !scroll->Content() || !panel) return;
  float place = -scroll->Content()->Rect().position.x;
  furthest = !followsWay ? 0 : isHidden ? std::max(furthest, place) : std::min(furthest, std::max(0.0f, place));
  float own = ownWidth + (groupsOpen ? groupsRoom : 0);
  float back = followsWay ? furthest - hideAfter : hideAfter + own;
  bool isInTheWay = !Display::Shared().IsPortrait();
  bool hides = isInTheWay && (isHidden ? place >= back && place > 0 : place >= furthest + hideAfter + own);
  if (hides == isHidden) return;
  isHidden = hides;
  furthest = place;
  if (hides) OpenGroups(false);
  panel->SetBlocksRaycasts(!hides);
  fade.Kill();
  fade = FadeTo(panel, hides ? 0 : 1, 0.2f);
}

bool IsLookingForGame() {
  const auto* search = FindController<LobbySearchController>();
  const auto* filter = FindController<FavoritesButtonController>();
  return (search && search->IsOpen()) || (filter && filter->IsOpen());
}

}  // namespace lobby
