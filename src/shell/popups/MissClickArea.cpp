#include "engine/ui/Button.h"
#include "engine/ui/Settling.h"
#include "shell/popups/Beside.h"

namespace shell {
namespace {

// On the dark ground of a message over a page: a tap there, beside the message, does what its button does.
class MissClickArea : public Settling, public IPointerClick, public IBeside {
 public:
  void OnPointerClick(PointerEvent& event) override {
    if (event.touched == Host() && button->Host()->IsActiveInTree()) button->Click();
  }

 private:
  Ref<Button> button = field("does");
};
const Component::Known<MissClickArea> known;

}  // namespace
}  // namespace shell
