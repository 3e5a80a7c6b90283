#include "engine/base/Text.h"
#include "engine/ui/Place.h"
#include "features/promo/campaigns/PromoCampaignsScroll.h"
#include "shell/ShellPlaces.h"
#include "shell/pages/IPageNavigator.h"

namespace features::promo {
namespace {

// ./look promo FILE.png, promo/3 (the third campaign), promo/PROMOCODE, promo/REFERRAL, promo/HISTORYPROMOREFERRAL; with
// a casino.
const Place::Known place("promo", [](const std::string& name) {
  return name.starts_with("promo") && InMainScene([tab = name.substr(std::min<size_t>(6, name.size()))] {
    auto card = ParseWhole(tab);
    OpenPage(PageId::BonusPage, tab.empty() || card ? Param() : Param(tab));
    if (card) CallLater(&World::Current(), 3, [card] { World::Current().Find<PromoCampaignsScroll>()->GoToPage(static_cast<int>(*card) - 1); });
  });
});

}  // namespace
}  // namespace features::promo
