#include "slots/rules/LineBoards.h"

#include <algorithm>
#include <map>

#include "engine/base/Lists.h"
#include "engine/ui/Text.h"
#include "slots/kit/round/LineTable.h"

namespace slots {
namespace {
const Component::Known<LineBoard> one;
const Component::Known<LineBoards> all;
constexpr Color unmarked{1, 1, 1, 0.14f};

// Shows how a symbol wins by ways: from the first reel to the third, on the second in two places.
class WaysBoard : public LineBoard {
 public:
  void OnCreate() override {
    LineBoard::OnCreate();
    if (!config) return;
    const int reels = config->reelsAmount, last = config->RowsOn(1) - 1;
    Show({reels, 1, last * reels + 1, reels + 2}, config);
  }
};
const Component::Known<WaysBoard> ways;
}  // namespace

void LineBoard::Show(std::vector<int> cells, Asset<SlotGameConfig> shown) {
  marked = std::move(cells);
  config = std::move(shown);
  Redraw();
}

void LineBoard::Paint(Painter& painter, Area area) {
  if (!config) return;
  int reels = config->reelsAmount;
  for (int reel = 0; reel < reels; ++reel) {
    int rows = config->RowsOn(reel);
    Vec2 cell{area.size.x / static_cast<float>(reels), area.size.y / static_cast<float>(rows)};
    for (int row = 0; row < rows; ++row) {
      Vec2 corner{static_cast<float>(reel) * cell.x, static_cast<float>(rows - 1 - row) * cell.y};
      painter.FillRounded({area.min + corner + Vec2{1, 1}, cell - Vec2{2, 2}}, 2,
                          Contains(marked, row * reels + reel) ? Color{} : unmarked);
    }
  }
}

void LineBoards::OnCreate() {
  auto* table = Get<LineTable>();
  if (!table || !config) return;
  std::map<std::vector<int>, Text*> drawn;  // one that pays from both sides has two numbers
  for (const WinLineById& line : table->Converter().lines) {
    std::vector<int> cells = line.Symbols;
    std::ranges::sort(cells);
    int number = line.LineId + 1;  // players count from one, whatever the casino does
    auto [known, isNew] = drawn.try_emplace(cells, nullptr);
    if (!isNew && known->second) known->second->SetText(known->second->GetText() + " ↔ " + std::to_string(number));
    if (!isNew) continue;
    Object* made = board.Build(Host());
    made->SetName(std::to_string(number));
    if (auto* text = known->second = made->GetBelow<Text>()) text->SetText(made->Name());
    if (auto* shown = made->GetBelow<LineBoard>()) shown->Show(line.Symbols, config);
  }
}

}  // namespace slots
