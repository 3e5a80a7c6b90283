#include "engine/ui/Place.h"
#include "features/promo/Promo.h"
#include "shell/ShellPlaces.h"
#include "shell/pages/IPageNavigator.h"

namespace features::promo {
namespace {

// ./look promo FILE.png, promo/PROMOCODE, promo/REFERRAL, promo/HISTORYPROMOREFERRAL; with a casino.
const Place::Known place("promo", [](const std::string& name) {
  return name.starts_with("promo") && InMainScene([tab = name.substr(std::min<size_t>(6, name.size()))] {
    OpenPage(PageId::BonusPage, tab.empty() ? Param() : Param(tab));
  });
});

}  // namespace
}  // namespace features::promo
