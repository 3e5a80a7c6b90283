#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "slots/kit/round/LineSlotView.h"

namespace slots {
namespace {

// A picture that shows while free spins run, such as a frame of their own for the reels.
class SeriesPicture : public Component {
 public:
  void OnCreate() override { GetInParents<LineSlotView>()->SeriesChanged.Subscribe(this, &SeriesPicture::OnSeries); }

 private:
  void OnSeries(bool isRunning) {
    auto* picture = Get<Image>();
    KillTweens(picture);
    FadeTo(picture, isRunning ? 1 : 0, 0.4f);
  }
};
const Component::Known<SeriesPicture> known("SeriesPicture");

}  // namespace
}  // namespace slots
