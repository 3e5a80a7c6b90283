/*
 * Lays out the lobby in three steps. BandScaler chooses the scale of the list from the height of
 * the screen, ColumnBands spreads the columns over as many bands as fit, and TileColumn divides
 * the height of a column among its tiles. HeightOf is shared by the first two, so both count
 * spacing and padding alike.
 */
#include "lobby/grid/ColumnBands.h"

#include "lobby/grid/ILobbyPanel.h"

namespace lobby {
namespace {
const Component::Known<ColumnBands> known;
const Component::Known<BandScaler> scaler;
const Component::Known<TileColumn> column;
}  // namespace

float ColumnBands::HeightOf(int bands) const {
  // There is one gap fewer than bands: without padding, two of 589 with gaps of 23 take 612 * 2 -
  // 23 = 1201.
  return PaddingOn(Axis::Vertical) + (bandHeight + spacing) * static_cast<float>(bands) - spacing;
}

int ColumnBands::Bands() const {
  // The added spacing makes up for the missing last gap, so a height of 1201 gives 1224 / 612 = 2
  // bands. Rounding goes to the nearest count, and Arrange then stretches or squeezes the bands to
  // fit.
  float room = Host()->Size().y - PaddingOn(Axis::Vertical) + spacing;
  return std::max(1, static_cast<int>(std::lround(room / (bandHeight + spacing))));
}

// Each column goes where the row is shortest: they are read from left to right, whatever their widths.
float ColumnBands::Arrange(bool place) const {
  // For each band, where its next column begins.
  std::vector<float> ends(static_cast<size_t>(Bands()), GetPadding().left);
  // What is left of the height makes their tiles higher, what is missing lower.
  float height = bandHeight + (Host()->Size().y - HeightOf(Bands())) / static_cast<float>(Bands());
  for (Object* column : LayoutChildren()) {
    // A column without children still keeps its place; only one whose children are all inactive is
    // skipped.
    if (column->ChildCount() > 0 && std::ranges::none_of(column->Children(), &Object::IsActive)) continue;
    // Of equally short bands the upper one is taken. With two bands and widths of 729, 353 and
    // 353, the first column goes above and the other two below.
    auto shortest = std::ranges::min_element(ends);
    float width = layout::PreferredSize(column, Axis::Horizontal);
    if (place) {
      Place(column, Axis::Horizontal, *shortest, width);
      Place(column, Axis::Vertical, GetPadding().top + (height + spacing) * static_cast<float>(shortest - ends.begin()),
            height);
    }
    *shortest += width + spacing;
  }
  return std::ranges::max(ends) - spacing + GetPadding().right;
}

void ColumnBands::CalculateLayoutInputHorizontal() {
  float width = Arrange(false);
  SetSizeHint(Axis::Horizontal, {width, width, -1});
}

// Arranged again because the number and height of the bands depend on the host's height, which may
// have changed since the horizontal pass.
void ColumnBands::SetLayoutVertical() { Arrange(true); }

void TileColumn::SetLayoutVertical() {
  float height = Host()->Size().y, top = 0;
  std::vector<Object*> tiles = LayoutChildren();
  // ChildCount also counts hidden tiles: a lone child is told apart from one whose neighbours no
  // longer take part in the layout.
  bool isOnly = Host()->ChildCount() == 1, isLeft = tiles.size() == 1 && !isOnly;
  for (Object* tile : tiles) {
    auto* stretching = tile->Get<IStretchingTile>();
    // Must come before IsTall, whose answer may depend on it.
    if (stretching) stretching->StandAlone(isLeft);
    bool isTall = stretching ? stretching->IsTall()
                  : isOnly   ? tile->Size().y > height * 0.75f
                             : isLeft && tile->Get<ILobbyPanel>();
    // In a column of 589 with a gap of 23, a tile that isn't tall gets (589 - 23) / 2 = 283.
    float share = isTall ? height : (height - gap) / 2;
    Place(tile, Axis::Vertical, top, share);
    top += share + gap;
  }
}

void BandScaler::SetLayoutVertical() {
  if (!list || !bands) return;
  Vec2 room = Host()->Size();
  float scale = 0;
  for (int count = 1; count <= 4; ++count) {
    // The scale nearest to 1 wins, by ratio: the logarithm puts half and double equally far away.
    // For a height of 1080 without padding, one band needs 1.83 and two 0.90, so two are taken.
    float one = room.y / bands->HeightOf(count);
    if (scale == 0 || std::abs(std::log(one)) < std::abs(std::log(scale))) scale = one;
  }
  if (room.y > room.x && wholeColumns > 0) scale = std::min(scale, room.x / wholeColumns);  // no column is cut in half
  scale = std::clamp(scale, 0.1f, maxScale);
  list->SetScale(scale);
  // Divided by the scale, so that the list fills the room once it is scaled.
  list->SetSize(room / scale);
}

}  // namespace lobby
