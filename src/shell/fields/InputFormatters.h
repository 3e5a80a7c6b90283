#pragma once
#include <optional>
#include <string>

#include "engine/scene/Component.h"
#include "engine/ui/InputField.h"

namespace shell {

// Formats a text while the player writes it, refuses characters that can't be right, and ends the input when the text
// is complete. Add it to the object of an InputField.
class InputFormatter : public Component {
 public:
  void OnEnable() override;
  void OnDisable() override;

 protected:
  virtual std::optional<std::string> Format(const std::string& typed, size_t caret) const = 0;  // InputField's `shape`
  virtual bool IsComplete(const std::string& text) const;
  size_t Limit() const;  // the field's limit of characters

 private:
  void OnWritten(std::string text);
  void OnEndEdit(std::string text) { input->SetText(text); }  // he writes nothing more there: all of it gets its form
  Ref<InputField> input;
  size_t length = 0;  // after the last change
};

// "12/29"
class CardExpiryDateInputFormatterTMP : public InputFormatter {
 public:
  void OnEnable() override;

 protected:
  std::optional<std::string> Format(const std::string& typed, size_t caret) const override;
};

// "12/05/1990": day, month and year. A separator that is typed early ends its part: "1/" becomes "01/".
class DateInputFormatterText : public InputFormatter {
 public:
  void OnEnable() override;

 protected:
  std::optional<std::string> Format(const std::string& typed, size_t caret) const override;

 private:
  int maxLength = field("maxLength", 10);
  std::string separator = field("separator", "/");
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
