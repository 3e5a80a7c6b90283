/*
 * Adds a preview that opens the box page with made-up prizes, so the dealing of cards can be seen
 * without a box from the casino.
 */
#include <cstdlib>

#include "core/names/PageId.h"
#include "engine/ui/Preview.h"
#include "features/lootboxes/OpenLootBoxPage.h"
#include "shell/ShellPreviews.h"
#include "shell/pages/IPageNavigator.h"

namespace features::lootboxes {
namespace {

// ./look box/7 FILE.png opens a box with so many prizes.
const Preview::Known place("box", [](const std::string& name) {
  // Skips the four characters of "box/", so "box/7" gives 7. Text that isn't a number gives 0,
  // which shows a box without prizes.
  return name.starts_with("box/") && InMainScene([count = std::atoi(name.c_str() + 4)] {
           LootBoxAnswer answer = Default<LootBoxAnswer>();
           for (int i = 0; i < count; ++i) {
             ThingType prize = Default<ThingType>();
             prize.title = "Приз " + std::to_string(i + 1);
             prize.titleEng = "Prize " + std::to_string(i + 1);
             answer.output.push_back({prize});
           }
           // An odd count shows the plain box and an even one the super box, so 7 and 8 cover
           // both.
           OpenPage(PageId::OpenSurprise,
                    LootBoxAnswerType{answer,
                                      count % 2 ? BonusBalanceType::MYSTERY_BOX : BonusBalanceType::SUPER_MYSTERY_BOX},
                    true);
         });
});

}  // namespace
}  // namespace features::lootboxes
