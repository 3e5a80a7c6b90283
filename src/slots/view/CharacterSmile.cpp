/*
 * Swaps the image's picture for its "_win_2" variant when a celebration starts, and puts the usual
 * one back after some seconds or when disabled.
 */
#include "engine/draw/Picture.h"
#include "engine/ui/Image.h"
#include "slots/view/SlotView.h"

namespace slots {
namespace {

// A figure that laughs with each win, if its symbol has a winning picture.
class CharacterSmile : public Component {
 public:
  void OnCreate() override { view->Celebrates.Subscribe(this, &CharacterSmile::OnCelebrates); }
  void OnDisable() override { Calm(); }

 private:
  void OnCelebrates(bool on) {
    if (on && Host()->IsActiveInTree()) laugh = CoLaugh();
  }
  Routine CoLaugh() {
    Image* face = Need<Image>();
    // Read only while no name is remembered, so a new celebration during a laugh doesn't take the
    // winning picture for the usual one.
    if (calm.empty() && face->GetPicture()) calm = face->GetPicture()->Name();
    const std::string happy = calm + "_win_2";
    if (calm.empty() || !Picture::Exists(happy)) co_return Calm();
    while (!Picture::Find(happy)->IsReady()) co_await NextFrame();
    face->SetPictureName(happy);
    co_await Seconds(seconds);
    Calm();
  }
  void Calm() {
    // Emptying the name makes a second call do nothing.
    if (!calm.empty()) Need<Image>()->SetPictureName(std::exchange(calm, ""));
  }

  Ref<SlotView> view = field("view");
  const float seconds = field("seconds", 1.8f);
  Routine laugh;
  std::string calm;  // the usual picture
};
const Component::Known<CharacterSmile> known;

}  // namespace
}  // namespace slots
