#include "shell/menu/LeftWidgetDependedPages.h"

#include "core/ControllersManager.h"
#include "engine/base/Lists.h"
#include "shell/pages/IPageNavigator.h"
#include "shell/pages/IPageVariants.h"
#include "shell/screen/SafeArea.h"

namespace shell {
namespace {
const Component::Known<LeftWidgetDependedPages> known("LeftWidgetDependedPages");
}

void LeftWidgetDependedPages::OnStart() {
  if (widgetPageCanvas) widgetPageCanvas->SetEnabled(false);
  auto* navigator = GetController<IPageNavigator>();
  if (!navigator || !widgetPageCanvas) return;
  navigator->PageChanged.Subscribe(this, &LeftWidgetDependedPages::OnPageChanged);
  navigator->SubPageChanged.Subscribe(this, &LeftWidgetDependedPages::OnSubPageChanged);
  ShowOn(navigator->CurrentPageId());
}

bool LeftWidgetDependedPages::IsUsingWidget(PageId page) const {
  if (!Contains(usingWidgetPages, page)) return false;
  auto* variants = GetController<IPageVariants>();
  int variant = variants ? variants->GetIdVariantPage(page) : 0;
  return std::ranges::none_of(excludedVariantPages, [&](const auto& one) {
    return one.pageId == page && Contains(one.excludedVariants, variant);
  });
}

void LeftWidgetDependedPages::OnPageChanged(IPage* page) { ShowOn(page->PageIdentifier()); }

void LeftWidgetDependedPages::ShowOn(PageId page) {
  bool isOn = IsUsingWidget(page);
  widgetPageCanvas->SetEnabled(isOn);
  for (const auto& positioner : safeAreaPositioners) {
    if (!positioner) continue;
    positioner->xShouldMove = isOn;
    positioner->ChangeScreenOrientation();
  }
}

void LeftWidgetDependedPages::OnSubPageChanged(ISubPage* subPage) {
  auto* navigator = GetController<IPageNavigator>();
  widgetPageCanvas->SetEnabled(navigator && IsUsingWidget(navigator->CurrentPageId()) &&
                               !Contains(excludedWidgetSubPages, subPage->SubPage()));
}

}  // namespace shell
