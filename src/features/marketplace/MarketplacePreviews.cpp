/*
 * Opens the marketplace at one raffle or product for a preview whose name has three parts.
 */
#include "core/names/PageId.h"
#include "engine/base/Text.h"
#include "engine/ui/Preview.h"
#include "features/marketplace/MarketplaceData.h"
#include "shell/ShellPreviews.h"
#include "shell/pages/IPageNavigator.h"

namespace features::marketplace {
namespace {

// ./look market/raffle/1 FILE.png, "product/21"; with a casino.
const Preview::Known place("market", [](const std::string& name) {
  std::vector<std::string> parts = Split(name, "/");
  if (parts.size() != 3 || parts[0] != "market") return false;
  // GetItemType knows only capitals, hence Upper: "market/product/21" gives a product with id 21.
  // A last part that isn't a number gives id 0.
  MarketplaceParamData item{ParseWhole(parts[2]).value_or(0), GetItemType(Upper(parts[1]))};
  return InMainScene([item] { OpenPage(PageId::Marketplace, item); });
});

}  // namespace
}  // namespace features::marketplace
