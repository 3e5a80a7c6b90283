#include "engine/draw/Picture.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "slots/kit/round/LineSlotView.h"

namespace slots {
namespace {

// An Image that shows while free spins run, such as a frame of their own for the reels; or, with "picture", that shows
// another one meanwhile.
class FreeSpinsPicture : public Component {
 public:
  void OnCreate() override {
    Ref(GetInParents<LineSlotView>())->FreeSpinsChanged.Subscribe(this, &FreeSpinsPicture::OnFreeSpins);
    if (!picture.empty()) usual = Get<Image>()->GetPicture()->Name();
  }

 private:
  void OnFreeSpins(bool isRunning) {
    auto* image = Get<Image>();
    if (!picture.empty()) return image->SetPictureName(isRunning ? picture : usual);
    FadeAnew(image, isRunning ? 1 : 0, 0.4f);
  }
  std::string picture = field("picture"), usual;
};
const Component::Known<FreeSpinsPicture> known;

}  // namespace
}  // namespace slots
