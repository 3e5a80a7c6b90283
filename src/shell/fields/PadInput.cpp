/*
 * Opens the shared keypad when the input gains focus or is tapped, passes digits and deletions on
 * to the input, and closes the pad if it is still open for this component.
 */
#include "shell/fields/PadInput.h"

#include "engine/data/Localization.h"

namespace shell {
namespace {

const Component::Known<PadInput> known;
}  // namespace

void PadInput::OnCreate() {
  input->Tapped.Subscribe(this, &PadInput::Open);  // it may have gone while he was still writing here
}

bool PadInput::IsOpen() const {
  const auto* pad = UniversalNumericPad::Instance();
  return pad && pad->IsOpenFor(this);
}

void PadInput::OnFrame() {
  bool isFocused = input->IsFocused();
  // The old state is swapped for the new one, so only the frame in which focus arrives opens the
  // pad; closed by hand, it stays closed until the next tap or focus.
  if (std::exchange(wasFocused, isFocused) != isFocused && isFocused) Open();
}

void PadInput::Open() {
  auto* pad = UniversalNumericPad::Instance();
  if (!pad || IsOpen()) return;
  pad->Open(this, {.title = Term(title), .onKey = WhileAlive(this, [this](NumericPadKeyType key) { OnKey(key); })});
}

void PadInput::OnKey(NumericPadKeyType key) {
  if (!input->IsFocused()) {  // he has tapped beside the keys
    const int caret = input->GetCaret();
    input->Activate();
    input->SetCaret(caret);
  }
  if (key == NumericPadKeyType::delete_) input->OnKey({"Backspace"});
  else if (key != NumericPadKeyType::point) input->OnTyped(std::to_string(static_cast<int>(key)));
}

void PadInput::Close() {
  if (IsOpen()) UniversalNumericPad::Instance()->Close();
}

}  // namespace shell
