#include "slots/rules/SlotPayTable.h"

#include "engine/base/Lists.h"
#include "engine/device/Display.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutGroup.h"
#include "play/rules/RulesPages.h"

namespace slots {
namespace {
const Component::Known<SlotPayTable> known;
}

void SlotPayTable::OnCreate() {
  presenter = GetInParents<RulesBetPagePresenter>();
  if (presenter) presenter->InitPaytable.Subscribe(this, &SlotPayTable::OnInitPaytable);
  if (auto* grid = Get<GridLayoutGroup>()) cell = grid->GetCellSize();
}

// However many rows there are: the table is scaled until they fit.
void SlotPayTable::OnFrame() {
  auto* grid = Get<GridLayoutGroup>();
  auto cards = static_cast<float>(Host()->Children().size());
  constexpr float gap = 10, mostScale = 1.5f, mostHeight = 1.35f;
  Vec2 room = Host()->Parent()->Size();
  if (!grid || cards == 0 || room.x <= 0 || room.y <= 0) return;
  if (!Display::Shared().IsPortrait()) {  // up to eight are larger: four in a row
    bool isShort = cards <= 8;
    float width = isShort ? 4 * (cell.x + gap) : room.x, scale = std::min(mostScale, room.x / width);
    float rows = std::ceil(cards / (isShort ? 4 : 5));
    grid->SetCellSize({cell.x, std::clamp(room.y / scale / rows - gap, cell.y, mostHeight * cell.y)});
    return Host()->SetRectSize({width - room.x, Host()->Rect().size.y});
  }
  float rows = std::ceil(cards / 2), scale = std::min(mostScale, room.y / (rows * (cell.y + gap)));
  float width = std::max(cell.x, (room.x / scale - gap) / 2);
  grid->SetCellSize({width, std::min(mostHeight * cell.y, room.y / scale / rows - gap)});
  Host()->SetRectSize({2 * width + gap - room.x, Host()->Rect().size.y});
}

void SlotPayTable::OnInitPaytable() {
  for (Object* old : Host()->Children()) old->Destroy();
  auto* model = dynamic_cast<const SlotBetWinsModel*>(&presenter->Model()->GameModel());
  if (!model || !config) return;
  const SlotBetWinsModel::Wins& wins = model->WinsOf(presenter->Model()->Bet());
  auto symbols = config->icons;  // what brings the free spins leads
  SortBy(symbols, [](const SlotIcon& one) { return one.SymbolType != SlotSymbolType::Scatter; });
  for (const SlotIcon& symbol : symbols)
    if (auto found = wins.find(symbol.Id); found != wins.end()) AddCard(symbol, found->second);
}

// The most of them first; numbers that pay the same share a line.
void SlotPayTable::AddCard(const SlotIcon& symbol, const std::vector<Decimal>& wins) {
  if (std::ranges::none_of(wins, [](Decimal one) { return one > 0; })) return;
  Object* made = card.Build(Host());
  made->SetName(std::to_string(symbol.Id));
  if (Object* icon = made->Child("Icon")) icon->Get<Image>()->SetPictureName(symbol.Icon);
  int most = static_cast<int>(wins.size());
  for (int count = most, least; count > 0; count = least - 1) {
    Decimal pays = wins[count - 1];
    least = count;
    while (least > 1 && wins[least - 2] == pays) --least;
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
