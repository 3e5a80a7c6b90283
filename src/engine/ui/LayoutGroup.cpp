/*
 * Arranges the children of an object in a row, a column or a grid. For each axis a group first
 * adds up what its children need and stores that as its own size hint, then divides the size it
 * really got and hands every child its place. LayoutChildren picks the children for both steps, so
 * they agree on who counts. Rows and columns share one algorithm, which treats the axis they run
 * along differently from the one across; grids give all cells the same size and only work out how
 * many fit.
 */
#include "engine/ui/LayoutGroup.h"

namespace engine {
namespace {

const Component::Known<HorizontalLayoutGroup> horizontal;
const Component::Known<VerticalLayoutGroup> vertical;
const Component::Known<GridLayoutGroup> grid;

constexpr EnumName<ChildAlignment> alignments[] = {
    {ChildAlignment::UpperLeft, "upper left"},       {ChildAlignment::UpperCenter, "upper center"},
    {ChildAlignment::UpperRight, "upper right"},     {ChildAlignment::MiddleLeft, "middle left"},
    {ChildAlignment::MiddleCenter, "middle center"}, {ChildAlignment::MiddleRight, "middle right"},
    {ChildAlignment::LowerLeft, "lower left"},       {ChildAlignment::LowerCenter, "lower center"},
    {ChildAlignment::LowerRight, "lower right"}};

float On(Vec2 value, Axis axis) { return axis == Axis::Horizontal ? value.x : value.y; }
// Horizontal is 0 and Vertical 1, which is also the order in `expand` and `control`.
int Index(Axis axis) { return static_cast<int>(axis); }

}  // namespace

std::span<const EnumName<ChildAlignment>> NamesOf(ChildAlignment) { return alignments; }

// ---- the base

void LayoutGroup::OnEnable() { layout::Mark(Host()); }
void LayoutGroup::OnDisable() { layout::Mark(Host()); }

// One enabled element that ignores the layout is enough to leave the child out, whatever its other
// components say.
std::vector<Object*> LayoutGroup::LayoutChildren() const {
  std::vector<Object*> found;
  for (Object* child : Host()->Children()) {
    if (!child->IsActive()) continue;
    bool ignores = false;
    for (size_t i = 0; Component* component = child->ComponentAt(i); ++i)
      if (auto* element = component->IsEnabled() ? dynamic_cast<ILayoutElement*>(component) : nullptr)
        ignores |= element->IgnoresLayout();
    if (!ignores) found.push_back(child);
  }
  return found;
}

// Relies on the alignments being numbered row by row in threes: the remainder gives left, center
// or right, the quotient upper, middle or lower. In a width of 200 with 10 padding on each side,
// contents of 100 leave 80 to spare, so centered ones start at 10 + 40 = 50. If the contents are
// too long, the spare length is negative and they stick out according to the alignment.
float LayoutGroup::StartOffset(Axis axis, float contents) const {
  float spare = On(Host()->Size(), axis) - PaddingOn(axis) - contents;
  int place = static_cast<int>(alignment);
  float part = static_cast<float>(axis == Axis::Horizontal ? place % 3 : place / 3) * 0.5f;
  return (axis == Axis::Horizontal ? padding.left : padding.top) + spare * part;
}

// `offset` runs from the left or the top edge to the near edge of the child. As y points up from
// an anchor at the top, it is negated: offset 10, height 40 and a pivot in the middle give y =
// -30. Without `size` the child keeps its present length.
void LayoutGroup::Place(Object* child, Axis axis, float offset, std::optional<float> size) const {
  RectTransform rect = child->Rect();
  Vec2 area = child->Size();
  if (axis == Axis::Horizontal) {
    rect.size.x = size.value_or(area.x);
    rect.anchorMin.x = rect.anchorMax.x = 0;
    rect.position.x = offset + rect.size.x * rect.pivot.x;
  } else {
    rect.size.y = size.value_or(area.y);
    rect.anchorMin.y = rect.anchorMax.y = 1;
    rect.position.y = -offset - rect.size.y * (1 - rect.pivot.y);
  }
  child->SetRect(rect);
}

// ---- rows and columns

bool LinearLayoutGroup::Controls(const Object* child, Axis axis) const {
  // Once `control` is set, it decides for all children and their elements are not asked.
  if (control) return (*control)[Index(axis)];
  for (size_t i = 0; Component* component = child->ComponentAt(i); ++i)
    if (auto* element = component->IsEnabled() ? dynamic_cast<ILayoutElement*>(component) : nullptr)
      if (element->InsistsOn(axis, along)) return true;
  return false;
}

// Guarantees 0 <= min <= preferred and a flexible part of at least 0, which the clamping and
// dividing below rely on. A child that is not controlled counts with its present size, yet with
// `expand` it still gets a share of the free room around it.
SizeHint LinearLayoutGroup::ChildSizeHint(const Object* child, Axis axis) const {
  SizeHint hint;
  if (Controls(child, axis)) hint = layout::SizeHintOf(child, axis);
  else hint.min = hint.preferred = On(child->Size(), axis);
  hint.min = std::max(0.0f, hint.min);
  hint.preferred = std::max(hint.min, hint.preferred);
  hint.flexible = std::max(expand[Index(axis)] ? 1.0f : 0.0f, hint.flexible);
  return hint;
}

void LinearLayoutGroup::Calculate(Axis axis) {
  SizeHint sum{0, 0, 0};
  auto children = LayoutChildren();
  for (Object* child : children) {
    SizeHint hint = ChildSizeHint(child, axis);
    // Along the group the lengths add up; across it the largest child decides.
    for (float SizeHint::* part : {&SizeHint::min, &SizeHint::preferred, &SizeHint::flexible})
      sum.*part = axis == along ? sum.*part + hint.*part : std::max(sum.*part, hint.*part);
  }
  // Three children of 50 with spacing 10 and padding 20 in total need 150 + 20 + 20 = 190. Without
  // children the unsigned size() - 1 would wrap around, hence the check.
  float extra =
      PaddingOn(axis) + (axis == along && !children.empty() ? spacing * static_cast<float>(children.size() - 1) : 0);
  SetSizeHint(axis, {sum.min + extra, sum.preferred + extra, sum.flexible});
}

void LinearLayoutGroup::Arrange(Axis axis) {
  auto children = LayoutChildren();
  if (reverse) std::reverse(children.begin(), children.end());
  if (axis == along) return ArrangeAlong(children);
  float inner = On(Host()->Size(), axis) - PaddingOn(axis);
  for (Object* child : children) {
    SizeHint hint = ChildSizeHint(child, axis);
    // With inner 300, min 50 and preferred 100, a rigid child gets 100 and a flexible one 300;
    // with inner 30 both get 50. The inner max keeps the upper bound from falling below the lower
    // one.
    float length = std::clamp(inner, hint.min, hint.flexible > 0 ? std::max(hint.min, inner) : hint.preferred);
    if (Controls(child, axis)) Place(child, axis, StartOffset(axis, length), length);
    else Place(child, axis, StartOffset(axis, On(child->Size(), axis)));
  }
}

// One after the other: between their least and preferred lengths while room is short, then the flexible ones grow.
void LinearLayoutGroup::ArrangeAlong(const std::vector<Object*>& children) {
  bool across = along == Axis::Horizontal;
  // The sums come from Calculate and include padding and spacing, so they are compared with the
  // full size of the host.
  SizeHint all = GetSizeHint(along);
  float room = On(Host()->Size(), along), surplus = room - all.preferred;
  // A least length of 100, a preferred one of 200 and room for 150 give 0.5, so each child stands
  // halfway between its two lengths. If both sums are equal, 1 avoids a division by zero.
  float between = all.preferred > all.min ? Clamp01((room - all.min) / (all.preferred - all.min)) : 1;
  // Flexible parts are weights: a surplus of 60 over weights 1 and 2 gives them 20 and 40.
  float share = surplus > 0 && all.flexible > 0 ? surplus / all.flexible : 0;
  // Flexible children use up the surplus, so nothing is left to align. Otherwise the padding is
  // taken off the sum, because StartOffset subtracts it once more.
  float at = share > 0 ? (across ? GetPadding().left : GetPadding().top)
                       : StartOffset(along, std::min(all.preferred, std::max(room, all.min)) - PaddingOn(along));
  int alignment = static_cast<int>(GetAlignment());
  float part = static_cast<float>(across ? alignment % 3 : alignment / 3) * 0.5f;
  for (Object* child : children) {
    SizeHint hint = ChildSizeHint(child, along);
    float length = Lerp(hint.min, hint.preferred, between) + hint.flexible * share;
    if (Controls(child, along)) Place(child, along, at, length);
    else Place(child, along, at + (length - On(child->Size(), along)) * part);
    at += length + spacing;
  }
}

// ---- grids

std::pair<int, int> GridLayoutGroup::Shape(int children) const {
  // Counting at least one child keeps `high` and `wide` from being 0. The divisions round up: 7
  // children in 3 columns need 3 rows.
  children = std::max(children, 1);
  if (columns > 0) return {columns, (children + columns - 1) / columns};
  if (rows > 0) return {(children + rows - 1) / rows, rows};
  // The last cell has no gap after it, so one spacing is added to the room: for a width of 320,
  // cells of 100 and gaps of 10, 330 / 110 gives 3 columns. The small addition in `fit` absorbs
  // rounding errors.
  Vec2 room = Host()->Size() - Vec2{PaddingOn(Axis::Horizontal), PaddingOn(Axis::Vertical)} + spacing;
  Vec2 step = cell + spacing;
  auto fit = [](float length, float one) {
    return one > 0 ? std::max(1, static_cast<int>((length + 0.001f) / one)) : 1;
  };
  if (byColumns) {
    int high = fit(room.y, step.y);
    return {(children + high - 1) / high, high};
  }
  int wide = fit(room.x, step.x);
  return {wide, (children + wide - 1) / wide};
}

void GridLayoutGroup::CalculateLayoutInputHorizontal() {
  int children = static_cast<int>(LayoutChildren().size());
  bool fixed = columns > 0 || rows > 0;
  // Shape would read the host's size if neither count is fixed, but the width is only being sought
  // here. So a nearly square grid is preferred, 4 columns for 10 children, and a single column is
  // the least.
  int wanted = fixed ? Shape(children).first : static_cast<int>(std::ceil(std::sqrt(static_cast<float>(children))));
  auto width = [&](int count) {
    return PaddingOn(Axis::Horizontal) + (cell.x + spacing.x) * static_cast<float>(std::max(1, count)) - spacing.x;
  };
  SetSizeHint(Axis::Horizontal, {width(fixed ? wanted : 1), width(wanted), -1});
}

void GridLayoutGroup::CalculateLayoutInputVertical() {
  // The width is already placed by now, so the number of columns that fit into it is final.
  int high = Shape(static_cast<int>(LayoutChildren().size())).second;
  float height = PaddingOn(Axis::Vertical) + (cell.y + spacing.y) * static_cast<float>(high) - spacing.y;
  SetSizeHint(Axis::Vertical, {height, height, -1});
}

// What lies in the cells is laid out next and needs their width. Where they stand depends on the grid's height, too.
void GridLayoutGroup::SetLayoutHorizontal() {
  for (Object* child : LayoutChildren()) Place(child, Axis::Horizontal, 0, cell.x);
}

void GridLayoutGroup::SetLayoutVertical() {
  auto children = LayoutChildren();
  if (children.empty()) return;
  int count = static_cast<int>(children.size());
  auto [wide, high] = Shape(count);
  // Only the columns and rows in use are aligned: 2 children in a grid 5 wide are centered as a
  // block of 2.
  int usedWide = byColumns ? (count + high - 1) / high : std::min(wide, count),
      usedHigh = byColumns ? std::min(high, count) : (count + wide - 1) / wide;
  Vec2 step = cell + spacing;
  float left = StartOffset(Axis::Horizontal, step.x * static_cast<float>(usedWide) - spacing.x);
  float top = StartOffset(Axis::Vertical, step.y * static_cast<float>(usedHigh) - spacing.y);
  for (int i = 0; i < count; ++i) {
    // With 4 to a line, child 4 starts the second row, or the second column if the grid fills by
    // columns.
    int column = byColumns ? i / high : i % wide, row = byColumns ? i % high : i / wide;
    Place(children[i], Axis::Horizontal, left + step.x * static_cast<float>(column), cell.x);
    Place(children[i], Axis::Vertical, top + step.y * static_cast<float>(row), cell.y);
  }
}

}  // namespace engine
