#pragma once
#include <array>
#include <optional>
#include <span>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/Layout.h"

namespace engine {

enum class ChildAlignment {
  UpperLeft,
  UpperCenter,
  UpperRight,
  MiddleLeft,
  MiddleCenter,
  MiddleRight,
  LowerLeft,
  LowerCenter,
  LowerRight
};
std::span<const EnumName<ChildAlignment>> NamesOf(ChildAlignment);  // "upper left", "middle center"

// The base of all components that arrange the children of their object. A new kind of group says how much room it needs
// with SetSizeHint, and places its children with Place. Data: "padding" (one number, or [left, right, top, bottom]),
// "alignment".
class LayoutGroup : public Component, public ILayoutElement, public ILayoutController {
 public:
  void OnEnable() override;
  void OnDisable() override;

  const Insets& GetPadding() const { return padding; }
  void SetPadding(const Insets& value) { Change(padding, value); }
  ChildAlignment GetAlignment() const { return alignment; }

  SizeHint GetSizeHint(Axis axis) const override { return hints[static_cast<int>(axis)]; }
  bool InsistsOn(Axis, Axis) const override { return true; }

 protected:
  template <class V> void Change(V& value, const V& wanted) {
    if (value == wanted) return;
    value = wanted;
    layout::Mark(Host());
  }
  std::vector<Object*> LayoutChildren() const;  // active, and not ignoring layout
  void SetSizeHint(Axis axis, SizeHint hint) { hints[static_cast<int>(axis)] = hint; }
  float PaddingOn(Axis axis) const {
    return axis == Axis::Horizontal ? padding.left + padding.right : padding.top + padding.bottom;
  }
  // How far from the left or the top edge contents of this length begin.
  float StartOffset(Axis axis, float contents) const;
  // Places a child at this distance from the left or the top edge of the group. With `size`, it sets its size, too.
  void Place(Object* child, Axis axis, float offset, std::optional<float> size = {}) const;

 private:
  Insets padding = field("padding");
  ChildAlignment alignment = field("alignment", ChildAlignment::UpperLeft);
  SizeHint hints[2];
};

// Children in a row or a column. Data: "spacing", "control" (whether the group sets the children's [width, height] to
// what they ask for; left out: of groups, of texts along the row and of children whose LayoutElement says so), "expand"
// ([width, height]: they share what is left over), "reverse".
class LinearLayoutGroup : public LayoutGroup {
 public:
  void SetSpacing(float value) { Change(spacing, value); }

  void CalculateLayoutInputHorizontal() override { Calculate(Axis::Horizontal); }
  void CalculateLayoutInputVertical() override { Calculate(Axis::Vertical); }
  void SetLayoutHorizontal() override { Arrange(Axis::Horizontal); }
  void SetLayoutVertical() override { Arrange(Axis::Vertical); }

 protected:
  explicit LinearLayoutGroup(Axis along) : along(along) {}

 private:
  void Calculate(Axis axis);
  void Arrange(Axis axis);
  void ArrangeAlong(const std::vector<Object*>& children);
  bool Controls(const Object* child, Axis axis) const;
  SizeHint ChildSizeHint(const Object* child, Axis axis) const;
  Axis along;
  float spacing = field("spacing", 0.0f);
  std::optional<std::array<bool, 2>> control = maybe("control");
  std::array<bool, 2> expand = field("expand");
  bool reverse = field("reverse", false);
};

class HorizontalLayoutGroup : public LinearLayoutGroup {
 public:
  HorizontalLayoutGroup() : LinearLayoutGroup(Axis::Horizontal) {}
};
class VerticalLayoutGroup : public LinearLayoutGroup {
 public:
  VerticalLayoutGroup() : LinearLayoutGroup(Axis::Vertical) {}
};

// Children in cells of one size, row by row (or with "byColumns" column by column). Data: "cell", "spacing" ([x, y]),
// "columns" or "rows" (fixed number; neither: as many as fit).
class GridLayoutGroup : public LayoutGroup {
 public:
  Vec2 GetCellSize() const { return cell; }
  void SetCellSize(Vec2 value) { Change(cell, value); }
  Vec2 GetSpacing() const { return spacing; }
  void SetSpacing(Vec2 value) { Change(spacing, value); }
  void SetColumns(int value) { Change(columns, value); }
  void SetRows(int value) { Change(rows, value); }

  void CalculateLayoutInputHorizontal() override;
  void CalculateLayoutInputVertical() override;
  void SetLayoutHorizontal() override;
  void SetLayoutVertical() override;

 private:
  std::pair<int, int> Shape(int children) const;  // columns and rows
  Vec2 cell = field("cell", Vec2{100, 100}), spacing = field("spacing", Vec2{});
  int columns = field("columns", 0), rows = field("rows", 0);
  bool byColumns = field("byColumns", false);
};

}  // namespace engine
