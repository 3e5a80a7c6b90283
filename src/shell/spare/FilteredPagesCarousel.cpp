// No page uses them yet.
#include "shell/carousel/PagesCarousel.h"

namespace shell {

class DefaultFilteringCarouselPage : public DefaultCarouselPage {
 public:
  bool MatchesRequirements(const IPageRequirement& requirement) const { return requirement.IsPageSuitable() == isMach; }

 private:
  bool isMach = field("isMach", false);
};

// Shows only panels whose `IPageRequirement` is met. Call `Init` again when that may have changed.
class FilteredPagesCarousel : public PagesCarousel {
 public:
  void OnCreate() override {}
  void Init() override;
  void SetRequirement(const IPageRequirement* requirement) { pageRequirement = requirement; }

 private:
  const IPageRequirement* pageRequirement = nullptr;
};

void FilteredPagesCarousel::Init() {
  std::vector<ICarouselPage*> suitable;
  for (auto* page : GetAllBelow<DefaultFilteringCarouselPage>(Inactive::Include))
    if (!pageRequirement || page->MatchesRequirements(*pageRequirement)) suitable.push_back(page);
    else page->Deactivate();
  Take(std::move(suitable), 0);
}

namespace {
const Component::Known<DefaultFilteringCarouselPage> filteringPanel;
const Component::Known<FilteredPagesCarousel> filtered;
}  // namespace

}  // namespace shell
