#include "api/GameModule.h"
#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Place.h"
#include "play/BetProxyController.h"
#include "slots/game/SlotGame.h"
#include "slots/kit/SlotDebugOptions.h"

namespace slots {
namespace {

// A game that stands alone on the screen, without lobby and casino: "Brellow", and "Brellow/line-win" plays an answer of
// its folder.
class SlotOnShow : public Component, public SlotDebugOptions {
 public:
  void OnStart() override { CoShow(); }
  GameName GetGameName() const override { return name; }

  GameName name = GameName::Undefined;
  std::string answer;

 private:
  Routine CoShow() {
    auto* game = Host()->GetBelow<SlotGame>();
    if (!game) co_return;
    game->Init(name, nullptr, nullptr, nullptr);
    co_await NextFrame();
    if (!answer.empty()) PlayAnswer(answer);
  }
};

bool Open(const std::string& place) {
  std::string game = place.substr(0, place.find('/')), id = game;
  for (char& letter : id) letter = static_cast<char>(std::tolower(letter));
  std::string root = "games/" + id + "/" + game;
  if (!Template::Exists(root)) return false;
  GameModule::RegisterAll();
  Object* screen = Object::New(game, nullptr);
  screen->Add<Canvas>();
  screen->Add<BetProxyController>();
  auto* show = screen->Add<SlotOnShow>();
  show->name = ParseEnum<GameName>(game).value_or(GameName::Undefined);
  if (game.size() < place.size()) show->answer = place.substr(game.size() + 1);
  Template(root).Build(screen);
  return true;
}

const Place::Known games("games", Open);

}  // namespace
}  // namespace slots
