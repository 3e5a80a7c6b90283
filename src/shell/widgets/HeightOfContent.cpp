/*
 * Reports a list's height to the layout, capped by orientation and reduced by what Shorten has
 * taken, and marks the host when the result changes.
 */
#include "shell/widgets/HeightOfContent.h"

#include "engine/device/Display.h"

namespace shell {
namespace {
const Component::Known<HeightOfContent> known;
constexpr float shortest = 90;
}  // namespace

SizeHint HeightOfContent::GetSizeHint(Axis axis) const {
  if (axis == Axis::Horizontal || !content) return {};
  float whole = std::min(Display::Shared().IsPortrait() ? portraitAtMost : atMost,
                         layout::PreferredSize(content, Axis::Vertical));
  // The reduction stops at 90, and a list that is lower anyway keeps its height: 300 less 250
  // gives 90, while 60 stays 60.
  float height = std::max(whole - spared, std::min(whole, shortest));
  return {height, height, 0};
}

void HeightOfContent::OnFrame() {
  float height = GetSizeHint(Axis::Vertical).preferred;
  if (std::exchange(shown, height) != height) layout::Mark(Host());
}

void HeightOfContent::Shorten(float by) {
  // Bounded, so that no excess piles up for a later negative `by` to work off: a limit of 300
  // allows 210.
  float most = std::max(0.0f, std::max(atMost, portraitAtMost) - shortest);
  if (std::exchange(spared, std::clamp(spared + by, 0.0f, most)) != spared) layout::Mark(Host());
}

}  // namespace shell
