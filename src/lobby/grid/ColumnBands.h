#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/LayoutGroup.h"

namespace lobby {

// The columns of the lobby, side by side; on a high screen in several bands below one another, which scroll together.
// One whose tiles have all hidden themselves takes no room.
class ColumnBands : public LayoutGroup {
 public:
  float HeightOf(int bands) const;  // with spacing and padding
  int Bands() const;                // that fit its height best

  void CalculateLayoutInputHorizontal() override;
  void CalculateLayoutInputVertical() override {}
  void SetLayoutHorizontal() override { Arrange(true); }
  void SetLayoutVertical() override;

 private:
  float Arrange(bool place) const;  // the width that it takes
  float bandHeight = field("bandHeight", 589.0f), spacing = field("spacing", 23.0f);
};

// A column: two single tiles or a tall one, which fill it. So does a tile whose neighbour has hidden itself.
class TileColumn : public VerticalLayoutGroup {
 public:
  void SetLayoutVertical() override;

 private:
  float gap = field("spacing", 0.0f);
};

// Beside the lobby's list: scales it so that its bands fill the height of the screen, and upright whole columns its
// width.
class BandScaler : public Component, public ILayoutController {
 public:
  void OnEnable() override { layout::Mark(Host()); }
  void SetLayoutHorizontal() override {}
  void SetLayoutVertical() override;

 private:
  Ref<Object> list = field("list");  // its anchors and pivot are the upper left corner
  Ref<ColumnBands> bands = field("bands");
  float maxScale = field("maxScale", 1.5f);
  float wholeColumns = field("wholeColumns", 0.0f);  // the width of those that an upright screen shows
};

}  // namespace lobby
