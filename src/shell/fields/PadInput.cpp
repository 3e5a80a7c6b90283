#include "shell/fields/PadInput.h"

#include "core/phone/PhoneNumber.h"
#include "engine/base/Digits.h"
#include "engine/data/Localization.h"

namespace shell {
namespace {

const Component::Known<PadInput> known;
}  // namespace

void PadInput::OnCreate() {
  input->Changed.Subscribe(this, &PadInput::OnWritten);
  input->Tapped.Subscribe(this, &PadInput::Open);  // it may have gone while he was still writing here
}

bool PadInput::IsOpen() const {
  const auto* pad = UniversalNumericPad::Instance();
  return pad && pad->IsOpenFor(this);
}

void PadInput::OnFrame() {
  bool isFocused = input->IsFocused();
  if (std::exchange(wasFocused, isFocused) != isFocused && isFocused) Open();
}

void PadInput::Open() {
  auto* pad = UniversalNumericPad::Instance();
  if (!pad || IsOpen()) return;
  bool isPhone = type == NumericPadInputType::Phone;
  pad->Open(this, {.type = type,
                   .title = Term(title),
                   .value = OnlyDigits(input->GetText()),
                   .charLimit = isPhone ? static_cast<int>(PhoneFormatHelper::FormatLength()) : limit,
                   .onChange =
                       [this](const std::string& value) {
                         isTelling = true;
                         input->SetText(value);
                         isTelling = false;
                       },
                   .onContinue = [this] { Continued.Raise(); },
                   .isKeysOnly = true});
}

// Keys of a keyboard count as well.
void PadInput::OnWritten(std::string) {
  if (IsOpen() && !isTelling) UniversalNumericPad::Instance()->SetValue(OnlyDigits(input->GetText()), true);
}

void PadInput::Close() {
  if (IsOpen()) UniversalNumericPad::Instance()->Close();
}

}  // namespace shell
