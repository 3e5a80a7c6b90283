#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/IFollowsControl.h"
#include "shell/widgets/ThemeFollower.h"

// Small companions of buttons and toggles: each shows a state in its own way, and none changes what a tap does.
namespace shell {

// Sets the text of a button: `does` if it can be pressed, or else `missing`, what the player still has to do.
void ShowReady(Button* button, const std::string& does, const std::string& missing);

// Gives the label of a button the theme's colour "asleep" while the button can't be pressed. Add it to the label.
class SleepingLetters : public ThemeFollower, public IFollowsControl {
 public:
  void OnFrame() override;
  void OnInteractableChanged() override;

 private:
  void OnTheme() override;
  bool isComplete = false;     // everything else has given the label its own colour
  std::optional<Color> awake;  // that colour, while they don't have it
};

// A button of several pictures and texts that are tinted as one. Data: "extraTargetGraphics", besides its own.
class ButtonWithGroupTint : public Button {
 public:
  void OnLateFrame() override;

 private:
  std::vector<Ref<Graphic>> extraTargetGraphics = field("extraTargetGraphics");
};

// A tap on this button counts for another one as well.
class CloseButtonRepeater : public Component {
 public:
  void OnStart() override;

 private:
  void OnClick();
  Ref<Button> buttonToRepeat = field("buttonToRepeat");
};

}  // namespace shell
