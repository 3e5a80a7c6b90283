/*
 * Packs children into a grid of equal cells by first fit, reports the size this needs, then gives
 * each child its rectangle. Pack works on an Occupancy map whose one side is fixed while the other
 * grows, and returns places and spans in child order. Nothing is cached: the size hints and the
 * placement each pack anew from the present children and fields. With a flexible constraint the
 * column count comes from the host's width, so the width has to be settled before the height is
 * calculated or anything is placed.
 */
#include "lobby/spare/SmartGridLayoutGroup.h"

namespace lobby {
namespace {

const Component::Known<SmartGridLayoutGroup> known;
const Component::Known<TileSize> tileSize;

using Cell = SmartGridLayoutGroup::Cell;

// Which cells are taken. One side is fixed, the other grows.
struct Occupancy {
  // Indexed by column, then row; every inner vector holds exactly "rows" flags, and Grow keeps it
  // so.
  std::vector<std::vector<bool>> columns;
  int rows;
  bool growsRows;

  Occupancy(int columnCount, int rowCount, bool growsRows)
      : columns(static_cast<size_t>(columnCount), std::vector<bool>(static_cast<size_t>(rowCount))),
        rows(rowCount),
        growsRows(growsRows) {}

  int Columns() const { return static_cast<int>(columns.size()); }
  std::vector<bool>::reference At(int column, int row) { return columns[column][row]; }

