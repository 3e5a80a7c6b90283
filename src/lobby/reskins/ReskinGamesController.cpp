#include <fmt/format.h>

#include "core/ControllersManager.h"
#include "core/Manager.h"
#include "core/RemoteConfig.h"
#include "core/games/Game.h"
#include "core/games/GamePicture.h"
#include "core/names/PageId.h"
#include "core/names/RemoteConfigParam.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "lobby/interfaces/LobbyInterfaces.h"

namespace lobby {

// Games that wear another look for a while, or have a tile of another size, as the casino says ("reskin_games_config").
// `reskinGamesContainer` holds tiles that are prepared for it, `lobbyGameContainer` the games they stand in for.
class ReskinGamesController : public Manager, public IReskinGamesController {
 public:
  void OnCreate() override {
    for (const auto& game :
         lobbyGameContainer ? lobbyGameContainer->GetGames() : std::vector<LobbyGameContainer::Game>())
      own.push_back(game);
    auto* remote = GetController<RemoteConfig>();
    if (!remote) return;
    remote->RemoteValuesReceived.Subscribe(this, &ReskinGamesController::Apply);
    remote->RemoteValuesErrorReceived.Subscribe(this, &ReskinGamesController::Apply);
    if (remote->IsRemoteValuesReceivedOrError()) Apply();
  }
  void OnDestroy() override { ShowOwnLooks(); }  // the list of games outlives this

  std::optional<ReskinGameConfig> TryGetReskinGameConfigs(PageId page) const override {
    auto found = used.find(page);
    return found == used.end() ? std::nullopt : std::optional(found->second);
  }
  std::shared_ptr<LobbyGame> TryGetSingleReskinLobbyGame(PageId page, PageId reskinPage) const override {
    return reskinGamesContainer ? reskinGamesContainer->GetLobbyGameByPageId(page, reskinPage, true) : nullptr;
  }

 private:
  static ReskinGameConfig Read(const Json& entry) {
    std::string main = Trim(entry["mainGameName"].Text()), reskin = entry["reskinGameName"].Text();
    ReskinGameConfig config{.PageId = GameOf(main).page, .ReskinPageId = GameOf(reskin).page};
    if (main.empty()) MQLogger::LogError("'mainGameName' must be defined for every entry in the reskinGames config");
    else if (config.PageId == PageId::None) MQLogger::LogError("PageId does not exist for '" + main + "'");
    if (!reskin.empty() && config.ReskinPageId == PageId::None)
      MQLogger::LogError("ReskinPageId does not exist for '" + reskin + "'");
    config.IsReskinReplacedMainGame = entry["isReskinReplacingMainGame"].Bool() && config.ReskinPageId != PageId::None;
    config.SizeType = GetSizeTypeByRemoteName(entry["size"].Text());
    return config;
  }
  void ShowOwnLooks() {
    used.clear();
    core::WearLooks({});
    for (const auto& game : own) lobbyGameContainer->ReplaceGame(game);
  }
  void Apply() {
    ShowOwnLooks();  // also what the casino no longer names
    if (!lobbyGameContainer) return;
    Json list = NeedController<RemoteConfig>()->GetJsonValue(RemoteConfigParam::ReskinGamesConfig)["reskinGames"];
    if (!list.IsArray()) return MQLogger::LogWarning("Reskin config is null");
    std::map<PageId, PageId> looks;
    for (const Json& entry : list.Items()) {
      ReskinGameConfig config = Read(entry);
      auto game = TileOf(config);
      if (!game) continue;
      if (!used.emplace(config.PageId, config).second) {
        MQLogger::LogError(fmt::format("Reskin games config has duplicate entries for {0}", NameOf(config.PageId)));
        continue;
      }
      if (config.IsReskinReplacedMainGame) looks.emplace(config.PageId, config.ReskinPageId);
      lobbyGameContainer->ReplaceGame(game);
    }
    core::WearLooks(std::move(looks));
  }
  // One that was prepared; else the game's own, with the pictures of the look that takes its place.
  std::shared_ptr<LobbyGame> TileOf(const ReskinGameConfig& config) const {
    auto prepared = reskinGamesContainer ? reskinGamesContainer->GetLobbyGameByPageId(
                                               config.PageId, config.ReskinPageId, config.IsReskinReplacedMainGame)
                                         : nullptr;
    auto game = prepared ? prepared : lobbyGameContainer->Find(config.PageId);
    if (!game) MQLogger::LogWarning("The lobby has no tile for the look of " + NameOf(config.PageId));
    auto look = lobbyGameContainer->Find(config.ReskinPageId);
    if (prepared || !game || !look || !config.IsReskinReplacedMainGame) return game;
    auto dressed = std::make_shared<LobbyGame>(*game);
    dressed->ImagesList = look->ImagesList;
    return dressed;
  }

  Asset<LobbyGamesByPageId> reskinGamesContainer = field("reskinGamesContainer");
  Asset<LobbyGameContainer> lobbyGameContainer = field("lobbyGameContainer");
  std::vector<LobbyGameContainer::Game> own;
  std::map<PageId, ReskinGameConfig> used;
};

namespace {
const Component::Known<ReskinGamesController> known;
}

}  // namespace lobby
