#include "slots/rules/SlotPayTable.h"

#include "engine/ui/Image.h"
#include "play/rules/RulesPages.h"

namespace slots {
namespace {
const Component::Known<SlotPayTable> known("SlotPayTable");
}

void SlotPayTable::OnCreate() {
  presenter = GetInParents<RulesBetPagePresenter>();
  if (presenter) presenter->InitPaytable.Subscribe(this, &SlotPayTable::OnInitPaytable);
}

void SlotPayTable::OnInitPaytable() {
  for (Object* old : Host()->Children()) old->Destroy();
  auto* model = dynamic_cast<const SlotBetWinsModel*>(&presenter->Model()->GameModel());
  if (!model || !config) return;
  const SlotBetWinsModel::Wins& wins = model->WinsOf(presenter->Model()->Bet());
  for (const SlotIcon& symbol : config->icons)
    if (auto found = wins.find(symbol.Id); found != wins.end()) AddCard(symbol, found->second);
}

// The most of them first; numbers that pay the same share a line.
void SlotPayTable::AddCard(const SlotIcon& symbol, const std::vector<double>& wins) {
  if (std::ranges::none_of(wins, [](double one) { return one > 0; })) return;
  Object* made = card.Build(Host());
  made->SetName(std::to_string(symbol.Id));
  if (Object* icon = made->Child("Icon")) icon->Get<Image>()->SetPictureName(symbol.Icon);
  int most = static_cast<int>(wins.size());
  for (int count = most, least; count > 0; count = least - 1) {
    double pays = wins[static_cast<size_t>(count - 1)];
    least = count;
    while (least > 1 && wins[static_cast<size_t>(least - 2)] == pays) --least;
    if (pays <= 0) continue;
    std::string name = std::to_string(least);
    if (count == most && (least < count || most > config->reelsAmount)) name += "+";
    else if (least < count) name += "–" + std::to_string(count);
    Json fields = Json::Object({{"Count:Text.text", name},
                                {":RulesWinExtendedTextField.column", symbol.Id},
                                {":RulesWinExtendedTextField.row", count}});
    Template::FromJson(Json::Object({{"from", win}, {"name", std::to_string(count)}, {"set", std::move(fields)}}))
        .Build(made->Child("Wins"));
  }
}

}  // namespace slots
