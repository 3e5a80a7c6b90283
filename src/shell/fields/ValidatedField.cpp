/*
 * Checks what is written in form fields and helps with typing it. ValidatedField shows its error
 * when Check finds the text invalid and hides it as soon as the text changes; email and password
 * bring their own rules. TakePhoneNumbers makes an input format its digits as a phone number, and
 * PhoneField builds on that. PasswordStateSwitcher turns between hidden and visible text, and
 * ShiftableContainerMobileInput lifts its contents while the screen keyboard is visible.
 */
#include "shell/fields/ValidatedField.h"

#include "core/market/CountryContainer.h"
#include "engine/base/Digits.h"
#include "engine/base/Format.h"
#include "engine/data/Localization.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ScreenKeyboard.h"
#include "engine/ui/Touch.h"
#include "services/popups/ShowPopup.h"

namespace shell {
namespace {

const Component::Known<ValidatedField> known;
const Component::Known<EmailField> email;
const Component::Known<PasswordField> password;
const Component::Known<PhoneField> phone;
const Component::Known<PasswordStateSwitcher> eye;
const Component::Known<ShiftableContainerMobileInput> shiftable;

}  // namespace

void ValidatedField::OnCreate() {
  input->Changed.Subscribe(this, &ValidatedField::OnWritten);
  input->Misfit.Subscribe(this, [this] { ShowErrorText(); });
  HideErrorText();
}

void ValidatedField::OnWritten(std::string) {
  // The error is hidden before Changed is raised, so a listener that calls Check can bring it up
  // again.
  HideErrorText();
  Changed.Raise();
}

bool ValidatedField::Check() {
  bool isValid = IsValid();
  if (!isValid) ShowErrorText();
  return isValid;
}

void ValidatedField::ShowErrorText(std::string_view term) {
  if (errorText) {
    errorText->SetTerm(term.empty() ? error : term);
    errorText->Host()->SetActive(true);
  }
  if (frame) frame->SetActive(true);
}

void ValidatedField::ShowAlertPopup() {
  errorText->SetTerm(error);  // it may name an example
  // errorText fills in the parameters, such as PhoneField's sample, so its finished text replaces
  // the one the popup was given.
  if (auto* popup = services::ShowPopup(core::PopupData::Universal, "Error", error.c_str(), {"Close"}))
    popup->UpdateMainText(errorText->GetText());
}

void ValidatedField::HideErrorText() {
  if (errorText) errorText->Host()->SetActive(false);
  if (frame) frame->SetActive(false);
}

void ValidatedField::ResetField() {
  input->SetText("");
  HideErrorText();
}

bool EmailField::IsValid() const {
  const std::string& text = Value();
  size_t at = text.find('@'), point = text.rfind('.');
  if (at == text.npos || at == 0 || point == text.npos || point < at + 2) return false;
  std::string_view name(text.data(), at), host(text.data() + at + 1, point - at - 1), country(text.data() + point + 1);
  auto isOf = [](std::string_view part, std::string_view more) {
    return std::ranges::all_of(part, [&](char c) { return IsLatin(c) || IsDigit(c) || more.find(c) != more.npos; });
  };
  return isOf(name, "_-+.") && isOf(host, "_-.") && country.size() >= 2 && country.size() <= 5 &&
         std::ranges::all_of(country, IsLatin);
}

bool PasswordField::IsValid() const {
  const std::string& text = Value();
  // "abc123" passes; "abcdef" lacks a digit, and a blank or a sign anywhere is refused.
  return text.size() >= 6 && std::ranges::any_of(text, IsLatin) && std::ranges::any_of(text, IsDigit) &&
         std::ranges::all_of(text, [](char c) { return IsLatin(c) || IsDigit(c); });
}

void TakePhoneNumbers(InputField& field) {
  field.shape = [](const std::string& written, size_t caret) -> std::optional<std::string> {
    // Only the digits before the caret are counted, so the blanks and signs of the format don't
    // matter: in "12 34" with the caret behind the 3 this is 3.
    const size_t typed = OnlyDigits(written.substr(0, caret)).size();
    const std::string digits = PhoneFormatHelper::FromTyped(OnlyDigits(written), typed);
    if (digits.size() > PhoneFormatHelper::FormatLength()) return {};
    return PhoneFormatHelper::GetFormattedNumber(digits);
  };
  field.reads = [](const std::string& copied) {
    const std::string digits = PhoneFormatHelper::FromCopied(copied);
    return InputField::Pasted{digits, digits.size() >= PhoneFormatHelper::FormatLength()};
  };
}

void PhoneField::OnCreate() {
  ValidatedField::OnCreate();
  TakePhoneNumbers(*Field());
  bool hasPrefix = prefix && CountryContainer::Current().useCodeInPhoneInput;
  const std::string sample = PhoneFormatHelper::Data().placeholderText;
  if (example) example->SetText(hasPrefix ? sample : Format(Term("FieldExample"), sample));
  if (errorText) errorText->SetParameters({sample});
  Field()->EndEdit.Subscribe(this, [this](const std::string& text) {
    if (!text.empty()) Check();
  });
  if (!prefix) return;
  prefix->SetText(PhoneFormatHelper::Data().visualPrefix);
  prefix->Host()->SetActive(hasPrefix);
  if (hasPrefix) return;
  for (Text* text : {Field()->Label(), example.Get()})  // begins where the code would stand
    if (text)
      text->Host()->SetOffsets({prefix->Host()->Rect().position.x, text->Host()->OffsetMin().y},
                               text->Host()->OffsetMax());
}

void PhoneField::OnWritten(std::string text) {
  // The number is ready before Changed is raised. The check comes last, since
  // ValidatedField::OnWritten hides the error.
  number = PhoneFormatHelper::GetPhoneNumber(text);
  ValidatedField::OnWritten(text);
  // Nothing more can be typed: say what is wrong.
  if (text.size() == PhoneFormatHelper::UnFormatLength()) Check();
}

void PasswordStateSwitcher::OnCreate() {
  stateButton->Clicked.Subscribe(this, [this] { UpdateState(!isPasswordVisible); });
  passwordField->Changed.Subscribe(this, &PasswordStateSwitcher::OnWritten);
  // Both are called once at the start, because the events come only with a tap or a change.
  UpdateState(isPasswordVisible);
  OnWritten(passwordField->GetText());
}

void PasswordStateSwitcher::UpdateState(bool isVisible) {
  isPasswordVisible = isVisible;
  if (invisibleStateImage) invisibleStateImage->SetActive(!isVisible);
  if (visibleStateImage) visibleStateImage->SetActive(isVisible);
  passwordField->SetContent(isVisible ? InputField::Content::Email : InputField::Content::Password);
}

void PasswordStateSwitcher::OnWritten(std::string text) { stateButton->Host()->SetActive(!text.empty()); }

void ShiftableContainerMobileInput::OnFrame() {
  Object* written = Touch::Current().Selected();
  bool covers = ScreenKeyboard::Current().IsVisible() && written && written->IsBelow(Host());
  if (!covers) return Shift(0);
  const Object* screen = Host();
  for (const Object* at = screen; at; at = at->Parent())
    if (at->Get<Canvas>()) screen = at;  // the outermost one fills it; what holds that has no size
  // With a height of 800 and an offset of 0.25 this lies 600 above the lower edge.
  float wanted = screen->World()(screen->LocalArea().min).y + screen->Size().y * (1 - inputFieldTopOffset);
  // written stands where the present shift has put it, so that shift is added back. With wanted at
  // 150, a center at 100 and 50 shifted, the result is 100; next time the center is at 150, and
  // 150 - 150 + 100 gives 100 again.
  Shift(std::max(0.0f, wanted - written->WorldCenter().y + shifted));
}

void ShiftableContainerMobileInput::Shift(float up) {
  if (up == shifted) return;
  // up counts from the resting place, so only the difference is moved, and other changes of the
  // position survive.
  Host()->SetPosition(Host()->Rect().position + Vec2{0, up - shifted});
  shifted = up;
}

}  // namespace shell
