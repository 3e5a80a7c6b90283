#pragma once
#include <string>

#include "engine/scene/Component.h"
#include "engine/ui/InputField.h"
#include "shell/fields/UniversalNumericPad.h"

namespace shell {

// Opens the keypad for an InputField that takes digits: its keys write there, like those of a keyboard. "title": a
// term.
class PadInput : public Component {
 public:
  void Close();

  void OnCreate() override;
  void OnFrame() override;
  void OnDisable() override { Close(); }

 private:
  void Open();
  bool IsOpen() const;
  void OnKey(NumericPadKeyType key);

  Ref<InputField> input = field("input");
  std::string title = field("title");
  bool wasFocused = false;
};

}  // namespace shell
