// ./look rules/Brellow: the rules of a slot, without a casino. "rules/Brellow/2" is their second page.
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
  if (!place.starts_with("rules/")) return false;
  std::string name = place.substr(6), page;
  if (size_t slash = name.find('/'); slash != std::string::npos) page = name.substr(slash + 1), name.resize(slash);
  if (!Place::Open(name)) return false;
  Object* root = World::Current().Roots().back();
  auto* show = root->Add<RulesOnShow>();
  show->game = name;
  for (char& letter : show->game) letter = static_cast<char>(std::tolower(letter));
  show->page = std::atoi(page.c_str()) - 1;
  return true;
});

}  // namespace
}  // namespace slots
