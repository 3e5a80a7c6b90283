/*
 * Keeps a strip of indicators in step with the sub-page that the navigator shows, and lets keys
 * switch between the pages. Each change of sub-page runs UpdateIndicators, which picks the active
 * entry; OnFrame then listens for the key of that entry alone. On a page that no entry names, the
 * strip is transparent and keys do nothing.
 */
#include "core/ControllersManager.h"
#include "core/names/SubPageId.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Touch.h"
#include "features/referral/Referral.h"
#include "shell/carousel/CarouselControls.h"
#include "shell/pages/IPageNavigator.h"

namespace features::referral {
namespace {

// One page of the programme in the strip. `pageToChange` is where its key leads.
struct ReferralPageIndicator {
  SubPageId page = field("page", SubPageId::None), pageToChange = field("pageToChange", SubPageId::None);
  std::string key = field("key");
  Ref<NavIndicator> indicator = field("indicator");
};

// Tells which page about friends shows, and turns them by keys; gone on every other page.
class ReferralPagesIndicatorController : public Component {
 public:
  void OnStart() override {
    auto* navigator = GetController<IPageNavigator>();
    // Without a navigator nothing is subscribed and no entry becomes active, so OnFrame returns
    // before it needs one.
    if (!navigator) return;
    navigator->SubPageChanged.Subscribe(this, [this](ISubPage*) { UpdateIndicators(); });
    UpdateIndicators();
  }
  void OnFrame() override {
    if (!active || !Touch::Current().WasAnyKeyPressed()) return;
    if (Touch::Current().WasKeyPressed(active->key))
      NeedController<IPageNavigator>()->TryActivateSubPage(active->pageToChange);
  }

 private:
  void UpdateIndicators() {
    SubPageId shown = NeedController<IPageNavigator>()->CurrentSubPageId();
    // Cleared first, so that a page without an entry leaves none active.
    active = nullptr;
    for (const ReferralPageIndicator& one : indicators) {
      bool isIt = one.page == shown;
      if (isIt) active = &one;
      if (isIt) one.indicator->Activate({});
      else one.indicator->Deactivate();
    }
    holder->SetAlpha(active ? 1 : 0);
  }
  std::vector<ReferralPageIndicator> indicators = field("indicators");
  Ref<CanvasGroup> holder = field("indicatorsHolder");
  // Points into the list above, so that list must not grow or shrink while this is set.
  const ReferralPageIndicator* active = nullptr;
};
const Component::Known<ReferralPagesIndicatorController> known;

}  // namespace
}  // namespace features::referral
