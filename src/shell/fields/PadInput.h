#pragma once
#include <string>

#include "engine/scene/Component.h"
#include "engine/ui/InputField.h"
#include "shell/numericpad/UniversalNumericPad.h"

namespace shell {

// For an InputField that takes digits: writing there opens the keypad, of which only the keys show. "title": a term;
// "limit": digits; 0: none.
class PadInput : public Component {
 public:
  void Close();
  Event<> Continued;  // the pad's button

  void OnCreate() override;
  void OnFrame() override;
  void OnDisable() override { Close(); }

 private:
  void Open();
  void OnWritten(std::string text);

  Ref<InputField> input = field("input");
  NumericPadInputType type = field("type", NumericPadInputType::Custom);
  std::string title = field("title");
  int limit = field("limit", 0);
  bool isOpen = false, wasFocused = false, isTelling = false;
};

}  // namespace shell
