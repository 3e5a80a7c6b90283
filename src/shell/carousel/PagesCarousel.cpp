#include "shell/carousel/PagesCarousel.h"

#include "core/Analytic.h"
#include "engine/base/Lists.h"
#include "engine/ui/Canvas.h"

namespace shell {
namespace {
const Component::Known<PagesCarousel> carousel;
const Component::Known<PagesHideableCarousel> hideable;
const Component::Known<DefaultCarouselPage> panel;
const Component::Known<HideableCarouselPage> hideablePanel;
}  // namespace

void PagesCarousel::Take(std::vector<ICarouselPage*> panels, int shown) {
  for (const auto& page : std::exchange(pages, {}))
    if (page && !Contains(panels, page.Get())) page->Deactivate();
  for (ICarouselPage* page : panels) pages.push_back(page);
  currentPageIndex = std::clamp(shown, 0, std::max(0, PageAmount() - 1));
  if (!pages.empty()) ActivatePage();
}

// The carousel itself may still be hidden; a page that is switched off is none.
void PagesCarousel::Init() {
  auto panels = GetAllBelow<ICarouselPage>(Inactive::Include);
  std::erase_if(panels, [](ICarouselPage* page) { return !dynamic_cast<Component&>(*page).Host()->IsActive(); });
  Take(std::move(panels), 0);
}

int PagesCarousel::GetPageIndex(const ICarouselPage* page) const {
  for (int i = 0; i < PageAmount(); ++i)
    if (pages[i].Get() == page) return i;
  return -1;
}

int PagesCarousel::Beside(int way) const {
  for (int index = currentPageIndex + way; index >= 0 && index < PageAmount(); index += way)
    if (!IsExcluded(index)) return index;
  return currentPageIndex;
}

void PagesCarousel::Step(int way, const char* action) { Show(Beside(way), action); }
void PagesCarousel::GoToPage(int index) { Show(index, "goto"); }

void PagesCarousel::Show(int index, const char* action) {
  if (pages.empty()) return;
  currentPageIndex = std::clamp(index, 0, PageAmount() - 1);
  Report(action);
  ActivatePage();
}

void PagesCarousel::Report(const char* action) const {
  Analytic::Send(
      {"mq_pages_carousel", {{"action", action}, {"current", currentPageIndex + 1}, {"total", PageAmount()}}});
}

void PagesCarousel::ActivatePage() {
  for (int i = 0; i < PageAmount(); ++i)
    if (ICarouselPage* page = pages[i]) {
      if (i == currentPageIndex) page->Activate({});
      else page->Deactivate();
    }
  PageChanges.Raise(currentPageIndex);
}

void PagesCarousel::ExcludePage(int index) { AddUnique(excludedPages, index); }
void PagesCarousel::IncludePage(int index) { std::erase(excludedPages, index); }
bool PagesCarousel::IsExcluded(int index) const { return Contains(excludedPages, index); }
void PagesCarousel::CheckExcludedIds() {
  if (IsExcluded(currentPageIndex)) GoToPage(0);
}

void PagesHideableCarousel::Init() {
  std::vector<ICarouselPage*> shown;
  for (auto* page : GetAllBelow<HideableCarouselPage>(Inactive::Include))
    if (!page->Hide()) shown.push_back(page);
  Take(std::move(shown), currentPageIndex);
}

void DefaultCarouselPage::Show(bool on) {
  isActive = on;
  if (auto* canvas = Get<Canvas>()) canvas->SetEnabled(on);
  ActiveStateChanged.Raise(on);
}

void HideableCarouselPage::SetHide(bool on) {
  hide = on;
  if (on) Deactivate();
}

}  // namespace shell
