#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/Canvas.h"
#include "shell/pages/IPage.h"

namespace shell {

struct PageVariantExclusion {
  PageId pageId = field("pageId");
  std::vector<int> excludedVariants = field("excludedVariants");
};

// In landscape, keeps a second menu docked beside some pages, which become narrower for it.
class LeftWidgetDependedPages : public Component {
 public:
  void OnStart() override;
  bool IsUsingWidget(PageId page) const;

 private:
  void Decide();

  std::vector<PageId> usingWidgetPages = field("usingWidgetPages");
  std::vector<SubPageId> excludedWidgetSubPages = field("excludedWidgetSubPages");
  std::vector<PageVariantExclusion> excludedVariantPages = field("excludedVariantPages");
  Ref<Canvas> widgetPageCanvas = field("widgetPageCanvas");
  Ref<Object> pages = field("pages");  // what they stand in
};

}  // namespace shell
