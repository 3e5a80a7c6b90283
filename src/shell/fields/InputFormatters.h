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

}  // namespace shell
