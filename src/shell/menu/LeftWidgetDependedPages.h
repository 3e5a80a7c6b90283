#pragma once
#include "engine/ui/Canvas.h"
#include "shell/pages/IPage.h"

namespace shell {

class SafeAreaPositioner;

struct PageVariantExclusion {
  PageId pageId = field("pageId", PageId::None);
  std::vector<int> excludedVariants = field("excludedVariants");
};

// A second menu that stays docked beside some pages. What must make room for it moves along.
class LeftWidgetDependedPages : public Component {
 public:
  void OnStart() override;
  bool IsUsingWidget(PageId page) const;

 private:
  void OnPageChanged(IPage* page);
  void OnSubPageChanged(ISubPage* subPage);
  void ShowOn(PageId page);

  std::vector<PageId> usingWidgetPages = field("usingWidgetPages");
  std::vector<SubPageId> excludedWidgetSubPages = field("excludedWidgetSubPages");
  std::vector<PageVariantExclusion> excludedVariantPages = field("excludedVariantPages");
  Ref<Canvas> widgetPageCanvas = field("widgetPageCanvas");
  std::vector<Ref<SafeAreaPositioner>> safeAreaPositioners = field("safeAreaPositioners");
};

}  // namespace shell
