#include <fmt/format.h>

#include "api/Asking.h"
#include "api/INetworkTransportSystem.h"
#include "api/requests/ServiceRequests.h"
#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "core/Manager.h"
#include "core/RemoteConfig.h"
#include "core/names/RemoteConfigParam.h"
#include "core/pages/PageNameMapping.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/device/AppLifecycle.h"
#include "lobby/tiles/UnlockedTile.h"
#include "models/GameData.h"
#include "models/LobbyModel.h"
#include "play/page/GamePage.h"
#include "shell/pages/PageNavigator.h"
#include "shell/push/DataPushManager.h"

namespace lobby {

// Opens and closes games between two lobbies: by what the casino pushes for one game, and by the difference to the
// version that the client knows, asked for when the player returns. Pushes are compared game by game: one of them says
// nothing of what came before it for others.
class LobbyTileUpdater : public Manager, public shell::ILobbyTileUpdater {
 public:
  void OnCreate() override {
    model = GetModel<LobbyModel>();
    AppLifecycle::Shared().Paused.Subscribe(this, &LobbyTileUpdater::OnPaused);
    IPlayer::Changed.Subscribe(this, &LobbyTileUpdater::ForgetVersions);  // the next player has another lobby
  }

  void UpdateTileFromPushData(const shell::PushData& push) override {
    if (push.Message.empty()) return MQLogger::Log("LobbyTileUpdater: push message is empty");
    std::string fault;
    auto change = Json::Parse(push.Message, &fault);
    if (!change || !change->IsObject()) return MQLogger::LogError("LobbyTileUpdater: invalid push json: " + fault);
    std::string name = (*change)["type"].Text();
    if (name == "ALL_GAMES") return AskDifference();
    long long version = (*change)["version"].Int(), lobby = LobbyVersion();
    long long& known = versions[name];
    if (version > 0 && std::max(known, lobby) >= version)
      return MQLogger::Log(fmt::format("LobbyTileUpdater: stale push ignored, version {0}", version));
    if (!Change(name, (*change)["locked"].Bool(), *change))
      return MQLogger::LogError("LobbyTileUpdater: unknown tile in push: " + name);
    known = std::max(known, version);
  }

 private:
  void OnPaused(bool paused) {
    if (!paused) AskDifference();
  }
  void AskDifference() {
    auto* remote = GetController<RemoteConfig>();
    auto* transport = GetController<INetworkTransportSystem>();
    if (!transport || !remote || !remote->GetBoolValue(RemoteConfigParam::LobbyDifference)) return;
    Ask(Quietly(ServiceRequests::GetDifferenceLobby(LobbyVersion())),
        WhileAlive(this, [this](const ReqEvtArgs& answer) {
          if (answer.IsSuccessResponse()) OnDifference(answer.parsedContent);
        }));
  }
  void OnDifference(const Json& answer) {
    if (!answer["changed"].IsArray()) return MQLogger::Log("LobbyTileUpdater: difference response is empty");
    long long version = answer["currentIDLobby"].Int();
    if (version > 0 && LobbyVersion() >= version)
      return MQLogger::Log(fmt::format("LobbyTileUpdater: stale diff ignored, version {0}", version));
    for (const Json& tile : answer["changed"].Items()) {
      std::string name = tile["gameType"].Text();
      if (versions[name] > version && version > 0) continue;  // a push was newer
      if (!Change(name, tile[IsDemo() ? "lockedDemo" : "locked"].Bool(), tile))
        MQLogger::LogError("LobbyTileUpdater: unknown tile in diff: " + name);
    }
    difference = std::max(difference, version);
  }
  void ForgetVersions() {
    versions.clear();
    difference = 0;
  }

  // What the last whole lobby or difference told. A new lobby counts whatever its number: it says how all games are.
  long long LobbyVersion() {
    if (lobbyId != model->CurrentIDLobby()) ForgetVersions();
    lobbyId = model->CurrentIDLobby();
    return std::max(difference, lobbyId);
  }
  bool Change(const std::string& name, bool locked, const Json& change) {
    LobbyGameInfo* info = model->GetGameLobbyGameInfo(name);
    if (!info) return false;
    std::optional<int> trials;
    if (!locked && !change["trialBetsDelta"].IsNull()) trials = ReadValue<int>(change["trialBetsDelta"]);
    TellOpenGame(name, trials);
    bool opens = info->Locked && !locked;
    info->Change([&](LobbyGameInfo& it) {
      it.Locked = locked;
      it.TrialBetsDelta = trials;
      it.OpenTime = LobbyGameInfo::ReadOpenTime(locked ? Json() : change["openTimeForStatuslessPlayers"]);
      it.EnableStatuses = models::ReadVipStatuses(locked ? Json() : change["statuses"]);
    });
    if (opens) ShowUnlocked(name);
    return true;
  }

  // If that game is open, it shows at once how many trial spins are left.
  static void TellOpenGame(const std::string& name, std::optional<int> trials) {
    auto* navigator = GetController<shell::PageNavigator>();
    auto* page = navigator ? dynamic_cast<play::GamePage*>(navigator->CurrentPage()) : nullptr;
    if (page && page->PageIdentifier() == PageNameMapping::GetPageId(Lower(name))) page->SetTrialSpins(trials);
  }

  Ref<LobbyModel> model;
  std::map<std::string, long long> versions;  // of the last push for each game
  long long difference = 0;                   // of the last difference
  long long lobbyId = 0;                      // of the lobby that both refer to
};

namespace {
const Component::Known<LobbyTileUpdater> known;
}

}  // namespace lobby
