#include "slots/rules/LineBoards.h"

#include "engine/base/Lists.h"
#include "engine/ui/Text.h"
#include "slots/kit/LineTable.h"

namespace slots {
namespace {
const Component::Known<LineBoard> one("LineBoard");
const Component::Known<LineBoards> all("LineBoards");
constexpr Color unmarked{1, 1, 1, 0.14f};
}  // namespace

void LineBoard::Show(std::vector<int> cells, int newReels, int newRows) {
  marked = std::move(cells);
  reels = newReels, rows = newRows;
  Redraw();
}

void LineBoard::Paint(Painter& painter, Area area) {
  Vec2 cell{area.size.x / static_cast<float>(reels), area.size.y / static_cast<float>(rows)};
  for (int i = 0; i < reels * rows; ++i) {
    Vec2 corner{static_cast<float>(i % reels) * cell.x, static_cast<float>(rows - 1 - i / reels) * cell.y};
    painter.FillRounded({area.min + corner + Vec2{1, 1}, cell - Vec2{2, 2}}, 2,
                        Contains(marked, i) ? Color{} : unmarked);
  }
}

void LineBoards::OnCreate() {
  auto* table = Get<LineTable>();
  if (!table || !config) return;
  for (const WinLineById& line : table->Converter().lines) {
    Object* made = board.Build(Host());
    int number = line.LineId + 1;  // players count from one, whatever the casino does
    made->SetName(std::to_string(number));
    if (auto* text = made->GetBelow<Text>()) text->SetText(made->Name());
    if (auto* shown = made->GetBelow<LineBoard>())
      shown->Show(line.Symbols, config->reelsAmount, config->symbolsPerReel);
  }
}

}  // namespace slots
