// ./look rules/Brellow: the rules of a slot, without a casino. "rules/Brellow/2" is their second page.
#include "engine/base/Text.h"
#include "engine/data/Assets.h"
#include "engine/ui/Place.h"
#include "play/page/SlotSubPage.h"
#include "play/rules/RulesPages.h"
#include "shell/carousel/PagesCarousel.h"

namespace slots {
namespace {

// Pay tables as the casino sends them: what the game's file pays, times the bet.
std::vector<Bet> BetsOf(const std::string& game) {
  auto data = ReadDataFile("games/" + game + "/game.json");
  std::vector<Bet> bets;
  for (float amount : {1.0f, 5.0f, 50.0f}) {
    Bet& bet = bets.emplace_back(Default<Bet>());
    bet.amount = amount;
    bet.coeffs = Json::Object();
    if (!data) continue;
    for (const auto& [symbol, pays] : (*data)["pays"].Entries()) {
      Json wins = Json::List();
      for (const Json& times : pays.Items()) wins.Add(times.Double() * amount);
      bet.coeffs.Set(symbol, std::move(wins));
    }
  }
  return bets;
}

struct RulesOnShow : Component {
  std::string game;
  int page = 0;
  void OnStart() override {
    auto* rules = GetBelow<RulesPages>();
    for (auto* subPage : GetAllBelow<SlotSubPage>())
      subPage->IsMainSubPage() ? subPage->Deactivate() : subPage->Activate({});
    if (!rules) return;
    rules->Init(GameName::Undefined, BetsOf(game), 1);
    if (page > 0) rules->GetBelow<PagesCarousel>()->GoToPage(page);
  }
};

const Place::Known rules("rules", [](const std::string& place) {
  auto parts = Split(place, "/");
  if (parts.size() < 2 || parts[0] != "rules" || !Place::Open(parts[1])) return false;
  Object* root = World::Current().Roots().back();
  auto* show = root->Add<RulesOnShow>();
  show->game = Lower(parts[1]);
  show->page = parts.size() > 2 ? std::atoi(parts[2].c_str()) - 1 : 0;
  return true;
});

}  // namespace
}  // namespace slots
