/*
 * Builds a row of buttons, shows the chosen one by its picture and reports taps by index.
 */
#include "features/developer/ToolbarToolkit.h"

namespace features::developer {
namespace {
const Component::Known<ToolbarToolkit> known;
}

void ToolbarToolkit::AddButton(Button* button) {
  // The size before adding is the new button's place. It stays right because buttons leave the row
  // only all together, in Clear.
  const int index = static_cast<int>(buttons.size());
  buttons.emplace_back(button);
  button->Clicked.Subscribe(this, [this, index] {
    Mark(index);
    ButtonClicked.Raise(index);
  });
  // Each addition moves the mark back to the first button, without raising ButtonClicked.
  Mark(0);
}

void ToolbarToolkit::Clear() {
  for (const auto& button : buttons)
    if (button) button->Host()->Destroy();
  buttons.clear();
}

void ToolbarToolkit::Mark(int index) {
  for (int i = 0; const auto& button : buttons) {
    if (button) button->Need<Image>()->SetPictureName(i == index ? marked : plain);
    ++i;
  }
}

}  // namespace features::developer
