#include "core/ControllersManager.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Settling.h"
#include "engine/ui/Stage.h"
#include "play/interfaces/ITurboGameManager.h"
#include "play/panel/BetView.h"

namespace play {
namespace {

// On the play button: once a popup or a page over the panel has gone, a tap was still meant for that, and so were those
// that follow without a pause. The same goes for a replay, after which the panel shows the player's own stake again.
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
  }
};
const Component::Known<SettlesUncovered> known;

}  // namespace
}  // namespace play
