/*
 * Translates between a game's number, its server id, its page, its lobby request and its title.
 * One Tables object holds all of it: registrations write to it, the getters read it. Its
 * constructor pairs games with pages by name, and a registration that brings a request tries that
 * pairing again. A lookup that finds nothing falls back to Undefined, None or an empty text.
 */
#include "core/GameNameMapping.h"

#include "core/names/GameName.h"
#include "core/names/PageId.h"
#include "core/names/RequestKey.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/files/Content.h"
#include "engine/ui/Image.h"

namespace core {
namespace {

const std::string tag = "GameNameMapping: ";

struct Tables {
  // A list that is searched both ways; where two games share an id, the earlier entry answers for
  // it.
  std::vector<std::pair<GameName, std::string>> serverIds = {{GameName::Tulmac, "tulmac"},
                                                             {GameName::Mavrello, "mavrello"},
                                                             {GameName::Drossen, "lotto"},
                                                             {GameName::WithdrawalGame, "withdrawal_game"},
                                                             {GameName::Undefined, "undefined"},
                                                             {GameName::SorbelleOld, "sorbelle_old"}};
  std::unordered_map<GameName, RequestKey> lobbyRequests = {{GameName::Sorbelle, RequestKey::Sorbelle},
                                                              {GameName::Tulmac, RequestKey::LobbyZarvel},
                                                              {GameName::Vantorin, RequestKey::LobbyZarvel},
                                                              {GameName::Drossen, RequestKey::LobbyZarvel}};
  std::unordered_map<GameName, std::string> titles;
  std::unordered_map<GameName, PageId> pages;
  std::unordered_map<PageId, GameName> games;

  // A game's page has the game's name. Only Fennick is played on the page of Cazzorin, which has none of its own.
  Tables() {
    // Cazzorin is passed over, since by its own name it could claim the page that Fennick is to
    // have.
    for (const auto& [game, name] : NamesOf(GameName{}))
      if (game != GameName::Cazzorin) Pair(game, game == GameName::Fennick ? "Cazzorin" : name);
    // One-way: `pages` gets no entry here. As None is now taken, a later Pair can't give it to
    // another game.
    games[PageId::None] = GameName::Tulmac;
  }
  void Pair(GameName game, std::string_view pageName) {
    auto page = ParseEnum<PageId>(pageName);
    // The first pairing stays. An unknown page name, a game with a page or a page with a game
    // changes neither map, so a later registration can't move a game to another page.
    if (!page || pages.contains(game) || games.contains(*page)) return;
    pages[game] = *page;
    games[*page] = game;
  }

  // The pointer leads into the vector, so use it before anything is added there.
  std::string* FindId(GameName game) {
    for (auto& [key, id] : serverIds)
      if (key == game) return &id;
    return nullptr;
  }
  std::optional<GameName> FindGame(std::string_view serverId) {
    // Only the asked text is lowered, so ids have to be registered in lower case: "LOTTO" becomes
    // "lotto" and finds Drossen.
    std::string lower = Lower(serverId);
    for (const auto& [game, id] : serverIds)
      if (id == lower) return game;
    return {};
  }
};

Tables& Known() {
  // Built at the first call, so it is ready for whoever registers first, even before main.
  static Tables tables;
  return tables;
}

// The fallback decides the type of the result, which is a copy and stays valid when the map
// changes.
template <class Map, class Key, class Value>
Value Find(const Map& map, Key key, Value fallback) {
  auto found = map.find(key);
  return found == map.end() ? fallback : found->second;
}

}  // namespace

void GameNameMapping::RegisterGame(GameName game, std::string serverId) {
  // A second registration overwrites the id where it stands, so a game keeps one entry and its
  // place in the search.
  if (std::string* known = Known().FindId(game))
    *known = std::move(serverId);
  else
    Known().serverIds.emplace_back(game, std::move(serverId));
}

void GameNameMapping::RegisterGame(GameName game, RequestKey lobbyRequest, std::string serverId) {
  RegisterGame(game, std::move(serverId));
  Known().lobbyRequests[game] = lobbyRequest;
  Known().Pair(game, NameOf(game));  // its number may have come with its data
}

void GameNameMapping::RegisterTitle(GameName game, std::string title) { Known().titles[game] = std::move(title); }

std::string GameNameMapping::GetName(GameName game) {
  if (const std::string* id = Known().FindId(game)) return *id;
  MQLogger::Log(tag + "No gameNameId for game " + NameOf(game) + ". return default(string) == null");
  return {};
}

RequestKey GameNameMapping::GetRequestKey(GameName game) { return Find(Known().lobbyRequests, game, RequestKey::None); }

bool GameNameMapping::HasItem(std::string_view serverId) {
  return Known().FindGame(serverId).has_value();
}

GameName GameNameMapping::GetGameNameIdByName(std::string_view serverId) {
  if (auto game = Known().FindGame(serverId)) return *game;
  MQLogger::Log(tag + "No gameNameId for game " + std::string(serverId) + ". GameNameId set to GameName.Undefined");
  return GameName::Undefined;
}

PageId GameNameMapping::GetPageIdByGameNameId(GameName game) { return Find(Known().pages, game, PageId::None); }

GameName GameNameMapping::GetGameNameByIdPageId(PageId page) { return Find(Known().games, page, GameName::Undefined); }

std::string GameNameMapping::GetPrettyGameName(GameName game, std::string_view languageCode) {
  const std::string* id = Known().FindId(game);
  // Without an id there is no term to look up, and a registered title isn't used either.
  if (!id || id->empty()) return {};
  const Localization& words = Localization::Instance();
  // The server id is the key of the translation. The registered title steps in only when none is
  // found, whichever language was asked for.
  auto term = words.FindTranslation(*id, languageCode.empty() ? words.LanguageCode() : languageCode);
  return term ? *term : Find(Known().titles, game, std::string());
}

void GameNameMapping::LoadAndSetSprite(const std::string& name, Image* image) {
  if (Picture::Exists(name)) return image->SetPictureName(name);
  // The callback holds a bare pointer to the image, so it is bound to the image's life. Whether
  // the picture exists afterwards decides between setting it and logging the error.
  Content::Shared().Get("pictures/" + name + ".png", WhileAlive(image, [name, image](const Fetch&) {
                          if (Picture::Exists(name))
                            image->SetPictureName(name);
                          else
                            MQLogger::LogError("Failed to load sprite: " + name + ".png");
                        }));
}

std::string GameNameMapping::GetPrettyGameName2linesNew(const std::string& title, int charsInLine) {
  // A width of 0 or less must not get to the other method, which casts it to size_t: -1 would
  // become a huge width.
  if (charsInLine > 0 && Lower(title).starts_with("the")) return GetPrettyGameName2lines(title, charsInLine);
  std::string lines = title;
  if (size_t blank = lines.find(' '); blank != lines.npos) lines[blank] = '\n';
  return lines;
}

std::string GameNameMapping::GetPrettyGameName2lines(const std::string& title, int charsInLine) {
  std::string lines, line;
  for (const std::string& word : Split(title, " ")) {
    // The blank put before each word counts in the length. "The Golden Book" at 10: " The" is 4,
    // plus 6 fits; " The Golden" is 11, plus 4 doesn't, so "Book" starts the next line.
    if (TextLength(line) + TextLength(word) <= static_cast<size_t>(charsInLine)) {
      line += " " + word;
    } else {
      lines += Trim(line) + "\n";
      line = word;
    }
  }
  // The last line ends in a line break, too: the example gives "The Golden\nBook\n".
  return lines + Trim(line) + "\n";
}

}  // namespace core
