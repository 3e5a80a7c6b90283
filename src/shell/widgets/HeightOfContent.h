#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/Layout.h"

namespace shell {

// A list that is as high as what it holds, and scrolls from a certain height on. "portraitAtMost": there is more room
// while the phone stands.
class HeightOfContent : public Component, public ILayoutElement {
 public:
  SizeHint GetSizeHint(Axis axis) const override;
  int LayoutPriority() const override { return 2; }
  void OnFrame() override;
  void Shorten(float by);  // than it is now, while something covers the page; below 0: it may grow again

 private:
  Ref<Object> content = field("content");
  float atMost = field("atMost", 300.0f), portraitAtMost = field("portraitAtMost", atMost);
  float shown = -1, spared = 0;
};

}  // namespace shell
