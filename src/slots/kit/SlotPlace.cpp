#include "api/GameModule.h"
#include "engine/base/Text.h"
#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Place.h"
#include "play/BetProxyController.h"
#include "play/panel/BetView.h"
#include "slots/game/SlotGame.h"
#include "slots/kit/SlotDebugOptions.h"

namespace slots {
namespace {

// A game that stands alone on the screen, without lobby and casino: "Brellow", and "Brellow/line-win" plays an answer
// of its folder.
class SlotOnShow : public Component, public SlotDebugOptions {
 public:
  void OnStart() override { CoShow(); }
  GameName GetGameName() const override { return name; }

  GameName name = GameName::Undefined;
  std::string answer;

 private:
  Routine CoShow() {
    auto* game = Host()->GetBelow<SlotGame>();
    auto* panel = Host()->GetBelow<BetView>();
    if (!game || !panel) co_return;
    Bet bet = Default<Bet>();
    bet.amount = 1;
    panel->Init(1, {bet}, true);
    panel->UpdateBetShow(true);
    game->GameScoreChanged.Subscribe(
        panel, [panel](double win, float delay, bool immediate) { panel->UpdateScore(win, delay, immediate); });
    game->Init(name, [panel = Ref(panel)](bool on) { panel->ValidatePlayButton(on); }, nullptr, nullptr);
    co_await NextFrame();
    if (!answer.empty()) PlayAnswer(answer);
  }
};

bool Open(const std::string& place) {
  std::string game = place.substr(0, place.find('/')), id = Lower(game);
  std::string root = "games/" + id + "/" + game;
  if (!Template::Exists(root)) return false;
  GameModule::RegisterAll();
  Object* screen = Object::New(game, nullptr);
  screen->Add<Canvas>();
  screen->Add<BetProxyController>();
  auto* show = screen->Add<SlotOnShow>();
  for (const GameModule& module : GameModule::Registered())
    if (module.serverId == id || (module.root == game && show->name == GameName::Undefined)) show->name = module.game;
  if (game.size() < place.size()) show->answer = place.substr(game.size() + 1);
  Template(root).Build(screen);
  return true;
}

const Place::Known games("games", Open);

}  // namespace
}  // namespace slots
