#include "slots/spare/CascadeCellModifierLayer.h"
#include "support/SlotTable.h"

// Marks belong to cells: they have limits, and what is outside the board changes nothing.
TEST(CascadeCellModifierLayer, MarksCells) {
  SlotTable table("Lunvarro");
  Json layer = *Json::Parse(
      R"({"name": "Marks", "components": [{"is": "CascadeCellModifierLayer", "tierColors": ["#33D973", "#1AB34D"],
    "tile": {"name": "Tile", "components": [{"is": "Image"}], "children": [{"name": "Label", "components": [{"is": "Text"}]}]}}]})");
  auto* marks = Template::FromJson(layer).Build<CascadeCellModifierLayer>(table.game->Host());
  auto state = [&](int reel, int cell) {
    return std::to_string(marks->GetTier(reel, cell)) + "x" + std::to_string(marks->GetMultiplier(reel, cell)) + " " +
           std::to_string(marks->Host()->ChildCount());
  };
  const struct {
    const char* what;
    std::function<void()> change;
    std::string first, second;  // the cells (1, 2) and (7, 0), and the number of tiles
  } steps[] = {
      {"a tier above the highest", [&] { marks->SetTier(1, 2, 5); }, "3x0 1", "0x0 1"},
      {"an upgrade at the highest", [&] { marks->Upgrade(1, 2); }, "3x0 1", "0x0 1"},
      {"a multiplier", [&] { marks->SetMultiplier(1, 2, 4); }, "3x4 1", "0x0 1"},
      {"outside the board", [&] { marks->SetTier(9, 0, 2), marks->SetMultiplier(1, 99, 2); }, "3x4 1", "0x0 1"},
      {"no tier", [&] { marks->SetTier(1, 2, 0); }, "0x0 0", "0x0 0"},
      {"a multiplier of one on a cell without a mark", [&] { marks->SetMultiplier(1, 2, 1); }, "0x0 0", "0x0 0"},
      {"a multiplier on a cell without a mark", [&] { marks->SetMultiplier(1, 2, 2); }, "1x2 1", "0x0 1"},
      {"nothing at all", [&] { marks->ClearAll(); }, "0x0 0", "0x0 0"},
  };
  for (const auto& step : steps) {
    step.change();
    table.world.Step(0.05f);
    EXPECT_EQ(state(1, 2), step.first) << step.what;
    EXPECT_EQ(state(7, 0), step.second) << step.what;
  }
}
