// ./look rules/Brellow: the rules of a slot. "rules/Brellow/2" is their second page. With a casino they open as for a
// player, once the game is there.
#include <cstdlib>

#include "core/ControllersManager.h"
#include "core/games/Game.h"
#include "core/names/GameName.h"
#include "core/names/SubPageId.h"
#include "engine/base/Text.h"
#include "engine/data/Assets.h"
#include "engine/ui/Button.h"
#include "engine/ui/Preview.h"
#include "engine/ui/UIExtensions.h"
#include "play/page/SlotSubPage.h"
#include "play/rules/RulesPages.h"
#include "shell/carousel/PagesCarousel.h"
#include "shell/pages/IPageNavigator.h"

namespace slots {
namespace {

// Pay tables as the casino sends them: what the game's file pays, times the bet.
Json Times(Json pays, Decimal amount) {
  if (pays.IsNumber()) return ReadValue<Decimal>(pays) * amount;
  for (Json& one : pays.Items()) one = Times(one, amount);
  for (auto& [key, one] : pays.Entries()) one = Times(one, amount);
  return pays;
}

std::vector<Bet> BetsOf(const Json& game) {
  std::vector<Bet> bets;
  for (int amount : {1, 5, 50}) {
    Bet& bet = bets.emplace_back(Default<Bet>());
    bet.amount = amount;
    Json pays = game.Has("coeffs") ? game["coeffs"] : game["pays"];
    for (const auto& [symbol, apart] : game["paysApart"].Entries()) pays.Set(symbol, apart);
    bet.coeffs = Times(pays, amount);
    if (bet.coeffs.IsNull()) bet.coeffs = Json::Object();
  }
  return bets;
}

// The game's own; an album has rules, too.
RulesPages* RulesIn(const Object& game) {
  for (auto* subPage : game.GetAllBelow<SlotSubPage>())
    if (subPage->SubPage() == SubPageId::Rules) return subPage->Get<RulesPages>();
  return nullptr;
}

struct RulesOnShow : Component {
  std::string game;
  int page = 0;
  void OnStart() override {
    auto* rules = RulesIn(*Host());
    for (auto* subPage : GetAllBelow<SlotSubPage>())
      if (rules && subPage->Host() == rules->Host()) subPage->Activate({});
      else subPage->Deactivate();
    if (!rules) return;
    Json data = ReadDataFile("games/" + game + "/game.json").value_or(Json::Object());
    GameName name = ParseEnum<GameName>(data["gameName"].Text()).value_or(GameName::Undefined);
    for (const Game& one : Games())  // in another dress it pays what the game below it pays
      if (Lower(one.root) == game && !data.Has("pays"))
        data = ReadDataFile("games/" + one.id + "/game.json").value_or(data);
    if (std::string other = data["reskinOf"].Text(); !other.empty())
      data = ReadDataFile("games/" + other + "/game.json").value_or(data);
    rules->Init(name, BetsOf(data), 1);
    if (page > 0) rules->NeedBelow<PagesCarousel>()->GoToPage(page);
  }
};

// Opens those of the game on the screen by the button of its panel, once a player may tap it. True when they are open.
bool OpenRules(int page) {
  World& world = World::Current();
  auto* navigator = FindController<shell::IPageNavigator>();
  if (navigator && navigator->CurrentSubPageId() == SubPageId::Rules) {
    for (const Object* root : world.Roots())
      if (auto* open = page > 0 ? RulesIn(*root) : nullptr) open->NeedBelow<PagesCarousel>()->GoToPage(page);
    return true;
  }
  const Object* button = world.At("Plate/Rules", IsShown);
  if (button && button->Need<Button>()->IsInteractable()) button->Need<Button>()->Click();
  return false;
}

const Preview::Known rules("rules", [](const std::string& place) {
  auto parts = Split(place, "/");
  if (parts.size() < 2 || parts[0] != "rules" || !Preview::Open(parts[1])) return false;
  const int page = parts.size() > 2 ? std::atoi(parts[2].c_str()) - 1 : 0;
  if (std::getenv("MARQUELL_SERVER")) {
    Preview::OpensWhen([page] { return OpenRules(page); });
    return true;
  }
  const auto roots = World::Current().Roots();  // the client's panel is one, too
  auto* show = (*std::ranges::find(roots, parts[1], [](Object* root) { return root->Name(); }))->Add<RulesOnShow>();
  show->game = Lower(parts[1]);
  show->page = page;
  return true;
});

}  // namespace
}  // namespace slots
