#include "api/GameModule.h"
#include "engine/scene/Template.h"

namespace play {
namespace {

// {"grow": {"by": "GamePages"}}: a page for each game that the client knows, from play/GamePage. A game that needs more
// of its page has a template of its own, games/NAME/Page.
Json MakeGamePages(const Json&) {
  api::GameModule::RegisterAll();
  Json pages;
  for (const api::GameModule& game : api::GameModule::Registered()) {
    std::string own = "games/" + game.serverId + "/Page";
    pages.Add(Json::Object({{"from", Template::Exists(own) ? own : "play/GamePage"},
                            {"name", NameOf(game.page) + "Page"},
                            {"set", Json::Object({{":GamePage.pageIdentifier", NameOf(game.page)}})}}));
  }
  return Json::Object({{"children", pages}});
}

const Template::Grows grows("GamePages", MakeGamePages);

}  // namespace
}  // namespace play
