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
    std::vector<std::pair<std::string, Decimal>> jackpots(game->prizes.jackpots.begin(), game->prizes.jackpots.end());
    std::ranges::sort(jackpots, {}, &std::pair<std::string, Decimal>::second);
    const SlotIcon* prize =
        config && !game->prizes.symbols.empty() ? config->GetIcon(game->prizes.symbols.front()) : nullptr;
    std::erase_if(jackpots, [](const auto& one) { return one.second <= 0; });  // those win something else than money
    float room = Host()->Size().x / static_cast<float>(std::max<size_t>(1, jackpots.size())) - gap;
    for (const auto& [name, bets] : jackpots) {
      Json set = Json::Object({{"Name:Text.text", name}, {"Worth:Text.text", "× " + Json(bets).Text()}});
      if (std::string own = game->prizes.LookOf(name, 1).picture; !own.empty())
        set.Set("Icon:Image.picture", own).Set("Name.active", false);
      else if (prize) set.Set("Icon:Image.picture", game->prizes.IconOf(*prize, name)->Icon);
      Object* one =
          Template::FromJson(Json::Object({{"from", card}, {"name", name}, {"set", std::move(set)}})).Build(Host());
      if (room > 0 && room < one->Size().x) one->SetRectSize({room, one->Size().y});
    }
  }

 private:
  static constexpr float gap = 12;
  Asset<PrizeGame> game = field("game");
  Asset<SlotGameConfig> config = field("game");
  std::string card = field("card", "slots/rules/JackpotCard");
};
const Component::Known<JackpotTable> known;

}  // namespace
}  // namespace slots
