// No page uses them yet.
#pragma once
#include "shell/buttons/ClipboardButtons.h"

namespace shell {

// The digits of a phone number, without the country's code.
class PhonePasteButton : public PasteButton {
 public:
  void SetText(const std::string& text) override;
};

// Two fields or more from one text, such as "12/25".
class DoubleInputPasteButton : public PasteButton {
 public:
  void SetText(const std::string& text) override;
  int PartsCount = field("partsCount", 2);

 private:
  std::vector<Ref<InputField>> inputFields = field("inputFields");
  std::string separator = field("separator", "/"), forbiddenChars = field("forbiddenChars");
};

}  // namespace shell
