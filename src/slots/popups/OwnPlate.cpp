#include "engine/ui/Image.h"

namespace slots {
namespace {

// On the board of a popup. One that its game has drawn itself has heroes on top of it: it is larger, and hangs so low that
// they stay below the top panel. Data: "position" and "size" of such a board, "window" (where the popup stands then), "ribbon" (its title).
class OwnPlate : public Component {
 public:
  void OnCreate() override {
    const auto* image = Get<Image>();
    if (!image || !image->GetPicture() || image->GetPicture()->Name().starts_with("popups/")) return;
    Host()->SetPosition(position);
    Host()->SetRectSize(size);
    Host()->Parent()->SetPosition(window);
    if (Object* title = Host()->Parent()->Child("Title")) title->SetPosition(ribbon);
  }

 private:
  Vec2 position = field("position", Vec2{0, 72}), size = field("size", Vec2{960, 640}), window = field("window", Vec2{0, -112}), ribbon = field("ribbon", Vec2{0, 146});
};
const Component::Known<OwnPlate> known("OwnPlate");

}  // namespace
}  // namespace slots
