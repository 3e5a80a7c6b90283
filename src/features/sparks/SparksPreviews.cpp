#include "core/names/PageId.h"
#include "engine/ui/Preview.h"
#include "features/sparks/Sparks.h"
#include "shell/ShellPreviews.h"
#include "shell/pages/IPageNavigator.h"

namespace features::sparks {
namespace {

// ./look sparks/history FILE.png, and "pinata"; with a casino.
const Preview::Known place("sparks", [](const std::string& name) {
  return name.starts_with("sparks/") && InMainScene([tab = name.substr(7)] { OpenPage(PageId::Sparks, tab); });
});

}  // namespace
}  // namespace features::sparks
