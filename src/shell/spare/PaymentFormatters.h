// No page uses them yet.
#pragma once
#include "shell/fields/InputFormatters.h"

namespace shell {

// "12/29". "placeholder": a Text that asks for it.
class CardExpiryDateInputFormatterTMP : public InputFormatter {
 public:
  void OnEnable() override;

 protected:
  std::optional<std::string> Format(const std::string& typed, size_t caret) const override;

 private:
  Ref<Text> placeholder = field("placeholder");
};

// The first six and the last five digits of a card: "1234 56 – 7 8901".
class First6Last5InputFormatterTMP : public InputFormatter {
 protected:
  std::optional<std::string> Format(const std::string& typed, size_t caret) const override;
};

// "BY13 NBRB 3600 ..."; with "onlyDigits" the same of digits.
class IbanInputFormatterTMP : public InputFormatter {
 protected:
  std::optional<std::string> Format(const std::string& typed, size_t caret) const override;

 private:
  bool onlyDigits = field("onlyDigits");
};

// For pasted texts. The input ends when there are "minLength" characters.
class PasteInputFormatterTMP : public InputFormatter {
 public:
  size_t MinLength = static_cast<size_t>(static_cast<int>(field("minLength", 1)));

 protected:
  std::optional<std::string> Format(const std::string& typed, size_t) const override { return typed; }
  bool IsComplete(const std::string& text) const override;
};

// For two fields. If "1234/56" is pasted into the first, the second gets the part behind the slash.
class DoubleInputFormatter : public Component {
 public:
  void OnEnable() override { firstField->Changed.Subscribe(this, &DoubleInputFormatter::OnWritten); }
  void OnDisable() override { firstField->Changed.Unsubscribe(this, &DoubleInputFormatter::OnWritten); }

 private:
  void OnWritten(std::string text);
  Ref<InputField> firstField = field("firstField"), secondField = field("secondField");
  std::string separator = field("separator", "/"), forbiddenChars = field("forbiddenChars");
  int maxAutoInputCharsCount = field("maxAutoInputCharsCount", 6);  // more characters at once count as pasted
  std::string lastValue;
};

}  // namespace shell
