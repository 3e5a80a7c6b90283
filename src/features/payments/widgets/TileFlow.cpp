#include "engine/device/Display.h"
#include "engine/ui/LayoutGroup.h"
#include "features/payments/Payments.h"

namespace features::payments {
namespace {

// Tiles in as many columns as the width has room for, each as wide as its share, those of a row equally high. One whose
// LayoutElement asks for a flexible width takes a whole row. Data: "cell" (the least width and height), "uprightHeight"
// (that of a cell while the screen stands upright), "spacing", "most" (columns).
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
    float top = GetPadding().top;
    std::vector<Object*> row;
    auto place = [&](float each) {
      if (row.empty()) return;
      bool isUpright = Display::Shared().IsPortrait() && each < width;
      float height = isUpright ? uprightHeight : cell.y, left = GetPadding().left;
      for (Object* child : row) height = std::max(height, layout::PreferredSize(child, Axis::Vertical));
      for (Object* child : std::exchange(row, {})) {
        if (axis == Axis::Horizontal) Place(child, Axis::Horizontal, left, each);
        if (axis == Axis::Vertical) Place(child, Axis::Vertical, top, height);
        left += each + spacing;
      }
      top += height + spacing;
    };
    for (Object* child : LayoutChildren()) {
      bool whole = layout::WishOf(child, Axis::Horizontal).flexible > 0;
      if (whole || row.size() == static_cast<size_t>(fit)) place(share);
      row.push_back(child);
      if (whole) place(width);
    }
    place(share);
    return std::max(top - spacing, GetPadding().top) + GetPadding().bottom;
  }

  Vec2 cell = field("cell", Vec2{320, 120});
  float uprightHeight = field("uprightHeight", cell.y), spacing = field("spacing", 16.0f);
  int most = field("most", 3);
};

const Component::Known<TileFlow> known("TileFlow");

}  // namespace
}  // namespace features::payments
