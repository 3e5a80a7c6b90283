#include "engine/scene/Template.h"
#include "slots/config/SlotGameConfig.h"
#include "slots/kit/prizes/Prizes.h"

namespace slots {
namespace {

// What the jackpots of a game are worth: a card for each, from the least on.
class JackpotTable : public Component {
 public:
  void OnCreate() override {
    if (!game) return;
    std::vector<std::pair<std::string, double>> jackpots(game->prizes.jackpots.begin(), game->prizes.jackpots.end());
    std::ranges::sort(jackpots, {}, &std::pair<std::string, double>::second);
    const SlotIcon* prize = config && !game->prizes.symbols.empty() ? config->GetIcon(game->prizes.symbols.front()) : nullptr;
    for (const auto& [name, bets] : jackpots) {
      if (bets <= 0) continue;  // it wins something else than money
      Json set = Json::Object({{"Name:Text.text", name}, {"Worth:Text.text", "× " + Json(bets).Text()}});
      if (prize) set.Set("Icon:Image.picture", game->prizes.IconOf(*prize, name)->Icon);
      Template::FromJson(Json::Object({{"from", card}, {"name", name}, {"set", std::move(set)}})).Build(Host());
    }
  }

 private:
  Asset<PrizeGame> game = field("game");
  Asset<SlotGameConfig> config = field("game");
  std::string card = field("card", "slots/rules/JackpotCard");
};
const Component::Known<JackpotTable> known("JackpotTable");

}  // namespace
}  // namespace slots
