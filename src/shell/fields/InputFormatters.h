#pragma once
#include <optional>
#include <string>

#include "engine/scene/Component.h"
#include "engine/ui/InputField.h"

namespace shell {

// Beside an InputField: gives what is written there its form, refuses what can't become right, and ends the writing by
// itself once all is there. What the player deletes is never put back.
class InputFormatter : public Component {
 public:
  void OnEnable() override;
  void OnDisable() override;

 protected:
  virtual std::optional<std::string> Format(const std::string& typed) const = 0;  // nothing: it is refused
  virtual bool IsComplete(const std::string& text) const;
  size_t Limit() const;  // of the field, in characters

 private:
  void OnWritten(std::string typed);
  Ref<InputField> input;
  std::string inputString;  // as it was left
};

// "12/29"
class CardExpiryDateInputFormatterTMP : public InputFormatter {
 public:
  void OnEnable() override;

 protected:
  std::optional<std::string> Format(const std::string& typed) const override;
};

// "12/05/1990": day, month and year. A separator typed early ends its part: "1/" becomes "01/".
class DateInputFormatterText : public InputFormatter {
 public:
  void OnEnable() override;

 protected:
  std::optional<std::string> Format(const std::string& typed) const override;

 private:
  int maxLength = field("maxLength", 10);
  std::string separator = field("separator", "/");
};

// The first six and the last five digits of a card: "1234 56 – 7 8901".
class First6Last5InputFormatterTMP : public InputFormatter {
 protected:
  std::optional<std::string> Format(const std::string& typed) const override;
};

// "BY13 NBRB 3600 ..."; with "onlyDigits" the same of digits.
class IbanInputFormatterTMP : public InputFormatter {
 protected:
  std::optional<std::string> Format(const std::string& typed) const override;

 private:
  bool onlyDigits = field("onlyDigits");
};

// Whatever is pasted; done from "minLength" characters on.
class PasteInputFormatterTMP : public InputFormatter {
 public:
  size_t MinLength = static_cast<size_t>(static_cast<int>(field("minLength", 1)));

 protected:
  std::optional<std::string> Format(const std::string& typed) const override { return typed; }
  bool IsComplete(const std::string& text) const override;
};

// Two fields of which the first takes a pasted "1234/56" and hands the rest to the second.
class DoubleInputFormatter : public Component {
 public:
  void OnEnable() override { firstField->Changed.Subscribe(this, &DoubleInputFormatter::OnWritten); }
  void OnDisable() override { firstField->Changed.Unsubscribe(this, &DoubleInputFormatter::OnWritten); }

 private:
  void OnWritten(std::string text);
  Ref<InputField> firstField = field("firstField"), secondField = field("secondField");
  std::string separator = field("separator", "/"), forbiddenChars = field("forbiddenChars");
  int maxAutoInputCharsCount = field("maxAutoInputCharsCount", 6);  // more at once were pasted
  std::string lastValue;
};

}  // namespace shell
