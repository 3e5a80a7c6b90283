#include "engine/ui/Touch.h"
#include "slots/reels/ClassicReelsSpinner.h"
#include "slots/reels/FlexReelsSpinner.h"

namespace slots {
namespace {

// Bare reels for a test scene: they turn by themselves; the space key stops them, and lets them turn again.
class StartSpinner : public Component {
 public:
  void OnStart() override { CoStart(); }
  void OnFrame() override {
    if (!Touch::Current().WasKeyPressed("Space")) return;
    if (std::exchange(isStop, !isStop)) CoStart();
    else Stop();
  }

 private:
  IReelsSpinner* Reels() const { return isFlex ? static_cast<IReelsSpinner*>(spinner.Get()) : spinner2.Get(); }
  Routine CoStart() {
    co_await NextFrame();
    IReelsSpinner* one = Reels();
    if (!one) co_return;
    one->SetupReels();
    one->SpinReels();
  }
  void Stop() {
    IReelsSpinner* one = Reels();
    if (!one) return;
    one->SetFinalSymbols({1, 1, 1});
    one->SetSymbolMeta({"", "", ""});
    one->SetReelsStopping();
  }

  Ref<FlexReelsSpinner> spinner = field("Spinner");
  Ref<ClassicReelsSpinner> spinner2 = field("Spinner2");
  bool isFlex = field("isFlex", true), isStop = false;
};
const Component::Known<StartSpinner> known;

}  // namespace
}  // namespace slots
