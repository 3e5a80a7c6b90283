#include "core/GameNameMapping.h"
#include "core/PageNameMapping.h"

namespace games::velkaris {
namespace {

// Known by its name and page alone: it is played as another game.
const bool known = [] {
  core::PageNameMapping::RegisterPage(core::PageId::Velkaris, "velkaris");
  core::GameNameMapping::RegisterGame(core::GameName::Velkaris, "velkaris");
  return true;
}();

}  // namespace
}  // namespace games::velkaris
