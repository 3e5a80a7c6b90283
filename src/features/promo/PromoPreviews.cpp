/*
 * Opens the bonus page in the main scene in a state that a slash-separated name describes. The
 * parts of the name decide what the page is opened with. A delayed step then works on the opened
 * page: it moves the carousel to a card, clicks one button, or applies a promo code.
 */
#include "core/names/PageId.h"
#include "engine/base/Text.h"
#include "engine/ui/Preview.h"
#include "features/promo/campaigns/PromoCampaignsScroll.h"
#include "features/promo/codes/PromoSubPage.h"
#include "shell/ShellPreviews.h"
#include "shell/pages/IPageNavigator.h"

namespace features::promo {
namespace {

// ./look promo FILE.png, promo/3 (the third campaign), promo/3/pad, promo/3/join, promo/3/rules, promo/PROMOCODE,
// promo/PROMOCODE/LION (and what that code gives), promo/REFERRAL, promo/HISTORYPROMOREFERRAL; with a casino.
const Preview::Known place("promo", [](const std::string& name) {
  // The two added slashes give at least three parts, so way[1] and way[2] can be read even for
  // plain "promo".
  auto way = Split(name + "//", "/");
  return way[0] == "promo" && InMainScene([way] {
           auto card = ParseWhole(way[1]);
           // "promo/3/pad" builds the JSON too, but a card number makes the next line pass an
           // empty Param instead.
           std::string tab = way[2].empty() ? way[1] : Json::Object({{"type", way[1]}, {"data", way[2]}}).Write();
           OpenPage(PageId::BonusPage, tab.empty() || card ? Param() : Param(tab));
           CallLater(&World::Current(), 3, [way, card] {
             auto* carousel = World::Current().Find<PromoCampaignsScroll>();
             if (card) carousel->GoToPage(static_cast<int>(*card) - 1);
             for (auto [word, button] :
                  {std::pair("pad", "Counter/Amount"), {"join", "Face/Join"}, {"rules", "BonusPage/Body/Rules"}})
               if (Object* found = way[2] == word ? World::Current().At(button) : nullptr)
                 found->Need<Button>()->Click();
             if (!card && !way[2].empty()) World::Current().Find<PromoSubPage>()->Apply();
           });
         });
});

}  // namespace
}  // namespace features::promo
