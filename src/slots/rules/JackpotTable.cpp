#include "engine/scene/Template.h"
#include "engine/ui/Text.h"
#include "slots/config/SlotGameConfig.h"
#include "slots/kit/prizes/Prizes.h"

namespace slots {
namespace {

// The jackpots of a game: a card for each, from the least on. A card with the text "Worth" says how many bets it pays.
// Only games that call amounts by these names themselves have such cards: in all others the casino alone knows what a
// jackpot pays.
class JackpotTable : public Component {
 public:
  void OnCreate() override {
    if (!game) return;
    std::vector<std::pair<std::string, Decimal>> jackpots(game->prizes.jackpots.begin(), game->prizes.jackpots.end());
    std::ranges::sort(jackpots, {}, &std::pair<std::string, Decimal>::second);
    const SlotIcon* prize =
        config && !game->prizes.symbols.empty() ? config->GetIcon(game->prizes.symbols.front()) : nullptr;
    std::erase_if(jackpots, [this](const auto& one) {
      return one.second <= 0 || one.first == without;  // those without a worth win something else than money
    });
    float room = Host()->Size().x / static_cast<float>(std::max<size_t>(1, jackpots.size())) - gap;
    for (const auto& [name, bets] : jackpots) {
      const PrizeLook look = game->prizes.LookOf(name, 1);
      Json set = Json::Object({{"Name:Text.text", look.text}});
      if (look.text.empty()) set.Set("Name.active", false);  // the picture has the name
      if (!look.picture.empty()) set.Set("Icon:Image.picture", look.picture);
      else if (prize) set.Set("Icon:Image.picture", game->prizes.IconOf(*prize, name)->Icon);
      Object* one =
          Template::FromJson(Json::Object({{"from", card}, {"name", name}, {"set", std::move(set)}})).Build(Host());
      if (Object* worth = one->Child("Worth")) worth->Need<Text>()->SetText("× " + Json(bets).Text());
      Host()->SetRectSize({Host()->Size().x, one->Size().y});
      if (room > 0 && room < one->Size().x) one->SetRectSize({room, one->Size().y});
    }
  }

 private:
  static constexpr float gap = 12;
  Asset<PrizeGame> game = field("game");
  Asset<SlotGameConfig> config = field("game");
  std::string card = field("card", "slots/rules/JackpotCard");
  std::string without = field("without");  // a jackpot that gets no card, since the casino pays it for something else
};
const Component::Known<JackpotTable> known;

}  // namespace
}  // namespace slots
