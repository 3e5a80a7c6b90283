// No page uses them yet.
#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/LayoutGroup.h"
#include "models/lobby/Tile.h"

namespace lobby {

// On a child of the grid: how many cells it takes.
struct TileSize : Component {
  LobbyImagesSizeType type = field("type", LobbyImagesSizeType::singleTile);
};

NAMED_ENUM(GridCorner, UpperLeft = 0, UpperRight = 1, LowerLeft = 2, LowerRight = 3)
NAMED_ENUM(GridAxis, Horizontal = 0, Vertical = 1)
NAMED_ENUM(GridConstraint, Flexible = 0, FixedColumnCount = 1, FixedRowCount = 2)

// Equal cells, filled first fit in the order of the children; a child may be two cells wide or high. Data: those of
// every group, "startCorner", "startAxis", "cellSize", "spacing", "constraint", "constraintCount".
class SmartGridLayoutGroup : public LayoutGroup {
 public:
  struct Cell {
    int column = 0, row = 0;
    friend bool operator==(const Cell&, const Cell&) = default;
  };
  struct PackResult {
    int Columns = 1, Rows = 1;
    std::vector<Cell> Positions;  // of the upper left cell of each child
    std::vector<Cell> Spans;      // as packed: what is larger than a fixed side shrinks to one cell
  };
  PackResult Pack() const;
  Vec2 GetCellSizeWithSpan(Cell span) const;
  int GetEffectiveCellCount() const;

  void SetCellSize(Vec2 value) { Change(cellSize, value); }
  void SetSpacing(Vec2 value) { Change(spacing, value); }

  void CalculateLayoutInputHorizontal() override;
  void CalculateLayoutInputVertical() override;
  void SetLayoutHorizontal() override;
  void SetLayoutVertical() override;

 private:
  static Cell GetSpan(const Object* child);
  int ColumnsThatFit() const;
  float Length(Axis axis, int cells) const;  // with the padding

  GridCorner startCorner = field("startCorner", GridCorner::UpperLeft);
  GridAxis startAxis = field("startAxis", GridAxis::Horizontal);  // along which cells are filled first
  Vec2 cellSize = field("cellSize", Vec2{100, 100}), spacing = field("spacing", Vec2{});
  GridConstraint constraint = field("constraint", GridConstraint::Flexible);
  int constraintCount = field("constraintCount", 2);
};

}  // namespace lobby
