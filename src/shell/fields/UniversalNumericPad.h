#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Decimal.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Pointer.h"
#include "services/theme/Themed.h"
#include "shell/fields/NumericPadKey.h"
#include "shell/widgets/ButtonStates.h"

namespace shell {

NAMED_ENUM(NumericPadInputType, Custom = 0, Integer = 1, Decimal = 2, Phone = 3)

// One keypad for the whole client (`shell/NumericPad` in the main scene). A page that needs a number opens it:
//   UniversalNumericPad::Instance()->Open(
//       this, {.title = "Amount", .min = 5, .max = 500, .onContinue = [this] { Pay(); }});
// Its callbacks come until the pad closes, another page opens it, or the owner (`this`) is gone.
class UniversalNumericPad : public Component, public ITyping {
 public:
  struct Options {
    NumericPadInputType type = NumericPadInputType::Custom;
    std::string title = {}, value = {};
    engine::Decimal min = {};
    std::optional<engine::Decimal> max = {};
    int charLimit = 9;                                     // 0: none
    std::function<bool(const std::string&)> isValid = {};  // besides the bounds; Custom without it: the full length
    std::function<void(const std::string&)> onChange = {};
    std::function<void()> onContinue = {}, onClose = {};
    std::function<std::string(const std::string&)> caption = {};  // what "continue" does with the value
    bool isAlone = false;                               // everything beside it is dim, and a tap there closes it
    std::function<void(NumericPadKeyType)> onKey = {};  // keys only: whoever asks writes, and has what goes on
  };
  void Open(Owner* owner, Options options);
  bool IsOpenFor(const Owner* owner) const { return isWanted && asker == owner->GetHandle(); }
  void Close();

  static UniversalNumericPad* Instance();
  void OnCreate() override;
  void OnStart() override;
  void OnLateFrame() override;
  void OnDestroy() override { showTween.Kill(); }
  void OnTyped(const std::string& typed) override;
  void OnKey(const KeyPress& press) override;

  // ---- what `Open` does, step by step
  NumericPadInputType InputType() const { return inputType; }
  void SetInputType(NumericPadInputType type);
  void SetMaxMinInputValue(engine::Decimal minValue, std::optional<engine::Decimal> maxValue, int charLimitValue);
  void SetCustomValidator(std::function<bool(const std::string&)> validator) { customValidator = std::move(validator); }
  void SetValue(const std::string& value, bool withoutNotification = false);
  void SetValue(const engine::Decimal& amount, bool withoutNotification = false);
  void ClearInputValue();
  void SetTitle(const std::string& text);
  void ShowNumericPad(bool show, std::function<void()> callback = {});
  void DeactivateFast();
  const std::string& InputValue() const { return inputValue; }
  bool IsActive() const { return isActive; }    // it has arrived
  float Width() const { return ShownPlace(); }  // that it takes of a screen that lies
  float CoveredBelow() const;  // how high a page is hidden at its foot: only a screen that stands has the pad there

  Event<std::string> InputValueChanged;
  Event<> MainButtonClicked;  // "continue", with a value that may be used
  Event<> CloseClicked;

  // As if that key had been pressed, for those who speak or type.
  void Press(NumericPadKeyType key);
  void Continue();
  void Back();
  bool PutAway();  // does that if a finger could: false if it isn't open, or something lies over it

  bool ValidateInput(const std::string& value) const;
  std::string FormattedAmountText(const std::string& value) const;

 private:
  void PressInNumber(NumericPadKeyType key);
  void PressInText(NumericPadKeyType key);
  void Write(const std::string& all);
  void Paste(const std::string& copied);
  void TakeSum(const std::string& all, const std::string& sum);
  bool TakesMore(bool isPoint) const;
  bool IsAmount() const {
    return inputType == NumericPadInputType::Integer || inputType == NumericPadInputType::Decimal;
  }
  bool IsMarked() const { return IsAmount() && !isUserInput && clearBeforeInput && !inputValue.empty(); }
  void Mark();  // the next key takes the place of the sum
  void ShowMark();
  void Changed(bool tells = true);
  void SetContinueButton(bool valid);
  void Dim(bool on);
  void TakeKeyboard();
  void ShowKeysOnly(bool on);
  float Sunk() const;  // below the screen's edge, where it has nothing to show
  float ShownPlace() const;

  Ref<Canvas> canvas = field("canvas");
  Ref<Text> title = field("title"), amountText = field("amountText");
  Ref<Text> continueText = field("continueText");
  Ref<CanvasGroup> shade = field("shade");
  Ref<Themed> amountLook = field("amountLook");
  Ref<Object> panel = field("rectTransform"), shape = field("shape"), mark = field("mark");
  std::vector<Ref<NumericPadKey>> numericPadKeys = field("numericPadKeys");
  Ref<Button> backButton = field("backButton"), continueButton = field("continueButton"),
              pointButton = field("pointButton"), sumButton = field("sumButton");
  float durationNumericPad = field("durationNumericPad", 0.25f), leftOffset = field("leftOffset", 200.0f);
  int charLimit = field("charLimit", 9);
  bool clearBeforeInput = field("clearBeforeInput", false);

  NumericPadInputType inputType = field("inputType", NumericPadInputType::Custom);
  engine::Decimal minValueInput;
  std::optional<engine::Decimal> maxValueInput;
  std::string inputValue;
  std::string written;  // all that he has typed since the sum began, or what a key of the pad has left
  std::function<bool(const std::string&)> customValidator;
  std::function<std::string(const std::string&)> caption;
  std::function<void(NumericPadKeyType)> writes;
  Handle asker;  // whose wish is shown
  bool isUserInput = false, isActive = false, isWanted = false, isKeysOnly = false;
  Tween showTween, shadeTween;
};

}  // namespace shell
