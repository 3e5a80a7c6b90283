#include "engine/device/Display.h"
#include "shell/tabs/MarquellRulesPartButton.h"

namespace shell {

// On a row of tabs: while the screen stands, one part shows at a time; lying, all of them stand side by side.
class PortraitTabs : public Component {
 public:
  void OnCreate() override {
    buttons = GetAllBelow<MarquellRulesPartButton>(Inactive::Include);
    for (size_t i = 0; i < buttons.size(); ++i) buttons[i]->Init(static_cast<int>(i), true);
    for (auto* button : buttons) button->Click.Subscribe(this, &PortraitTabs::Select);
    Display::Shared().Changed.Subscribe(this, &PortraitTabs::Show);
    Show();
  }

 private:
  void Select(int index) {
    selected = static_cast<size_t>(index);
    Show();
  }
  void Show() {
    bool one = Display::Shared().IsPortrait();
    for (size_t i = 0; i < parts.size(); ++i) {
      parts[i]->SetActive(!one || i == selected);
      buttons[i]->Select(i == selected);
    }
  }

  std::vector<Ref<Object>> parts = field("parts");
  std::vector<MarquellRulesPartButton*> buttons;
  size_t selected = 0;
};

namespace {
const Component::Known<PortraitTabs> known;
}

}  // namespace shell
