#include "core/games/Game.h"
#include "engine/scene/Template.h"

namespace play {
namespace {

// {"grow": {"by": "GamePages"}}: a page for each game that the client knows, from play/GamePage. A game that needs more
// of its page has a template of its own, games/NAME/Page.
Json MakeGamePages(const Json&) {
  Json pages;
  for (const Game& game : Games()) {
    if (game.isAnnounced) continue;
    std::string own = "games/" + game.id + "/Page";
    pages.Add(Json::Object({{"from", Template::Exists(own) ? own : "play/GamePage"},
                            {"name", game.pageName + "Page"},
                            {"set", Json::Object({{":GamePage.pageIdentifier", game.pageName}})}}));
  }
  return Json::Object({{"children", pages}});
}

const Template::Grows grows("GamePages", MakeGamePages);

}  // namespace
}  // namespace play
