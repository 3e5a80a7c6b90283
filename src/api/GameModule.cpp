/*
 * Gathers the games that the client knows and hands each to the tables that look up games, pages,
 * requests and addresses. Modules declared in code queue up in one list while the program's static
 * objects are built; `RegisterAll` then empties that list and goes on to the game.json files. Both
 * ways meet in `Register`, which fills in what was left out and keeps the finished module in a
 * second list. `GameFolder` and `Registered` read only that second list, so they know nothing of a
 * game until `RegisterAll` has run.
 */
#include "api/GameModule.h"

#include "api/GameRequestsSubDomains.h"
#include "api/RequestsSubDomains.h"
#include "core/GameNameMapping.h"
#include "core/PageNameMapping.h"
#include "core/SeverActionPageMapping.h"
#include "core/names/PageId.h"
#include "core/names/RequestKey.h"
#include "engine/base/EnumNames.h"
#include "engine/base/Log.h"
#include "engine/data/Assets.h"
#include "engine/scene/Component.h"

namespace api {
namespace {

std::vector<GameModule>& Waiting() {
  static std::vector<GameModule> modules;
  return modules;
}

std::vector<GameModule>& Done() {
  static std::vector<GameModule> modules;
  return modules;
}

void Register(GameModule module) {
  // This refers into `module`, so it is good only until the module is moved away at the end.
  const std::string& id = module.serverId;
  // With the server id "brellow" and nothing else given, these become "/brellow/",
  // "/lobby/brellow" and the folder "brellow".
  if (module.urlPrefix.empty()) module.urlPrefix = "/" + id + "/";
  if (module.lobbyPath.empty()) module.lobbyPath = "/lobby/" + id;
  if (module.folder.empty()) module.folder = id;
  // Without a request of its own, the game takes the one that is spelled like it. If there is
  // none, it stays None and no lobby path is registered below.
  if (module.lobbyRequest == RequestKey::None)
    module.lobbyRequest = ParseEnum<RequestKey>(NameOf(module.game)).value_or(RequestKey::None);
  GameNameMapping::RegisterGame(module.game, module.lobbyRequest, id);
  // The mapping is asked for the page only after the game has been registered there, and only if
  // the module names no page itself.
  if (module.page == PageId::None) module.page = GameNameMapping::GetPageIdByGameNameId(module.game);

  PageNameMapping::RegisterPage(module.page, id);
  if (!module.root.empty()) PageNameMapping::RegisterTemplate(module.page, module.root);
  SeverActionPageMapping::RegisterPageData(id, module.page);
  GameRequestsSubDomains::RegisterGame(module.game, id, module.urlPrefix);
  if (module.lobbyRequest != RequestKey::None)
    RequestsSubDomains::RegisterSubdomain(module.lobbyRequest, module.lobbyPath);
  Done().push_back(std::move(module));
}

bool IsRegistered(GameName game) {
  return std::ranges::any_of(Done(), [=](const GameModule& one) { return one.game == game; });
}

// A game that brings its own number is as if it stood among the names of games, pages and requests.
void Name(const Json& game, const std::string& file) {
  int number = static_cast<int>(game["number"].Int());
  std::string name = game["gameName"].Text();
  // A file without a number adds nothing. Nor does one whose number already bears this name, so
  // reading the same file again doesn't add it twice.
  if (number == 0 || name.empty() || NameOf(static_cast<GameName>(number)) == name) return;
  AddToEnum<GameName>(number, name, file);
  AddToEnum<PageId>(number, name, file);
  AddToEnum<RequestKey>(number, name, file);
}

void RegisterGamesOfData() {
  // `Name` has to come before `ParseEnum`, which could not find a game that only this file
  // introduces.
  for (const std::string& file : ListAssets("games", "/game.json")) {
    auto data = ReadDataFile(file);
    if (data) Name(*data, file);
    auto game = data ? ParseEnum<GameName>((*data)["gameName"].Text()) : std::nullopt;
    if (data && data->Has("gameName") && !game)
      MQLogger::LogError(file + ": no game is called " + (*data)["gameName"].Text() + " yet; give it a \"number\"");
    // The title is taken from the data even if the game itself was registered by code.
    if (game) GameNameMapping::RegisterTitle(*game, (*data)["title"].Text());
    // A module from code goes before the data of the same game. This also keeps a second run from
    // registering a game again.
    if (game && !IsRegistered(*game))
      Register({.game = *game,
                .serverId = (*data)["serverId"].Text((*data)["id"].Text()),
                .urlPrefix = (*data)["urlPrefix"].Text(),
                .lobbyPath = (*data)["lobbyPath"].Text(),
                .lobbyRequest = ParseEnum<RequestKey>((*data)["lobbyRequest"].Text()).value_or(RequestKey::None),
                .isNumbered = data->Has("number"),
                .root = (*data)["root"].Text(),
                .folder = std::filesystem::path(file).parent_path().filename()});
  }
}

// Stands in the first scene, before a page, a push or a link looks for a game.
struct CommonSlotRegisrator : Component {
  void OnCreate() override { GameModule::RegisterAll(); }
};
const Component::Known<CommonSlotRegisrator> known;

}  // namespace

// Runs before main. The list is a static inside a function, so it exists at its first use, in
// whatever order the source files are initialised.
GameModule::Known::Known(GameModule module) { Waiting().push_back(std::move(module)); }

void GameModule::RegisterAll() {
  // The exchange leaves an empty list behind, so a later call registers only what has been added
  // since.
  for (GameModule& module : std::exchange(Waiting(), {})) Register(std::move(module));
  RegisterGamesOfData();
}

const std::vector<GameModule>& GameModule::Registered() { return Done(); }

std::string GameFolder(GameName game) {
  auto module = std::ranges::find(Done(), game, &GameModule::game);
  // A game that isn't registered gets an empty name.
  return module == Done().end() ? "" : module->folder;
}

}  // namespace api
