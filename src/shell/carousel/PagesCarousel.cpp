#include "shell/carousel/PagesCarousel.h"

#include "core/Analytic.h"
#include "engine/ui/Canvas.h"

namespace shell {
namespace {
const Component::Known<PagesCarousel> carousel("PagesCarousel");
const Component::Known<DefaultCarouselPage> panel("DefaultCarouselPage");
}  // namespace

void PagesCarousel::Init() {
  pages.clear();
  for (ICarouselPage* page : GetAllBelow<ICarouselPage>(Inactive::Include)) pages.push_back(page);
  currentPageIndex = 0;
  ActivatePage();
}

void PagesCarousel::Step(int index, const char* action) {
  if (pages.empty()) return;
  currentPageIndex = std::clamp(index, 0, PageAmount() - 1);
  Analytic::Send(
      {"mq_pages_carousel", {{"action", action}, {"current", currentPageIndex + 1}, {"total", PageAmount()}}});
  ActivatePage();
}

void PagesCarousel::ActivatePage() {
  for (int i = 0; i < PageAmount(); ++i)
    if (ICarouselPage* page = pages[static_cast<size_t>(i)])
      i == currentPageIndex ? page->Activate({}) : page->Deactivate();
  PageChanges.Raise(currentPageIndex);
}

void DefaultCarouselPage::Show(bool on) {
  isActive = on;
  if (auto* canvas = Get<Canvas>()) canvas->SetEnabled(on);
  ActiveStateChanged.Raise(on);
}

}  // namespace shell
