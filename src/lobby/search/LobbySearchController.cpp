#include "lobby/search/LobbySearchController.h"

#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "core/games/Game.h"
#include "engine/base/Lists.h"
#include "engine/base/Text.h"
#include "engine/data/Assets.h"
#include "engine/ui/Action.h"
#include "engine/ui/Button.h"
#include "lobby/favorites/LikeDislikeAnimHandler.h"
#include "lobby/filter/FavoriteLobbyController.h"
#include "lobby/games/TileVariants.h"
#include "models/GameData.h"
#include "models/LobbyModel.h"
#include "models/lobby/IVipManager.h"
#include "shell/pages/IPageNavigator.h"

namespace lobby {
namespace {

const Component::Known<LobbySearchController> controller;
const Component::Known<LobbyFavoritesSearchItem> item;
const Action::Known open("OpenPanel", &LobbySearchController::OpenPanel);
const Action::Known close("ClosePanel", &LobbySearchController::ClosePanel);
const Action::Known reset("ResetTextfield", &LobbySearchController::ResetTextfield);

constexpr float analyticDelay = 5;
constexpr const char* languages[] = {"en", "ru"};

}  // namespace

// ---- an entry

void LobbyFavoritesSearchItem::OnStart() {
  if (auto* button = GetBelow<Button>()) button->Clicked.Subscribe(this, &LobbyFavoritesSearchItem::LoadGame);
}

void LobbyFavoritesSearchItem::Show(PageId page, PageId pageParam, const std::string& title,
                                    const std::string& picture) {
  pageId = page;
  pageIdParam = pageParam;
  if (text) text->SetText(title);
  if (image) image->SetPictureName(picture);
  if (favoriteItem) favoriteItem->SetupPageId(pageParam, true);
}

void LobbyFavoritesSearchItem::LoadGame() {
  auto* hold = GetBelow<LikeDislikeAnimHandler>();
  auto* search = GetController<LobbySearchController>();
  if ((hold && hold->WasHeld()) || !search || !search->IsOpen()) return;  // a second tap opens nothing
  search->Opened(pageIdParam);
  shell::OpenPage(pageId, pageIdParam);
}

// ---- the panel

void LobbySearchController::OnCreate() {
  if (canvas) canvas->SetEnabled(false);
  IPlayer::Changed.Subscribe(this, &LobbySearchController::Forget);
  if (auto names = Json::Parse(ReadAssetText("lobby/PeopleNames.json").value_or("{}")))
    peopleNames = ReadValue<std::map<std::string, std::vector<std::string>>>(*names);
}

void LobbySearchController::OnStart() {
  if (inputField) inputField->Changed.Subscribe(this, &LobbySearchController::OnValueChange);
  if (lobby) lobby->LobbyCreated.Subscribe(this, &LobbySearchController::OnLobbyCreated);
}

// The search may have been opened while the lobby was still being built: now it knows all games.
void LobbySearchController::OnLobbyCreated() {
  if (!isOpen) return;
  Collect();
  OnValueChange(inputField ? inputField->GetText() : "");
}

void LobbySearchController::OpenPanel() {
  if (std::exchange(isOpen, true)) return;
  Analytic::Send({"search_panel_open"});
  if (canvas) canvas->SetEnabled(true);
  if (motion) motion->Play("open");
  Collect();
  ResetTextfield();
}

void LobbySearchController::ClosePanel() {
  if (!std::exchange(isOpen, false)) return;
  analytic.Kill();
  SendWord();
  if (inputField) inputField->Deactivate();
  auto hide = [this] {
    if (canvas && !isOpen) canvas->SetEnabled(false);
  };
  if (motion) motion->PlayBackwards("open", hide);
  else hide();
}

void LobbySearchController::Forget() {
  recent.clear();
  lastSearchWord.clear();
}

void LobbySearchController::ResetTextfield() {
  lastSearchWord.clear();
  if (inputField) inputField->SetTextSilently("");
  OnValueChange("");
  if (inputField) inputField->Activate();
}

void LobbySearchController::Opened(PageId page) {
  std::erase(recent, page);
  recent.insert(recent.begin(), page);
  ClosePanel();
}

// ---- what there is to find

std::vector<std::string> LobbySearchController::GetNamesForSearch(PageId page) const {
  std::vector<std::string> names;
  for (const char* language : languages) names.push_back(Lower(GameOf(page).Title(language)));
  if (auto known = peopleNames.find(NameOf(page)); known != peopleNames.end())
    for (const std::string& name : known->second) names.push_back(Lower(name));
  return names;
}

// The second of two looks is as open as the first.
bool LobbySearchController::IsLocked(const LobbyGame& game, PageId page) const {
  auto* vip = FindController<IVipManager>();
  if (vip && (vip->IsPageLockedForVipStatus(page) || vip->IsPageLockedForVipStatus(game.PageId))) return true;
  auto* info = GetModel<LobbyModel>()->GetGameLobbyGameInfo(Upper(game.ServerId));
  return info && info->Locked;
}

void LobbySearchController::Collect() {
  games.clear();
  if (!lobby) return;
  auto* variants = GetController<TileVariants>();
  for (PageId page : lobby->AllPages()) {
    const LobbyGamePanelData* data = lobby->DataOf(page);
    const core::Game& known = GameOf(page);
    if (!data->LobbyGame || !known || !HasPage(data->LobbyGame->PageId) || IsLocked(*data->LobbyGame, page)) continue;
    const auto* image = LobbyGame::FindImage(data->LobbyGame->ImagesList, LobbyImagesSizeType::singleTile);
    std::string variant = variants ? variants->GetCurrentImageVariant(NameOf(data->LobbyGame->PageId)) : "Default";
    games.push_back(
        {page, data->LobbyGame->PageId, known.Title(), image ? image->GetTitle(variant) : "", GetNamesForSearch(page)});
  }
  SortBy(games, [this](const Game& game) { return std::ranges::find(recent, game.page) - recent.begin(); });
}

void LobbySearchController::OnValueChange(std::string text) {
  analytic.Kill();
  if (clear) clear->SetActive(!text.empty());
  if (!text.empty()) {
    lastSearchWord = text;
    analytic = CallLater(this, analyticDelay, [this] { SendWord(); });
  }
  std::string wanted = Lower(Trim(text));
  found.clear();
  for (const Game& game : games)
    if (std::ranges::any_of(game.names, [&](const std::string& name) { return name.find(wanted) != name.npos; }))
      found.push_back(&game);
  if (!list) return;
  list->Show(found.size(), [this](Object& row, int index) {
    const Game& game = *found[index];
    if (auto* entry = row.Get<LobbyFavoritesSearchItem>()) entry->Show(game.opens, game.page, game.title, game.picture);
  });
  list->ScrollToTop();  // after that: the rows of the former list would look for games that weren't found now
  list->ShowNote(found.empty() ? shell::RecycledList::Note::Empty : shell::RecycledList::Note::None);
}

std::vector<PageId> LobbySearchController::Found() const {
  std::vector<PageId> pages;
  for (const Game* game : found) pages.push_back(game->page);
  return pages;
}

void LobbySearchController::SendWord() {
  Analytic::Send({"search_panel_requests", {{"search_word", lastSearchWord.empty() ? Json() : Json(lastSearchWord)}}});
}

}  // namespace lobby