  bool Fits(Cell place, Cell span) {
    // The bounds come first because At does no check of its own.
    if (place.column + span.column > Columns() || place.row + span.row > rows) return false;
    for (int x = 0; x < span.column; ++x)
      for (int y = 0; y < span.row; ++y)
        if (At(place.column + x, place.row + y)) return false;
    return true;
  }
  // Tries every upper left cell from the start each time, so a small child can fill a hole left by
  // earlier ones. With three columns, filled along rows, and widths 2, 2, 1, the places are (0,0),
  // (0,1) and (2,0).
  std::optional<Cell> TryFindFitPosition(Cell span, GridAxis along) {
    bool byRows = along == GridAxis::Horizontal;
    for (int outer = 0; outer < (byRows ? rows : Columns()); ++outer)
      for (int inner = 0; inner < (byRows ? Columns() : rows); ++inner)
        if (Cell place = byRows ? Cell{inner, outer} : Cell{outer, inner}; Fits(place, span)) return place;
    return {};
  }
  void MarkOccupied(Cell place, Cell span) {
    for (int x = 0; x < span.column; ++x)
      for (int y = 0; y < span.row; ++y) At(place.column + x, place.row + y) = true;
  }
  // Adds free cells at the far end only, so places already given out stay valid.
  void Grow() {
    if (!growsRows) {
      columns.emplace_back(static_cast<size_t>(rows));
      return;
    }
    ++rows;
    for (auto& column : columns) column.push_back(false);
  }
};

}  // namespace

Cell SmartGridLayoutGroup::GetSpan(const Object* child) {
  auto* size = child->Get<TileSize>();
  auto type = size ? size->type : LobbyImagesSizeType::singleTile;
  return {type == LobbyImagesSizeType::doubleHTile ? 2 : 1, type == LobbyImagesSizeType::doubleVTile ? 2 : 1};
}

int SmartGridLayoutGroup::ColumnsThatFit() const {
  float step = spacing.x + cellSize.x, width = Host()->Size().x - PaddingOn(Axis::Horizontal);
  // n cells need n steps less one spacing, hence the spacing added to the width: cells of 100 with
  // gaps of 10 in 320 give 330 / 110 = 3. The small addend keeps rounding from losing a column
  // that fits exactly.
  return step <= 0 ? 1 : std::max(1, static_cast<int>(std::floor((spacing.x + width + 0.001f) / step)));
}

SmartGridLayoutGroup::PackResult SmartGridLayoutGroup::Pack() const {
  bool rowsFixed = constraint == GridConstraint::FixedRowCount;
  int fixed =
      rowsFixed || constraint == GridConstraint::FixedColumnCount ? std::max(1, constraintCount) : ColumnsThatFit();
  Occupancy grid(rowsFixed ? 1 : fixed, rowsFixed ? fixed : 1, !rowsFixed);
  PackResult result{rowsFixed ? 1 : fixed, rowsFixed ? fixed : 1, {}, {}};
  for (const Object* child : LayoutChildren()) {
    Cell span = GetSpan(child);
    int& limited = rowsFixed ? span.row : span.column;
    // The fixed side never grows, so a span larger than it would fit nowhere and the loop below
    // would not end.
    if (limited > fixed) limited = 1;
    auto place = grid.TryFindFitPosition(span, startAxis);
    while (!place) {
      grid.Grow();
      place = grid.TryFindFitPosition(span, startAxis);
    }
    grid.MarkOccupied(*place, span);
    result.Positions.push_back(*place);
    result.Spans.push_back(span);
    result.Columns = std::max(result.Columns, place->column + span.column);
    result.Rows = std::max(result.Rows, place->row + span.row);
  }
  return result;
}

Vec2 SmartGridLayoutGroup::GetCellSizeWithSpan(Cell span) const {
  Vec2 cells{static_cast<float>(span.column), static_cast<float>(span.row)};
  // Gaps inside the span belong to the child: two cells of 100 with a gap of 10 measure 210. The
  // lower bound of zero keeps a span of no cells from getting a negative gap.
  return cellSize * cells + spacing * Vec2{std::max(0.0f, cells.x - 1), std::max(0.0f, cells.y - 1)};
}

// Counts the spans as asked for, before Pack shrinks those that exceed the fixed side.
int SmartGridLayoutGroup::GetEffectiveCellCount() const {
  int count = 0;
  for (const Object* child : LayoutChildren()) {
    Cell span = GetSpan(child);
    count += span.column * span.row;
  }
  return count;
}

float SmartGridLayoutGroup::Length(Axis axis, int cells) const {
  Vec2 size = GetCellSizeWithSpan({cells, cells});
  return PaddingOn(axis) + (axis == Axis::Horizontal ? size.x : size.y);
}

void SmartGridLayoutGroup::CalculateLayoutInputHorizontal() {
  // A flexible grid has no width to go by here, so it wishes for roughly a square: five cells give
  // ceil(2.24) = 3 columns. Its minimum is a single column.
  int wanted = constraint == GridConstraint::FixedColumnCount ? constraintCount
               : constraint == GridConstraint::FixedRowCount
                   ? Pack().Columns
                   : static_cast<int>(std::ceil(std::sqrt(static_cast<float>(GetEffectiveCellCount()))));
  int least = constraint == GridConstraint::Flexible ? 1 : wanted;
  SetSizeHint(Axis::Horizontal, {Length(Axis::Horizontal, least), Length(Axis::Horizontal, wanted), -1});
}

void SmartGridLayoutGroup::CalculateLayoutInputVertical() {
  float height = Length(Axis::Vertical, Pack().Rows);
  SetSizeHint(Axis::Vertical, {height, height, -1});
}

void SmartGridLayoutGroup::SetLayoutHorizontal() {}  // both at once, when the width is known

void SmartGridLayoutGroup::SetLayoutVertical() {
  auto children = LayoutChildren();
  if (children.empty()) return;
  PackResult pack = Pack();
  Vec2 step = cellSize + spacing, all = GetCellSizeWithSpan({pack.Columns, pack.Rows});
  float left = StartOffset(Axis::Horizontal, all.x), top = StartOffset(Axis::Vertical, all.y);
  bool fromRight = startCorner == GridCorner::UpperRight || startCorner == GridCorner::LowerRight;
  bool fromBelow = startCorner == GridCorner::LowerLeft || startCorner == GridCorner::LowerRight;
  for (size_t i = 0; i < children.size(); ++i) {
    Cell place = pack.Positions[i], span = pack.Spans[i];
    Vec2 size = GetCellSizeWithSpan(span);
    // Mirrors the place for a grid that starts at the right. The span is subtracted too, because
    // the result must again be the leftmost cell: in three columns a double tile at 0 moves to 3 -
    // 0 - 2 = 1. Rows do the same from below.
    int column = fromRight ? pack.Columns - place.column - span.column : place.column;
    int row = fromBelow ? pack.Rows - place.row - span.row : place.row;
    Place(children[i], Axis::Horizontal, left + step.x * static_cast<float>(column), size.x);
    Place(children[i], Axis::Vertical, top + step.y * static_cast<float>(row), size.y);
  }
}

}  // namespace lobby
