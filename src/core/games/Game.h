#pragma once
#include <deque>
#include <string>

#include "core/Names.h"
#include "engine/data/Field.h"

namespace core {

// Where a game is played on the servers.
struct GameUrl {
  std::string playRequestUrl, recoverRequestUrl, finishRequestUrl;
};

// A game, as its assets/games/ID/game.json tells it: there is one record for each, and no list besides. What is left
// out follows from the rest. Numbers are stored and sent, so they stay.
struct Game {
  std::string id = field("id");                            // the folder of its data, below "games"
  std::string name = field("gameName");                    // by which other data mean it: "Brellow"
  std::string pageName = field("pageName", name.c_str());  // one has another
  std::string server = field("serverId", id.c_str());      // by which the casino knows it
  std::string root = field("root", pageName.c_str());      // the template it is built from
  std::string title = field("title");                      // until its server id is a term
  std::string urlPrefix = field("urlPrefix");              // where it is played: "/brellow/"
  std::string lobbyPath = field("lobbyPath");              // of its lobby data: "/lobby/brellow"
  GameName number = field("number", noGame);
  PageId page = field("page");            // the same, but older games have two
  bool isAnnounced = field("announced");  // it has a name, and can't be played yet

  operator bool() const { return number != noGame; }
  std::string Title(std::string_view language = {}) const;  // in the player's language, or in another
  GameUrl Urls(bool asText = false) const;                  // in the quick text form it has others
  std::string LobbyUrl() const;
  // Several looks may be one game of the casino's, which knows only the one that its addresses are called after.
  const Game& Played() const;
};

const std::deque<Game>& Games();  // they stay where they are

// For an unknown game: a record that converts to false, without number, page and texts.
const Game& GameOf(GameName number);
const Game& GameOf(PageId page);
const Game& GameOf(std::string_view server);  // in any case of letters

}  // namespace core
