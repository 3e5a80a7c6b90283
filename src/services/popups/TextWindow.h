#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/Text.h"

namespace services {

// Keeps a popup on the screen, however long its text: the text scrolls behind a window between title and buttons. Built
// round the text by `PopupUniversal`; the popup is a column that grows with its contents.
class TextWindow : public Component {
 public:
  static TextWindow* Build(Text* text, Object* popup);

  void Fit();
  void OnLateFrame() override { Fit(); }

 private:
  Ref<Text> text;
  Ref<Object> popup;
  float shown = -1;
};

}  // namespace services
