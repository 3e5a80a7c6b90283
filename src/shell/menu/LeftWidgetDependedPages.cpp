#include "shell/menu/LeftWidgetDependedPages.h"

#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "engine/base/Lists.h"
#include "engine/device/Display.h"
#include "shell/pages/IPageNavigator.h"
#include "shell/pages/IPageVariants.h"

namespace shell {
namespace {
const Component::Known<LeftWidgetDependedPages> known("LeftWidgetDependedPages");
}

void LeftWidgetDependedPages::OnStart() {
  auto* navigator = GetController<IPageNavigator>();
  if (!navigator) return;
  navigator->PageChanged.Subscribe(this, [this](IPage*) { Decide(); });
  navigator->SubPageChanged.Subscribe(this, [this](ISubPage*) { Decide(); });
  navigator->OnOverlappedPageChange.Subscribe(this, [this](IPage*) { Decide(); });
  Display::Shared().Changed.Subscribe(this, &LeftWidgetDependedPages::Decide);
  Decide();
}

bool LeftWidgetDependedPages::IsUsingWidget(PageId page) const {
  if (!Contains(usingWidgetPages, page)) return false;
  auto* variants = GetController<IPageVariants>();
  int variant = variants ? variants->GetIdVariantPage(page) : 0;
  return std::ranges::none_of(excludedVariantPages, [&](const auto& one) {
    return one.pageId == page && Contains(one.excludedVariants, variant);
  });
}

void LeftWidgetDependedPages::Decide() {
  auto* navigator = GetController<IPageNavigator>();
  bool isOn = !Display::Shared().IsPortrait() && !IsDemo() && !navigator->CurrentOverlappedPage() && IsUsingWidget(navigator->CurrentPageId()) &&
              !Contains(excludedWidgetSubPages, navigator->CurrentSubPageId());
  widgetPageCanvas->SetEnabled(isOn);
  pages->SetOffsets({isOn ? Host()->Size().x : 0, 0}, {0, 0});
}

}  // namespace shell
