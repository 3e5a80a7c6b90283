#include "engine/base/Codes.h"
#include "models/notifications/News.h"
#include "services/images/ImageLoader.h"
#include "services/popups/PopupUniversal.h"
#include "shell/notifications/IPicturePopup.h"

namespace shell {
namespace {

// The older form of a message: one picture, title and text.
class NotificationInAppPopup : public PopupStandard, public IPicturePopup {
 public:
  void UpdateData(const Param& data) override {
    const auto* inApp = data.Get<InApp>();
    if (!inApp) return;
    auto own = [this, bytes = FromBase64(inApp->data.image)] {
      if (bytes && !bytes->empty()) SetSprite(Picture::FromBytes("in-app", *bytes));
    };
    if (inApp->data.imageUrl.empty()) return own();
    ImageLoader::Load(this, inApp->data.imageUrl, [this, own](PicturePtr picture) {
      if (picture) SetSprite(picture);
      else own();
    });
  }
  void SetSprite(const PicturePtr& picture) override {
    if (image) image->SetPicture(picture);
    if (image) image->Host()->SetActive(picture != nullptr);
  }

 private:
  void CloseOnMissClick() override {
    if (Offers(1)) OnClickClose();
  }
  Ref<Image> image = field("image");
};
const Component::Known<NotificationInAppPopup> known;

}  // namespace
}  // namespace shell
