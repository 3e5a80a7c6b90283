#pragma once
#include <optional>
#include <string>
#include <vector>

#include "features/account/Account.h"
#include "shell/fields/ValidatedField.h"

namespace features::account {

// A code of some digits, each in a box of its own. It takes typed digits, a pasted text that holds one code, and what
// the phone received from the casino. Data: those of ValidatedField, and "boxes" (objects, each with a Text and "On"
// for the next one).
class CodeField : public ValidatedField {
 public:
  bool IsValid() const override { return Value().size() == Length(); }
  size_t Length() const { return boxes.size(); }
  void SetCode(const std::string& code);       // also the same once more
  void ExpectAnother() { startsAnew = true; }  // this one was refused: the next digit takes its place

  void OnCreate() override;
  void OnEnable() override;
  void OnFrame() override;

  // The one code of that many digits in a text; nothing when there is none, or several.
  static std::optional<std::string> Find(std::string_view text, size_t digits);

 protected:
  void OnWritten(std::string text) override;

 private:
  std::optional<std::string> Shape(const std::string& written) const;
  void Show();

  std::vector<Ref<Object>> boxes = field("boxes");
  bool wasFocused = false, startsAnew = false;
};

// What the phone received: {"Sender": "MARQUELL", "Massage": "Your code: 12345"}. Nothing unless the casino sent it.
std::optional<std::string> CodeFromSms(const std::string& message, size_t digits);

}  // namespace features::account
