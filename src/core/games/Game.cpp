/*
 * Collects the game records and finds them by number, page or server id. Games() reads the data
 * files into a list that only grows, and Read fills in what a file leaves out and adds the names
 * to the enums. The GameOf functions share Find, which searches those records first, then the
 * fixed ones from Others, and ends with an empty record, so callers get a valid reference in any
 * case.
 */
#include "core/games/Game.h"

#include "core/ModuleStatusConfig.h"
#include "core/names/AudioContainerType.h"
#include "core/names/GameName.h"
#include "core/names/PageId.h"
#include "engine/base/EnumNames.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/data/Assets.h"
#include "engine/data/Localization.h"

namespace core {
namespace {

// The casino knows them like games. They are shown elsewhere, if at all, so no folder tells of them.
std::vector<Game> Others() {
  std::vector<Game> others;
  auto add = [&](GameName number, PageId page, const char* server) {
    Game& game = others.emplace_back(Default<Game>());
    game.number = number;
    game.page = page;
    game.server = server;
    game.name = NameOf(number);
    game.isAnnounced = true;
  };
  add(GameName::Tulmac, PageId::None, "tulmac");
  add(GameName::Drossen, PageId::None, "lotto");
  add(GameName::WithdrawalGame, PageId::None, "withdrawal_game");
  add(GameName::Glosmer, PageId::Glosmer, "glosmer");
  // With an empty server id the wheels can be found by number or page, but not by a server's word,
  // and Title gives nothing for them.
  add(GameName::WheelOfFortune, PageId::WheelOfFortune, "");
  add(GameName::SuperWheel, PageId::SuperWheel, "");
  return others;
}

void Read(const std::string& file, std::deque<Game>& games) {
  auto data = ReadDataFile(file);
  if (!data || !data->Has("gameName")) return;  // only another look of a game
  Game game = ReadRecord<Game>(*data);
  if (!game) return MQLogger::LogError(file + ": " + game.name + " needs a \"number\"");
  // The defaults build on number and server. With number 42, server id "brellow" and nothing else,
  // the page becomes 42, the prefix "/brellow/" and the lobby path "/lobby/brellow".
  if (game.page == PageId::None) game.page = static_cast<PageId>(game.number);
  if (game.urlPrefix.empty()) game.urlPrefix = "/" + game.server + "/";
  if (game.lobbyPath.empty()) game.lobbyPath = "/lobby/" + game.server;
  AddToEnum<GameName>(static_cast<int>(game.number), game.name, file);
  AddToEnum<PageId>(static_cast<int>(game.page), game.pageName, file);
  // Its sounds go by its name. Their numbers stay in the client: any will do that no other sounds have.
  if (!EnumIndex::Of<AudioContainerType>().values.contains(game.name))
    AddToEnum<AudioContainerType>(1'000'000 + static_cast<int>(game.number), game.name, file);
  games.push_back(std::move(game));
}

// Runs during static initialisation and hands three enums a callback that reads the game files,
// because Read is what adds the games' names to them.
const bool named = [] {
  ReadIntoEnum<GameName>([] { Games(); });
  ReadIntoEnum<PageId>([] { Games(); });
  ReadIntoEnum<AudioContainerType>([] { Games(); });
  return true;
}();

// The result refers to static storage, so callers may keep the reference. A game with a folder
// wins over one from Others.
template <class F> const Game& Find(F isIt) {
  static const Game none = Default<Game>();
  static const std::vector<Game> others = Others();
  if (auto game = std::ranges::find_if(Games(), isIt); game != Games().end()) return *game;
  auto other = std::ranges::find_if(others, isIt);
  return other == others.end() ? none : *other;
}

}  // namespace

// Each file is read once. Folders of assets that are put on top later may bring more.
const std::deque<Game>& Games() {
  // A deque, because push_back leaves references to its elements valid; GameOf hands such
  // references out. Erasing, sorting or changing to a vector would break them.
  static std::deque<Game> games;
  static std::set<std::string> read;
  static AssetList files("games", "/game.json");
  static const std::set<std::string> off = ModulesSwitchedOff();
  // Without a change the list is empty and the loop does nothing. A module is switched off by its
  // folder: "brellow" for games/brellow/game.json.
  for (const std::string& file : files.IfChanged().value_or(std::vector<std::string>()))
    if (read.insert(file).second && !off.contains(std::filesystem::path(file).parent_path().filename()))
      Read(file, games);
  return games;
}

const Game& GameOf(GameName number) {
  return Find([=](const Game& game) { return game.number == number; });
}

const Game& GameOf(PageId page) {
  // Several records have no page, such as "tulmac". Without the check for None the first of them
  // would be taken for the answer.
  return Find([=](const Game& game) { return game.page == page && page != PageId::None; });
}

const Game& GameOf(std::string_view server) {
  // Only the word asked for is lowered, so a record's server id must be in lower case to be found.
  return Find([id = Lower(server)](const Game& game) { return game.server == id && !id.empty(); });
}

std::string Game::Title(std::string_view language) const {
  if (server.empty()) return {};
  const Localization& words = Localization::Instance();
  return words.FindTranslation(server, language.empty() ? words.LanguageCode() : language).value_or(title);
}

GameUrl Game::Urls(bool asText) const {
  // For the prefix "/brellow/" the play address is "/api/v2/brellow/play", or
  // "/api/v2/brellow/playTextGame" as text.
  std::string path = "/api/v2" + urlPrefix, form = asText ? "TextGame" : "";
  return {path + "play" + form, path + "recover" + form, path + "finish" + form};
}

std::string Game::LobbyUrl() const { return "/api/v2" + lobbyPath; }

const Game& Game::Played() const {
  // A look with server id "brellow2" and prefix "/brellow/" leads to the record whose own id is
  // "brellow". If there is none, the game stands for itself.
  const Game& known =
      Find([this](const Game& one) { return one.urlPrefix == urlPrefix && one.urlPrefix == "/" + one.server + "/"; });
  return known ? known : *this;
}

}  // namespace core
