#pragma once
#include <string>

#include "app/Layers.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

namespace app {

// A message to the player's phone, where the client runs on a desktop: it slides in from the top and stays long enough
// to type a code from it; what only leads into the client goes sooner. A tap opens the link that it holds, and sends
// it away.
class PhoneMessage : public Component {
 public:
  void OnCreate() override;
  void Show(const std::string& text);  // "Tap to pay: http://..."
  void Leave();

 private:
  Routine CoShow();
  void OnClick();

  Ref<Text> words = field("words");
  Ref<Button> button = field("button");
  Routine showing;
  Tween moving;
  std::string link;
};

}  // namespace app
