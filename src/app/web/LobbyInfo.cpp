/*
 * Opens a single game by two ways that meet in LoadGame. A token from the page goes into the
 * player model and loads the game unless it is a refresh; the testers' button first signs an
 * account in by phone and code. LoadGame then asks the lobby for the game and registers it before
 * Open shows its page.
 */
#include "app/web/LobbyInfo.h"

#include "api/Asking.h"
#include "api/requests/ServiceRequests.h"
#include "api/requests/SignInRequests.h"
#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "core/games/Game.h"
#include "models/GameData.h"
#include "models/LobbyModel.h"
#include "models/PlayerModel.h"
#include "shell/pages/IPageNavigator.h"

namespace app {
namespace {

const Component::Known<LobbyInfo> known;

constexpr const char* fingerPrint = "NotRealFingerPrint";

}  // namespace

void LobbyInfo::OnStart() {
  auto* webAuth = GetController<WebAuth>();
  if (!webAuth) return;
  webAuth->TokenUpdated.Subscribe(this, &LobbyInfo::SetToken);
  // The page may have answered before this component started, and the event alone would miss that.
  if (webAuth->Response()) SetToken(*webAuth->Response());
}

void LobbyInfo::Offer(shell::DebugList& list) {
  list.Begin("One game, without the lobby");
  list.Field("Phone of a test account", phone);
  list.Field("Its code", code);
  list.Field("Game", game);
  list.Button(
      "Sign in and open it",
      [this] {
        // When no page fits the entered name, gamePage keeps what it had.
        for (auto* page : World::Current().FindAll<play::GamePage>(Inactive::Include))
          if (page->PageIdentifier() == GameOf(game).page) gamePage = page;
        Auth();
      },
      true);
}

void LobbyInfo::SetToken(const TokenResponse& response) {
  GetModel<PlayerModel>()->SetToken(response.Token, response.UserId, response.IsDemo);
  if (!response.IsRefresh) LoadGame();
}

// The answer is the lobby's word on this one game.
void LobbyInfo::LoadGame() {
  auto loaded = WhileAlive(this, [this](const ReqEvtArgs& answer) {
    GetModel<LobbyModel>()->RegisterLobbyGame(ReadValue<std::shared_ptr<LobbyGameInfo>>(answer.parsedContent));
    Open();
  });
  Ask(ServiceRequests::lobby, loaded);
}

Routine LobbyInfo::Open() {
  co_await NextFrame();
  if (!gamePage) co_return;
  OpenPage(gamePage->PageIdentifier());
  co_await NextFrame();
  // The page is checked again because it may have gone during the frame of waiting.
  if (gamePage) gamePage->InitGameForPrefab();
}

// The handlers stand in reverse order, since letIn captures codeSent: the requests run as
// AuthMessage, RequestCode, then Confirm.
void LobbyInfo::Auth() {
  auto codeSent = WhileAlive(this, [this](const ReqEvtArgs&) { Confirm(); });
  auto letIn =
      WhileAlive(this, [this, codeSent](const ReqEvtArgs&) { Ask(SignInRequests::RequestCode(phone), codeSent); });
  Ask(SignInRequests::AuthMessage(letIn, fingerPrint));
}

void LobbyInfo::Confirm() {
  Ask(SignInRequests::ConfirmSMSCode(code, phone, fingerPrint),
      WhileAlive(this, [this](const ReqEvtArgs&) { LoadGame(); }));
}

}  // namespace app
