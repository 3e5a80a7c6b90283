// No page uses it yet.
#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "shell/pages/DistributorHaveVariantPage.h"
#include "shell/toppanel/TopPanelController.h"

namespace shell {

// Ties one widget of the top panel to the single page state in which it shows. Show unpacks the
// members by position, so their order matters.
struct StateWidgetMapping {
  FeatureWidgetType widgetType = field("widgetType", FeatureWidgetType::MarketPlace);
  int activeStateId = field("activeStateId");
  bool canBeActiveIndemo = field("canBeActiveIndemo");
};

// Shows the widgets of the top panel that belong to the design of a page.
class DistributorPageStateListener : public Component {
 public:
  void OnStart() override {
    if (!distributorPage) return;
    distributorPage->StateChanged.Subscribe(this, &DistributorPageStateListener::Show);
    if (IPlayer::Current) IPlayer::Current->DemoUpdated.Subscribe(this, &DistributorPageStateListener::OnDemoUpdated);
    // The event tells only of later changes, so the present state is shown by hand.
    Show(distributorPage->CurrentState());
  }

 private:
  // The flag is ignored, because Show asks IsDemo itself.
  void OnDemoUpdated(bool) { Show(distributorPage ? distributorPage->CurrentState() : 0); }
  void Show(int state) {
    auto* topPanel = GetController<TopPanelController>();
    if (!topPanel) return;
    // Every listed widget is set, on or off. One listed for states 1 and 2 would be off in state
    // 1, as its second entry comes last, so each widget needs a single entry.
    for (const auto& [widget, activeState, canBeInDemo] : stateWidgetMappings)
      topPanel->SetActiveHideableItem(widget, state == activeState && (canBeInDemo || !IsDemo()));
  }
  Ref<DistributorHaveVariantPage> distributorPage = field("distributorPage");
  std::vector<StateWidgetMapping> stateWidgetMappings = field("stateWidgetMappings");
};

namespace {
const Component::Known<DistributorPageStateListener> known;
}

}  // namespace shell
