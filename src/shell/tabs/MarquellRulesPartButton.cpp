/*
 * Gives a tab button its two looks: Select stores the state and derives height, font size, color
 * and decorations from it. A click on the inner button goes out as Click, with the index that Init
 * was given.
 */
#include "shell/tabs/MarquellRulesPartButton.h"

namespace shell {
namespace {
const Component::Known<MarquellRulesPartButton> known;
}

void MarquellRulesPartButton::Init(int index, bool needDeselect) {
  ownIndex = index;
  if (Button()) Button()->Clicked.Subscribe(this, &MarquellRulesPartButton::OnClicked);
  if (needDeselect) Select(false);
}

void MarquellRulesPartButton::Select(bool selected) {
  isSelected = selected;
  if (!solid && Button()) {
    Object* plate = Button()->Host();
    plate->SetSize({plate->Size().x, selected ? selectorHeightSelected : selectorHeightNormal});
  }
  if (subButtonEnabledBack) subButtonEnabledBack->SetActive(!selected);
  // One size of 0 is enough to leave the font alone in both states.
  if (text && fontSizeNormal != 0 && fontSizeSelected != 0)
    text->SetFontSize(selected ? fontSizeSelected : fontSizeNormal);
  // OnTheme picks the color by isSelected, so the state has to be stored before this call.
  OnTheme();
  for (TweenAnimation* decoration : {dotObj.Get(), objLine.Get()}) {
    if (!decoration) continue;
    if (selected) decoration->Play("select");
    else decoration->PlayBackwards("select");
  }
}

void MarquellRulesPartButton::SetText(const std::string& value) {
  if (text) text->SetText(value);
}

void MarquellRulesPartButton::OnTheme() {
  Paint(text, IsNight() ? (isSelected ? selectedColorNight : deselectedColorNight)
                        : (isSelected ? selectedColor : deselectedColor));
}

}  // namespace shell
