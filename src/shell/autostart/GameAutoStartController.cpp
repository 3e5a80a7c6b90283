/*
 * Leads the player to the page that a start source or a later request names. Begin takes the first
 * source with a page and then subscribes to all of them; both ways meet in GoTo, which calls Open
 * once the present page may be left. WhereTo picks the real target, falling back to the game
 * selector or the sign-in page. The static isTransitionChecking holds popups back, so each way out
 * of Open has to clear it.
 */
#include "shell/autostart/GameAutoStartController.h"

#include "core/ControllersManager.h"
#include "core/EventBusController.h"
#include "core/IPlayer.h"
#include "core/games/Game.h"
#include "core/names/PageId.h"
#include "core/names/SubPageId.h"
#include "core/pages/ServerActionPageMapping.h"
#include "engine/files/Preferences.h"
#include "models/GameData.h"
#include "models/LobbyModel.h"
#include "models/lobby/IVipManager.h"
#include "models/lobby/TrialSpins.h"
#include "shell/loading/IGameLoader.h"
#include "shell/pages/PageNavigator.h"
#include "shell/popups/ReadyPopups.h"

namespace shell {
namespace {

const Component::Known<GameAutoStartController> known;

constexpr const char* replay = "GAME_REPLAY";

// A battle goes on without him, so only its own page may open anything else.
bool IsKeptByBattle(const std::string& pageName) {
  if (!IsUndisturbed() || VisiblePage() == PageId::BattleRoot) return false;
  MQLogger::Log("Skip " + pageName + ": a battle goes on");
  return true;
}

// The loading screen goes as soon as the page is ready.
bool IsGameLoading() {
  auto* pages = GetController<PageNavigator>();
  // The cast gives null for a page that isn't a loading game, which then counts as not loading.
  auto* game = pages ? dynamic_cast<ILoadingGame*>(pages->CurrentPage()) : nullptr;
  return game && !game->IsInstantiate();
}

// Who signs in is then brought there. The sign-in page forgets it when it is left without that.
void KeepUntilSignedIn(PageId page, const std::string& param) {
  Preferences::Shared().Set("PageAfterAuthorization", static_cast<int>(page));
  if (param.empty()) Preferences::Shared().Delete("PageAfterAuthorizationParam");  // of a link before this one
  else Preferences::Shared().Set("PageAfterAuthorizationParam", param);
  Preferences::Shared().Save();
}

}  // namespace

bool GameAutoStartController::PageNameIsGame(const std::string& name) { return name == replay || GameOf(name); }
bool GameAutoStartController::PageNameIsPage(const std::string& name) { return ServerActionPageMapping::HasItem(name); }

// Set here and not in OnStart, so that popups are already held back before Begin runs.
void GameAutoStartController::OnCreate() { isTransitionChecking = true; }
void GameAutoStartController::OnStart() { Begin(); }

void GameAutoStartController::OnDestroy() {
  // The flag is static and outlives this component: left true, it would block popups for good.
  isTransitionChecking = false;
  for (const auto& handler : prioritorizedHandlersList)
    if (handler) handler->SetDefault();
}

// The first source with a page decides; the others may still ask later.
Routine GameAutoStartController::Begin() {
  co_await Until([] { return GetController<IPageNavigator>() != nullptr; });
  bool opens = false;
  for (const auto& handler : prioritorizedHandlersList) {
    if (!handler) continue;
    // The reference is tested again inside the wait because the handler may be destroyed
    // meanwhile.
    co_await Until([handler] { return !handler || handler->IsDone(); });
    if (opens || !handler || handler->PageName.empty()) continue;
    opens = true;
    // Cleared before GoTo, since Open sets it again only when BeforeLeaving calls back.
    isTransitionChecking = false;  // unless it opens at once
    GoTo(handler->PageName, handler->Param);
    handler->Forget();
  }
  for (const auto& handler : prioritorizedHandlersList)
    if (handler) handler->OpenPageDataUpdated.Subscribe(this, &GameAutoStartController::OnAsked);
  if (!opens) isTransitionChecking = false;
}

// A link or a push while he plays.
void GameAutoStartController::OnAsked(std::string pageName, std::string param) {
  if (!IsKeptByBattle(pageName)) GoTo(pageName, param);
}

void GameAutoStartController::GoTo(const std::string& pageName, const std::string& param) {
  // The lambda holds copies of both strings, so Begin may let the handler forget its own right
  // after this call.
  BeforeLeaving({WhereTo(pageName)}, WhileAlive(this, [=, this] { Open(pageName, param); }));
}

// Takes its strings by value: references could dangle once the routine has been suspended.
Routine GameAutoStartController::Open(std::string pageName, std::string param) {
  if (pageName == replay) {
    // A parameter that isn't JSON has no "gameId", so just the selector opens.
    Json asked = Json::Parse(param).value_or(Json());
    OpenPageAnyway(PageId::GameSelector);
    if (asked.Has("gameId"))
      EventBusController::Publish(ReplayAskedEvent{asked["gameId"].Text(), asked["userId"].Text()});
    isTransitionChecking = false;
    co_return;
  }
  isTransitionChecking = true;
  const PageData asked = ServerActionPageMapping::GetPageData(pageName);
  // A page entry that stands for a sub page passes that name on, unless the request brings its own
  // parameter.
  if (param.empty() && asked.subPageId != SubPageId::None) param = NameOf(asked.subPageId);
  PageId page = WhereTo(pageName);
  bool isGame = PageNameIsGame(pageName);
  // The selector is opened first for ordinary pages and for games the player may not play. A
  // permitted game gets the loading screen instead.
  if (page == PageId::GameSelector || !isGame) OpenPageAnyway(PageId::GameSelector);
  else if (auto* loader = GetController<IGameLoader>()) {
    loader->Activate(true);  // the lobby must not flash up before the game does
    co_await Seconds(1);
    if (IsKeptByBattle(pageName)) {  // it has begun meanwhile
      // If a game is loading by now, the screen belongs to it and must stay.
      if (!IsGameLoading()) loader->Deactivate();
      isTransitionChecking = false;
      co_return;
    }
  }
  if (page != PageId::GameSelector) {
    co_await EndOfFrame();
    // Checks the name and the resolved page, which differ when sign-in takes the place of the page
    // asked for.
    bool overlaps = !isGame && (ServerActionPageMapping::IsOverlappedPage(pageName) ||
                                ServerActionPageMapping::IsOverlappedPage(page));
    // The selector is ruled out here, so a different page can only be Login. The page first asked
    // for is kept for after sign-in.
    if (page != asked.pageId) KeepUntilSignedIn(asked.pageId, param);
    OpenPageAnyway(page, param.empty() ? engine::Param() : engine::Param(param), overlaps);
  }
  isTransitionChecking = false;
}

PageId GameAutoStartController::WhereTo(const std::string& pageName) const {
  PageId page = ServerActionPageMapping::GetPageData(pageName).pageId;
  if (page == PageId::None) return PageId::GameSelector;  // a game of old that has none any more
  if (PageNameIsGame(pageName)) return MayPlay(pageName) ? page : PageId::GameSelector;
  if (!PageNameIsPage(pageName)) return PageId::GameSelector;
  // The condition is the whole "or": a signed-in player gets the page, a guest only if it may be
  // shown without authorization, otherwise Login.
  return !IsDemo() || ServerActionPageMapping::CanShowPageWithoutAuthorization(pageName) ? page : PageId::Login;
}

bool GameAutoStartController::MayPlay(const std::string& game) const {
  const LobbyGameInfo* info = GetModel<LobbyModel>()->GetGameLobbyGameInfo(GameOf(game).number);
  if (!info || info->Locked) return false;
  auto* vip = FindController<IVipManager>();
  // Trial spins lift the VIP lock, but not the Locked flag tested above. Without a VIP manager no
  // VIP lock applies.
  return HasTrial(*info) || !vip || !vip->IsGameLockedForVipStatus(info);
}

}  // namespace shell
