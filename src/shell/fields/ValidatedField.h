#pragma once
#include <string>

#include "core/phone/PhoneNumber.h"
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"

namespace shell {

// A line of a form. It checks what is written there, and shows a sentence below it if that isn't right. "errorText":
// the Text for the sentence; "frame": an object that is shown with it; "error": the term of the usual sentence.
class ValidatedField : public Component {
 public:
  InputField* Field() const { return input; }
  const std::string& Value() const { return input->GetText(); }
  virtual bool IsValid() const { return !Value().empty(); }
  bool Check();                                    // the same, and shows the sentence if it isn't right
  void ShowErrorText(std::string_view term = {});  // shows this sentence, or the usual one, until something is written
  void HideErrorText();
  void ShowAlertPopup();  // with the usual sentence
  void ResetField();
  Event<> Changed;

  void OnCreate() override;

 protected:
  virtual void OnWritten(std::string text);
  Ref<Text> errorText = field("errorText");

 private:
  Ref<InputField> input = field("input");
  Ref<Object> frame = field("frame");
  std::string error = field("error");
};

class EmailField : public ValidatedField {
 public:
  bool IsValid() const override;
};

class PasswordField : public ValidatedField {
 public:
  bool IsValid() const override;
};

// Formats a phone number of the market while it is written, and says so when somebody leaves it unfinished. "prefix": a
// Text for the country's code, for which the number leaves room; "example": a Text that shows a number.
class PhoneField : public ValidatedField {
 public:
  const core::PhoneNumber& PhoneNumber() const { return number; }
  bool IsValid() const override { return core::PhoneFormatHelper::IsCodeValid(number); }

  void OnCreate() override;

 protected:
  void OnWritten(std::string text) override;

 private:
  Ref<Text> prefix = field("prefix"), example = field("example");
  core::PhoneNumber number;
};

void TakePhoneNumbers(InputField& field);  // of the market, typed or copied

// The button that shows or hides a password.
class PasswordStateSwitcher : public Component {
 public:
  void OnCreate() override;

 private:
  void UpdateState(bool isVisible);
  void OnWritten(std::string text);

  Ref<InputField> passwordField = field("passwordField");
  Ref<Button> stateButton = field("stateButton");
  Ref<Object> invisibleStateImage = field("invisibleStateImage"), visibleStateImage = field("visibleStateImage");
  bool isPasswordVisible = field("isPasswordVisible");
};

// Moves its object up if the phone's keyboard would cover the field in which the player writes.
class ShiftableContainerMobileInput : public Component {
 public:
  void OnFrame() override;
  void OnDisable() override { Shift(0); }

 private:
  void Shift(float up);
  float inputFieldTopOffset = field("inputFieldTopOffset", 0.3f);  // of the screen's height, from the top
  float shifted = 0;
};

}  // namespace shell
