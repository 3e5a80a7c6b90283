#include "core/names/PageId.h"
#include "engine/ui/Preview.h"
#include "features/contests/Contests.h"
#include "shell/ShellPreviews.h"
#include "shell/pages/IPageNavigator.h"

namespace features::contests {
namespace {

// ./look contests/past_contests FILE.png, "my_trophies", "get-1", "archive-11", "how_to_get"; with a casino.
const Preview::Known place("contests", [](const std::string& name) {
  return name.starts_with("contests/") &&
         InMainScene([wish = name.substr(9)] { OpenPage(PageId::ContestsRoot, wish); });
});

}  // namespace
}  // namespace features::contests
