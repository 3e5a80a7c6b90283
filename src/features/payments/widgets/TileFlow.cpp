#include "engine/device/Display.h"
#include "engine/ui/LayoutGroup.h"
#include "features/payments/Payments.h"

namespace features::payments {
namespace {

// Tiles in as many columns as the width has room for (fewer tiles are wider, a single one takes all of it), those of a
// row equally high. One whose LayoutElement asks for a flexible width takes a whole row, as high as it asks for.
// "cell": the least width and height; "portraitHeight": that of a cell while the screen stands upright; "portraitMost",
// "lyingMost": as high as it grows where the view has room; "most": columns.
class TileFlow : public LayoutGroup {
 public:
  void CalculateLayoutInputHorizontal() override { SetSizeHint(Axis::Horizontal, {.preferred = cell.x}); }
  void CalculateLayoutInputVertical() override { SetSizeHint(Axis::Vertical, {.preferred = Arrange({})}); }
  void SetLayoutHorizontal() override { Arrange(Axis::Horizontal); }
  void SetLayoutVertical() override { Arrange(Axis::Vertical); }

 private:
  struct Row {
    std::vector<Object*> tiles;
    float width = 0, height = 0;  // of each tile
    bool grows = false;
  };

  std::vector<Row> Rows() const {
    float width = Host()->Size().x - PaddingOn(Axis::Horizontal);
    auto isWhole = [](const Object* child) { return layout::SizeHintOf(child, Axis::Horizontal).flexible > 0; };
    std::vector<Object*> children = LayoutChildren();
    auto tiles = static_cast<int>(std::ranges::count_if(children, std::not_fn(isWhole)));
    int fit = std::clamp(static_cast<int>((width + spacing) / (cell.x + spacing)), 1, std::clamp(tiles, 1, most));
    float share = (width - spacing * static_cast<float>(fit - 1)) / static_cast<float>(fit);
    std::vector<Row> rows;
    for (Object* child : children) {
      bool whole = isWhole(child);
      if (whole || rows.empty() || rows.back().width == width || rows.back().tiles.size() == static_cast<size_t>(fit)) {
        bool grows = !whole && (fit > 1 || tiles == 1);
        float height = whole ? 0 : grows && Display::Shared().IsPortrait() ? portraitHeight : cell.y;
        rows.push_back({{}, whole ? width : share, height, grows});
      }
      rows.back().tiles.push_back(child);
      rows.back().height = std::max(rows.back().height, layout::PreferredSize(child, Axis::Vertical));
    }
    return rows;
  }

  float Arrange(std::optional<Axis> axis) const {  // the height that they take
    std::vector<Row> rows = Rows();
    float taken = PaddingOn(Axis::Vertical) - spacing;
    for (const Row& row : rows) taken += row.height + spacing;
    float highest = Display::Shared().IsPortrait() ? portraitMost : lyingMost;
    if (auto growing = std::ranges::count_if(rows, &Row::grows); growing && highest > 0) {
      float room = (Host()->Parent()->Size().y - taken) / static_cast<float>(growing);
      for (Row& row : rows)
        if (row.grows) row.height += std::clamp(room, 0.0f, std::max(0.0f, highest - row.height));
    }
    float top = GetPadding().top;
    for (const Row& row : rows) {
      float left = GetPadding().left;
      for (Object* child : row.tiles) {
        if (axis == Axis::Horizontal) Place(child, Axis::Horizontal, left, row.width);
        if (axis == Axis::Vertical) Place(child, Axis::Vertical, top, row.height);
        left += row.width + spacing;
      }
      top += row.height + spacing;
    }
    return std::max(top - spacing, GetPadding().top) + GetPadding().bottom;
  }

  Vec2 cell = field("cell", Vec2{320, 120});
  float portraitHeight = field("portraitHeight", cell.y), portraitMost = field("portraitMost"),
        lyingMost = field("lyingMost"), spacing = field("spacing", 16.0f);
  int most = field("most", 3);
};

const Component::Known<TileFlow> known;

}  // namespace
}  // namespace features::payments
