#include "engine/draw/Picture.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "slots/kit/round/LineSlotView.h"

namespace slots {
namespace {

// Add it to an Image that is only visible while free spins run, such as a special frame for the reels. With "picture"
// the image is always visible, and shows that picture while free spins run.
class FreeSpinsPicture : public Component {
 public:
  void OnCreate() override {
    Ref(GetInParents<LineSlotView>())->FreeSpinsChanged.Subscribe(this, &FreeSpinsPicture::OnFreeSpins);
    if (!picture.empty()) usual = Need<Image>()->GetPicture()->Name();
  }

 private:
  void OnFreeSpins(bool isRunning) {
    auto* image = Need<Image>();
    if (!picture.empty()) return image->SetPictureName(isRunning ? picture : usual);
    FadeAnew(image, isRunning ? 1 : 0, 0.4f);
  }
  std::string picture = field("picture"), usual;
};
const Component::Known<FreeSpinsPicture> known;

}  // namespace
}  // namespace slots
