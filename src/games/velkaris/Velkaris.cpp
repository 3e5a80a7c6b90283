#include "core/GameNameMapping.h"
#include "core/PageNameMapping.h"
#include "core/names/GameName.h"
#include "core/names/PageId.h"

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
