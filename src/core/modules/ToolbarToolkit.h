#pragma once
#include "engine/base/Event.h"

namespace core {

// A row of buttons of which one is marked. T is a button with `AddStyleSheet`, `EnableStyle(name, on)` and `Clicked`.
template <class T>
class ToolbarToolkit : public Owner {
 public:
  ToolbarToolkit(std::string styleSheet, std::string styleName)
      : styleSheet(std::move(styleSheet)), styleName(std::move(styleName)) {}

  void AddButton(T* button) {
    int index = static_cast<int>(buttons.size());
    buttons.push_back(button);
    button->AddStyleSheet(styleSheet);
    if (index == 0) button->EnableStyle(styleName, true);
    button->Clicked.Subscribe(this, [this, index, button] {
      for (T* one : buttons) one->EnableStyle(styleName, one == button);
      OnButtonClicked.Raise(index, button);
    });
  }
  Event<int, T*> OnButtonClicked;

 private:
  std::vector<T*> buttons;
  std::string styleSheet, styleName;
};

}  // namespace core
