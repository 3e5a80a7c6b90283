#include <algorithm>

#include "engine/base/Text.h"
#include "engine/draw/TextLayout.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Layout.h"

namespace shell {

// Beside an InputField: `grows` is as wide as what is written there, between "minInputWidth" and "maxInputWidth". A
// text of more than "symbolsAmount" characters leaves it as it is. "offsetText": what stands free around the text, with
// room for the next character.
class InputFieldExtension : public Component {
 public:
  void OnStart() override {
    input = Get<InputField>();
    input->Changed.Subscribe(this, &InputFieldExtension::Fit);
    Fit(input->GetText());
  }

 private:
  void Fit(std::string text) {
    if (!grows || static_cast<int>(TextLength(text)) > symbolsAmount) return;
    float wanted = TextLayout::Measure(text, input->Label()->Settings()).x + offsetText;
    float width = std::clamp(wanted, minInputWidth, maxInputWidth);
    if (width == grows->Size().x) return;
    grows->SetSize({width, grows->Size().y});
    layout::Refresh(grows);
    int caret = input->GetCaret();  // Going back to the start makes the field show all that fits into the new width.
    input->SetCaret(0);
    input->SetCaret(caret);
  }

  Ref<Object> grows = field("grows");
  float minInputWidth = field("minInputWidth", 100.0f), maxInputWidth = field("maxInputWidth", 1000.0f);
  float offsetText = field("offsetText", 64.0f);
  int symbolsAmount = field("symbolsAmount", 1000);
  Ref<InputField> input;
};

namespace {
const Component::Known<InputFieldExtension> known;
}

}  // namespace shell
