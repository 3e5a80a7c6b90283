#pragma once
#include <string>

#include "core/phone/PhoneNumber.h"
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"

namespace shell {

// A line of a form: what is written there, whether it will do, and a sentence below it when it won't. "errorText": a
// Text; "frame": shown with it; "error": the term of its own sentence.
class ValidatedField : public Component {
 public:
  InputField* Field() const { return input; }
  const std::string& Value() const { return input->GetText(); }
  virtual bool IsValid() const { return !Value().empty(); }
  bool Check();                                    // the same, and says so when it won't do
  void ShowErrorText(std::string_view term = {});  // until something is written; nothing: its own sentence
  void HideErrorText();
  void ResetField();
  Event<> Changed;

  void OnCreate() override;

 protected:
  virtual void OnWritten(std::string text);

 private:
  Ref<InputField> input = field("input");
  Ref<Text> errorText = field("errorText");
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

// Takes the form of the market's phone numbers while it is written. "example": Texts.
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
  std::string digits;  // that were accepted
};

// The eye in a password field.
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

// Moves its object up while the phone's keyboard would cover the line that is written.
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
