#include "engine/ui/LayoutGroup.h"
#include "features/payments/Payments.h"

namespace features::payments {
namespace {

// Tiles in as many columns as the width has room for, each as wide as its share. One whose LayoutElement asks for a
// flexible width takes a whole row. Data: "cell" (the least width, and the height), "spacing", "most" (columns).
class TileFlow : public LayoutGroup {
 public:
  void CalculateLayoutInputHorizontal() override { SetWish(Axis::Horizontal, {.preferred = cell.x}); }
  void CalculateLayoutInputVertical() override { SetWish(Axis::Vertical, {.preferred = Arrange({})}); }
  void SetLayoutHorizontal() override { Arrange(Axis::Horizontal); }
  void SetLayoutVertical() override { Arrange(Axis::Vertical); }

 private:
  float Arrange(std::optional<Axis> axis) const {  // the height that they take
    float width = Host()->Size().x - PaddingOn(Axis::Horizontal);
    int fit = std::clamp(static_cast<int>((width + spacing) / (cell.x + spacing)), 1, most);
    float share = (width - spacing * static_cast<float>(fit - 1)) / static_cast<float>(fit);
    int column = 0;
    float top = GetPadding().top, bottom = top;
    for (Object* child : LayoutChildren()) {
      bool whole = layout::WishOf(child, Axis::Horizontal).flexible > 0;
      float height = std::max(cell.y, whole ? layout::PreferredSize(child, Axis::Vertical) : 0);
      if (column == fit || (whole && column > 0)) column = 0, top = bottom + spacing;
      float left = GetPadding().left + static_cast<float>(column) * (share + spacing);
      if (axis == Axis::Horizontal) Place(child, Axis::Horizontal, left, whole ? width : share);
      if (axis == Axis::Vertical) Place(child, Axis::Vertical, top, height);
      bottom = top + height;
      column = whole ? fit : column + 1;
    }
    return bottom + GetPadding().bottom;
  }

  Vec2 cell = field("cell", Vec2{320, 120});
  float spacing = field("spacing", 16.0f);
  int most = field("most", 3);
};

const Component::Known<TileFlow> known("TileFlow");

}  // namespace
}  // namespace features::payments
