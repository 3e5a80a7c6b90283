#pragma once
#include "core/Names.h"

namespace engine {
class Image;
}

namespace core {

// A game has a number here, a page, and a text by which the servers know it. Server ids and request keys come from the
// games' modules when they register; what is unknown reads as Undefined, None or an empty text.
class GameNameMapping {
 public:
  static void RegisterGame(GameName game, std::string serverId);
  static void RegisterGame(GameName game, RequestKey lobbyRequest, std::string serverId);

  static void RegisterTitle(GameName game, std::string title);  // until its server id is a term

  static std::string GetName(GameName game);                       // the server id
  static RequestKey GetRequestKey(GameName game);                  // of its lobby data
  static bool HasItem(std::string_view serverId);                  // in any case of letters
  static GameName GetGameNameIdByName(std::string_view serverId);  // likewise

  static PageId GetPageIdByGameNameId(GameName game);
  static GameName GetGameNameByIdPageId(PageId page);  // `None` is Tulmac's: test for it first

  // The game's title in the player's language, or in another; empty without a server id.
  static std::string GetPrettyGameName(GameName game, std::string_view languageCode = {});

  // A game's picture by its name; it is downloaded when it isn't here, and set when it came.
  static void LoadAndSetSprite(const std::string& name, Image* image);

  // A title on two lines for a tile: broken at its first blank, or one that begins with "The" into lines of this
  // length.
  static std::string GetPrettyGameName2linesNew(const std::string& title, int charsInLine);
  static std::string GetPrettyGameName2lines(const std::string& title, int charsInLine);
};

}  // namespace core
