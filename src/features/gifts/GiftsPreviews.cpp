#include "core/ControllersManager.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Preview.h"
#include "features/gifts/LongPlayBonusController.h"
#include "shell/ShellPreviews.h"

namespace features::gifts {
namespace {

// ./look gift/wheel FILE.png --frames 100,140,180: spins that fly to the player.
const Preview::Known gift("gift", [](const std::string& name) {
  if (name != "gift/wheel") return false;
  return shell::InMainScene([] {
    GivenWheels three{.Currency = core::BonusBalanceType::WHEEL_OF_FORTUNE, .Count = 3};
    NeedController<LongPlayBonusController>()->BonusIssued.Raise(three, [] {});
  });
});

}  // namespace
}  // namespace features::gifts
