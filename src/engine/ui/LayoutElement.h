#pragma once
#include <span>

#include "engine/scene/Component.h"
#include "engine/ui/Layout.h"

namespace engine {

// What its object asks of the group above. Data: "min", "preferred", "flexible" ([width, height], below 0: no wish, or
// one at a time as "minWidth", "preferredHeight" ...), "ignore" (the group above leaves it alone), "priority".
class LayoutElement : public Component, public ILayoutElement {
 public:
  LayoutElement();
  void OnEnable() override { layout::Mark(Host()); }
  void OnDisable() override { layout::Mark(Host()); }

  void SetPreferred(Vec2 size) { Change(preferred, size); }
  void SetIgnore(bool on) { Change(ignore, on); }
  Vec2 GetPreferred() const { return preferred; }

  SizeHint GetSizeHint(Axis axis) const override;
  int LayoutPriority() const override { return priority; }
  bool IgnoresLayout() const override { return ignore; }
  bool InsistsOn(Axis axis, Axis) const override;

 private:
  template <class V> void Change(V& value, const V& wanted) {
    if (value == wanted) return;
    value = wanted;
    layout::Mark(Host());
  }
  Vec2 min = field("min", Vec2{-1, -1}), preferred = field("preferred", Vec2{-1, -1}),
       flexible = field("flexible", Vec2{-1, -1});
  bool ignore = field("ignore", false);
  int priority = field("priority", 1);
};

// Gives its own rectangle the size that its contents ask for. Data: "horizontal", "vertical": none, min or preferred.
class ContentSizeFitter : public Component, public ILayoutController {
 public:
  enum class Fit { None, Min, Preferred };
  void OnEnable() override { layout::Mark(Host()); }
  void OnDisable() override { layout::Mark(Host()); }
  void SetFit(Fit horizontally, Fit vertically);

  void SetLayoutHorizontal() override { Apply(Axis::Horizontal); }
  void SetLayoutVertical() override { Apply(Axis::Vertical); }

 private:
  void Apply(Axis axis);
  Fit horizontal = field("horizontal", Fit::None), vertical = field("vertical", Fit::None);
};

constexpr EnumName<ContentSizeFitter::Fit> fitNames[] = {{ContentSizeFitter::Fit::None, "none"},
                                                         {ContentSizeFitter::Fit::Min, "min"},
                                                         {ContentSizeFitter::Fit::Preferred, "preferred"}};
constexpr std::span<const EnumName<ContentSizeFitter::Fit>> NamesOf(ContentSizeFitter::Fit) { return fitNames; }

}  // namespace engine
