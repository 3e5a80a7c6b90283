#pragma once
#include <functional>

#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

namespace shell {

NAMED_ENUM(NumericPadKeyType, zero = 0, one = 1, two = 2, three = 3, four = 4, five = 5, six = 6, seven = 7, eight = 8,
           nine = 9, delete_ = 10, point = 11)

// A key of a pad. "key": 0 to 9, 10 deletes, 11 is the point.
class NumericPadKey : public Component {
 public:
  void AddListener(std::function<void(NumericPadKeyType)> onClick);
  void RemoveAllListener();

  Button* NumButton() const { return button ? button.Get() : Get<Button>(); }
  Text* NumBtnText() const { return text; }

 private:
  void OnClick() { Pressed.Raise(key); }
  Event<NumericPadKeyType> Pressed;
  NumericPadKeyType key = field("key", NumericPadKeyType::zero);
  Ref<Button> button = field("button");
  Ref<Text> text = field("text");
};

}  // namespace shell
