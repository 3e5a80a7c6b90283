#include "engine/ui/Image.h"
#include "models/notifications/News.h"
#include "services/images/ImageLoader.h"
#include "services/popups/PopupUniversal.h"

namespace shell {
namespace {

// Invites to a quiz, with a picture of its own.
class NotificationQuizPopupImage : public PopupStandard {
 public:
  bool IsQuizNotification() const override { return true; }
  void UpdateData(const Param& data) override {
    const auto* quiz = data.Get<Quiz>();
    if (!quiz) return;
    image->SetPictureName(defaultSprite);
    if (!quiz->image.empty()) ImageLoader::GetSpriteForImage(this, quiz->image, image);
  }

 private:
  Ref<Image> image = field("image");
  std::string defaultSprite = field("defaultSprite");
};
const Component::Known<NotificationQuizPopupImage> known;

}  // namespace
}  // namespace shell
