#pragma once
#include <string>

#include "engine/scene/Component.h"
#include "engine/ui/InputField.h"
#include "shell/numericpad/UniversalNumericPad.h"

namespace shell {

// Opens the keypad for an InputField that takes digits. "title": a term; "limit": how many digits, or 0 for any number.
class PadInput : public Component {
 public:
  void Close();
  Event<> Continued;  // raised by the button of the pad

  void OnCreate() override;
  void OnFrame() override;
  void OnDisable() override { Close(); }

 private:
  void Open();
  bool IsOpen() const;
  void OnWritten(std::string text);

  Ref<InputField> input = field("input");
  NumericPadInputType type = field("type", NumericPadInputType::Custom);
  std::string title = field("title");
  int limit = field("limit", 0);
  bool wasFocused = false, isTelling = false;
};

}  // namespace shell
