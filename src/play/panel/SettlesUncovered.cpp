#include "core/ControllersManager.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Settling.h"
#include "engine/ui/Stage.h"
#include "play/interfaces/ITurboGameManager.h"
#include "play/panel/BetView.h"

namespace play {
namespace {

// Add it to the play button. When a popup or page that has covered the panel closes, the next taps may still be meant
// for that, so the button ignores them until there is a pause. It does the same after a replay, when the panel shows
// the player's own bet again, and after automatic spins, which he may have stopped with more than one tap.
class SettlesUncovered : public Settling {
 public:
  void OnStart() override {
    if (auto* turbo = FindController<ITurboGameManager>())
      turbo->ReplayGameStateChanged.Subscribe(this, [this](bool) { OnEnable(); });
  }
  void OnFrame() override {
    const Graphic* touched = Stage::Current().At(Host()->WorldCenter());
    const auto* panel = GetInParents<BetView>();
    if (touched && panel && !touched->Host()->IsBelow(panel->Host())) OnEnable();
    isAutomatic |= panel && panel->HasAutomaticSpins();
    if (!isAutomatic) return;
    OnEnable();
    isAutomatic = panel->HasAutomaticSpins() || !Need<Button>()->IsSwitchedOn();
  }

 private:
  bool isAutomatic = false;  // until he can play again
};
const Component::Known<SettlesUncovered> known;

}  // namespace
}  // namespace play
