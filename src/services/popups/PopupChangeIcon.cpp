#include "engine/ui/Image.h"
#include "services/popups/PopupUniversal.h"

namespace services {
namespace {

// A question with a picture, which it is given by its name.
class PopupChangeIcon : public PopupUniversal {
 public:
  void UpdateData(const Param& data) override {
    std::string name = data.Or(std::string());
    if (icon && Picture::Exists("icons/apps/" + name)) icon->SetPictureName("icons/apps/" + name);
  }

 private:
  Ref<Image> icon = field("icon");
};
const Component::Known<PopupChangeIcon> known;

}  // namespace
}  // namespace services
