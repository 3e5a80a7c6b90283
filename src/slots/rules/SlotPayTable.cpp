#include "slots/rules/SlotPayTable.h"

#include "engine/base/Lists.h"
#include "engine/ui/Image.h"
#include "engine/ui/LargestCells.h"
#include "engine/ui/LayoutGroup.h"
#include "play/rules/RulesPages.h"
#include "slots/rules/RulesWinTextFieldMystery.h"
#include "slots/view/SlotView.h"

namespace slots {
namespace {
const Component::Known<SlotPayTable> known;
constexpr Color lightPlate{1, 0.82f, 0.37f, 0.25f};  // the cards of a smaller game's symbols
}  // namespace

void SlotPayTable::OnCreate() {
  presenter = GetInParents<RulesBetPagePresenter>();
  if (presenter) presenter->InitPaytable.Subscribe(this, &SlotPayTable::OnInitPaytable);
  if (auto* grid = Get<GridLayoutGroup>()) cell = grid->GetCellSize();
}

// Makes the cards as large as the page allows.
void SlotPayTable::OnFrame() {
  if (presenter && presenter->Model() && Level() != level) OnInitPaytable();
  auto* grid = Get<GridLayoutGroup>();
  if (!grid) return;
  Vec2 room = Host()->Parent()->Size(), gap = grid->GetSpacing();
  LargestCells best(Host()->ChildCount(), room, cell, gap, 1.5f);
  if (best.scale <= 0) return;                                                      // there is no room yet, or no card
  float columns = std::ceil(static_cast<float>(Host()->ChildCount()) / best.rows);  // no more than the rows need
  Vec2 whole = room / best.scale, one = (whole + gap) / Vec2{columns, best.rows} - gap;
  grid->SetColumns(static_cast<int>(columns));
  grid->SetCellSize({one.x, std::min(one.y, 1.35f * cell.y)});
  Host()->SetRectSize({whole.x - room.x, Host()->Rect().size.y});
}

void SlotPayTable::OnInitPaytable() {
  level = Level();
  for (Object* old : Host()->Children()) old->Destroy();
  auto* model = dynamic_cast<const SlotBetWinsModel*>(&presenter->Model()->GameModel());
  if (!model || !config) return;
  const SlotBetWinsModel::Wins& wins = model->WinsOf(presenter->Model()->Bet());
  auto symbols = config->icons;  // what brings the free spins leads
  if (also) symbols.insert(symbols.end(), also->icons.begin(), also->icons.end());
  SortBy(symbols, [](const SlotIcon& one) { return one.SymbolType != SlotSymbolType::Scatter; });
  for (const SlotIcon& symbol : symbols) {
    int column = level > 0 ? ColumnAtLevel(symbol.Id, level) : symbol.Id;
    // Most games pay the same at each level, and number their symbols as they like.
    bool isAnother = column != symbol.Id && std::ranges::count(symbols, column, &SlotIcon::Id) > 0;
    auto found = isAnother ? wins.end() : wins.find(column);
    if (found == wins.end()) found = wins.find(symbol.Id);
    if (found != wins.end()) AddCard(symbol, found->first, found->second);
    Object* made = Host()->Child(std::to_string(symbol.Id));
    if (made && also && also->GetIcon(symbol.Id))
      made->Need<Image>()->SetColor(lightPlate);  // it may look like another one
  }
}

int SlotPayTable::Level() const {
  auto* link = GetInParents<SlotViewLink>();
  return link ? LevelOf(link->SlotView) : 0;
}

// Adds the card of a symbol. The win for the most symbols comes first;
// numbers of symbols that pay the same share a line.
void SlotPayTable::AddCard(const SlotIcon& symbol, int column, const std::vector<Decimal>& wins) {
  if (std::ranges::none_of(wins, [](Decimal one) { return one > 0; })) return;
  Object* made = card.Build(Host());
  made->SetName(std::to_string(symbol.Id));
  if (Object* icon = made->Child("Icon")) icon->Need<Image>()->SetPictureName(symbol.Icon);
  int most = static_cast<int>(wins.size());
  for (int count = most, least; count > 0; count = least - 1) {
    Decimal pays = wins[count - 1];
    least = count;
    while (least > 1 && wins[least - 2] == pays) --least;
    if (pays <= 0) continue;
    std::string name = std::to_string(least);
    if (count == most && (least < count || most > config->reelsAmount)) name += "+";
    else if (least < count) name += "–" + std::to_string(count);
    Json fields = Json::Object({{"Count:Text.text", "×" + name},
                                {":RulesWinExtendedTextField.column", column},
                                {":RulesWinExtendedTextField.row", count}});
    Template::FromJson(Json::Object({{"from", win}, {"name", std::to_string(count)}, {"set", std::move(fields)}}))
        .Build(made->NeedChild("Wins"));
  }
}

}  // namespace slots
