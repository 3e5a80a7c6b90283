#include "shell/menu/LeftWidgetDependedPages.h"

#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "engine/base/Lists.h"
#include "engine/device/Display.h"
#include "shell/pages/IPageNavigator.h"
#include "shell/pages/VariantPageController.h"

namespace shell {
namespace {
const Component::Known<LeftWidgetDependedPages> known;
}

void LeftWidgetDependedPages::OnStart() {
  auto* navigator = GetController<IPageNavigator>();
  if (!navigator) return;
  navigator->PageChanged.Subscribe(this, [this](IPage*) { Decide(); });
  navigator->CurrentPageReopened.Subscribe(this, &LeftWidgetDependedPages::Decide);
  navigator->SubPageChanged.Subscribe(this, [this](ISubPage*) { Decide(); });
  navigator->OverlappedPageChanged.Subscribe(this, [this](IPage*) { Decide(); });
  Display::Shared().Changed.Subscribe(this, &LeftWidgetDependedPages::Decide);
  Decide();
}

bool LeftWidgetDependedPages::IsUsingWidget(PageId page) const {
  if (!Contains(usingWidgetPages, page)) return false;
  auto exclusion = std::ranges::find(excludedVariantPages, page, &PageVariantExclusion::pageId);
  if (exclusion == excludedVariantPages.end()) return true;  // most pages have one form, and nobody to ask for it
  auto* variants = GetController<VariantPageController>();
  return !Contains(exclusion->excludedVariants, variants ? variants->GetIdVariantPage(page) : 0);
}

void LeftWidgetDependedPages::Decide() {
  auto* navigator = GetController<IPageNavigator>();
  bool isOn = !Display::Shared().IsPortrait() && !IsDemo() && !navigator->CurrentOverlappedPage() &&
              IsUsingWidget(navigator->CurrentPageId()) &&
              !Contains(excludedWidgetSubPages, navigator->CurrentSubPageId());
  widgetPageCanvas->SetEnabled(isOn);
  pages->SetOffsets({isOn ? Host()->Size().x : 0, 0}, {0, 0});
}

}  // namespace shell
