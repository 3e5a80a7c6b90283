#include "core/names/PageId.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/ui/Preview.h"
#include "features/contests/ContestWidget.h"
#include "features/contests/Contests.h"
#include "shell/ShellPreviews.h"
#include "shell/pages/IPageNavigator.h"

namespace features::contests {
namespace {

// ./look contests/standings FILE.png: as they stand beside a game, with large numbers.
void ShowStandings() {
  Json rows = Json::Object();
  for (int place : {9, 10, 999, 1234, 12345})
    rows.Set(std::to_string(place), Json::Object({{"score", 2'000'000 / place},
                                                  {"current", place == 12345},
                                                  {"profile", Json::Object({{"first_name", "Brave Otter"}})}}));
  auto* widget = Template("features/contests/Widget").Build<WidgetContestInSlot>(World::Current().At("ContestSpawn"));
  widget->SetData(ReadRecord<WidgetData>(Json::Object({{"scoreboard", rows}})));
  widget->SetCollapse(false);
}

// ./look contests/past_contests FILE.png, "my_trophies", "get-1", "archive-11", "how_to_get"; with a casino.
const Preview::Known place("contests", [](const std::string& name) {
  return name.starts_with("contests/") && InMainScene([wish = name.substr(9)] {
           if (wish == "standings") ShowStandings();
           else OpenPage(PageId::ContestsRoot, wish);
         });
});

}  // namespace
}  // namespace features::contests
