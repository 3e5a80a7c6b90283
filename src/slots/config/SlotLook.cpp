#include "slots/config/SlotLook.h"

#include "engine/data/Assets.h"
#include "engine/draw/Picture.h"
#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScaleToFit.h"

namespace slots {
namespace {

SlotLook Find(const std::string& game) {
  auto all = ReadDataFile("pictures/games/looks.json");
  SlotLook look = ReadRecord<SlotLook>(all ? (*all)[game] : Json());
  std::string own = "games/" + game + "/background";
  if (Picture::Exists(own)) look.background = own;
  if (Picture::Exists(own + "_free")) look.freeBackground = own + "_free";
  return look;
}

constexpr Vec2 frameBorder{76, 76};      // what the frame is larger than the window
constexpr Vec2 besideReels{48, 234};  // of the screen, for whatever lies around them

// Dresses a slot's root: what its template leaves without a picture, and a frame that fits the window of its reels.
class SlotDresser : public Component {
 public:
  void OnCreate() override {
    const SlotLook& look = SlotLook::Of(game);
    for (auto [image, picture] :
         {std::pair(background.Get(), look.background), std::pair(freeBackground.Get(), look.freeBackground),
          std::pair(frame.Get(), look.frame)})
      if (image && !image->GetPicture()) image->SetPictureName(picture);
    if (!window || !frame) return;
    frame->Host()->SetRectSize(window->Size() + frameBorder);
    for (Object* part : {frame->Host(), window->Parent()})
      if (auto* scale = part->Get<ScaleToFit>()) scale->SetSize(window->Size() + besideReels);
  }

 private:
  std::string game = field("game");
  Ref<Image> background = field("background"), freeBackground = field("freeBackground"), frame = field("frame");
  Ref<Object> window = field("window");  // as large as the reels
};
const Component::Known<SlotDresser> dresser("SlotDresser");

}  // namespace

const SlotLook& SlotLook::Of(const std::string& game) {
  static auto& known = *new std::map<std::string, SlotLook>;
  auto look = known.find(game);
  return look != known.end() ? look->second : known.emplace(game, Find(game)).first->second;
}

std::string SlotLook::Symbol(const std::string& game, const std::string& name) const {
  if (name.empty() || name.find('/') != name.npos) return name;
  std::string own = "games/" + game + "/symbols/" + name, letter = letters + "/" + name;
  return !Picture::Exists(own) && Picture::Exists(letter) ? letter : own;
}

}  // namespace slots
