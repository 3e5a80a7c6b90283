#include "shell/fields/PadInput.h"

#include "core/phone/PhoneNumber.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/device/Display.h"
#include "engine/ui/CanvasGroup.h"

namespace shell {
namespace {

const Component::Known<PadInput> known;

std::string DigitsOf(std::string text) {
  std::erase_if(text, [](char c) { return !IsDigit(c); });
  return text;
}

// Stands clear of the keypad: above it while the phone stands, and in the middle of the room beside it while it lies.
// Data: "behind" (what the pad would half cover, gone meanwhile).
class ClearOfPad : public Component {
 public:
  void OnFrame() override {
    const auto* pad = UniversalNumericPad::Instance();
    constexpr float gap = 24;
    bool isUpright = Display::Shared().IsPortrait(), isBeside = !isUpright && pad && pad->IsActive();
    if (std::exchange(wasUpright, isUpright) != isUpright) return void(moved = {});  // all is laid out anew
    Area home = Host()->LocalArea();
    const Object* page = Host()->Parent();
    Vec2 corner = page->ToLocal(Host()->World()(home.min)) - page->LocalArea().min - moved;
    Vec2 wanted;
    if (isUpright && pad) wanted.y = std::max(0.0f, pad->CoveredBelow() - corner.y);
    if (isBeside) {
      float room = page->LocalArea().size.x - pad->Width() - home.size.x;
      wanted.x = pad->Width() + std::max(gap, room / 2) - corner.x;
    }
    float step = std::min(1.0f, 14 * Time().delta);
    gone += ((wanted.x != 0 || wanted.y != 0 ? 1.0f : 0.0f) - gone) * step;
    if (behind) behind->SetAlpha(1 - gone);
    Vec2 next{std::lerp(moved.x, wanted.x, step), wanted.y};
    Host()->SetPosition(Host()->Rect().position + next - moved);
    moved = next;
  }

 private:
  Ref<CanvasGroup> behind = field("behind");
  Vec2 moved;
  float gone = 0;
  bool wasUpright = Display::Shared().IsPortrait();
};
const Component::Known<ClearOfPad> clear;

}  // namespace

void PadInput::OnCreate() { input->Changed.Subscribe(this, &PadInput::OnWritten); }

void PadInput::OnFrame() {
  bool isFocused = input->IsFocused();
  if (std::exchange(wasFocused, isFocused) != isFocused && isFocused) Open();
}

void PadInput::Open() {
  auto* pad = UniversalNumericPad::Instance();
  if (!pad || isOpen) return;
  isOpen = true;
  bool isPhone = type == NumericPadInputType::Phone;
  pad->Open(this, {.type = type,
                   .title = Term(title),
                   .value = DigitsOf(input->GetText()),
                   .charLimit = isPhone ? static_cast<int>(PhoneFormatHelper::FormatLength()) : limit,
                   .onChange =
                       [this](const std::string& value) {
                         isTelling = true;
                         input->SetText(value);
                         isTelling = false;
                       },
                   .onContinue = [this] { Continued.Raise(); },
                   .onClose = [this] { isOpen = false; },
                   .isKeysOnly = true});
}

// Keys of a keyboard count as well.
void PadInput::OnWritten(std::string) {
  auto* pad = UniversalNumericPad::Instance();
  if (isOpen && !isTelling && pad) pad->SetValue(DigitsOf(input->GetText()), true);
}

void PadInput::Close() {
  if (std::exchange(isOpen, false) && UniversalNumericPad::Instance()) UniversalNumericPad::Instance()->Close();
}

}  // namespace shell
