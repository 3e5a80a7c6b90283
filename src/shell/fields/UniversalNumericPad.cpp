/*
 * Runs one numeric keypad that slides in for whichever owner opens it. Open replaces the former
 * owner's callbacks and settings, then shows the pad. Its keys arrive in Press, those of a
 * keyboard in OnTyped and OnKey, where an amount is read by ReadSum as a whole. inputValue holds
 * the number itself, written the text it was read from, and isUserInput tells whether the next key
 * adds to the value or may replace it. With onKey set, keys go to the owner and leave the value
 * alone.
 */
#include "shell/fields/UniversalNumericPad.h"

#include "core/phone/PhoneNumber.h"
#include "engine/base/Decimal.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/device/Clipboard.h"
#include "engine/device/Display.h"
#include "engine/ui/Settling.h"
#include "engine/ui/Stage.h"
#include "engine/ui/Touch.h"
#include "services/text/NumberFormatHelper.h"
#include "shell/fields/ReadSum.h"

namespace shell {
namespace {
const Component::Known<NumericPadKey> key;
const Component::Known<UniversalNumericPad> pad;

Ref<UniversalNumericPad> instance;
constexpr int fractionDigits = 2;
}  // namespace

void NumericPadKey::AddListener(std::function<void(NumericPadKeyType)> onClick) {
  if (Button* own = NumButton()) own->Clicked.Subscribe(this, &NumericPadKey::OnClick);
  Pressed.Subscribe(this, std::move(onClick));
}

void NumericPadKey::RemoveAllListener() { Pressed.Clear(); }

// ---- who needs a number

UniversalNumericPad* UniversalNumericPad::Instance() { return instance; }

// The order counts: the former owner's subscriptions go first, also when the same owner opens
// again, or each callback would come twice. Type, bounds, validator and caption are set before the
// value, because SetValue uses them to format, check and label it.
void UniversalNumericPad::Open(Owner* owner, Options options) {
  if (Owner* before = asker.Get()) {
    InputValueChanged.Drop(before);
    MainButtonClicked.Drop(before);
    CloseClicked.Drop(before);
  }
  asker = owner->GetHandle();
  SetInputType(options.type);
  SetMaxMinInputValue(options.min, options.max, options.charLimit);
  SetCustomValidator(std::move(options.isValid));
  SetTitle(options.title);
  caption = std::move(options.caption);
  bool isWhole = options.type == NumericPadInputType::Integer;  // the last deposit may have had cents
  SetValue(isWhole ? options.value.substr(0, options.value.find('.')) : options.value, true);
  if (options.onChange) InputValueChanged.Subscribe(owner, std::move(options.onChange));
  if (options.onContinue) MainButtonClicked.Subscribe(owner, std::move(options.onContinue));
  if (options.onClose) CloseClicked.Subscribe(owner, std::move(options.onClose));
  writes = std::move(options.onKey);
  ShowKeysOnly(writes != nullptr);
  ShowNumericPad(true);
  TakeKeyboard();  // at once: his first digit may come in the same frame
  Dim(options.isAlone);
}

// A keyboard's keys are for it, unless he writes elsewhere: the button that has opened it doesn't want them.
void UniversalNumericPad::TakeKeyboard() {
  // This runs in each late frame while the pad is wanted, so it gets the keyboard back once
  // nothing that takes typing is selected.
  const Object* selected = Touch::Current().Selected();
  if (!(selected && selected->Get<ITyping>())) Touch::Current().Select(Host());
}

void UniversalNumericPad::Close() {
  if (isWanted) ShowNumericPad(false);
}

void UniversalNumericPad::OnCreate() { instance = this; }

void UniversalNumericPad::OnStart() {
  for (const auto& one : numericPadKeys)
    if (one) one->AddListener([this](NumericPadKeyType type) { Press(type); });
  if (backButton) backButton->Clicked.Subscribe(this, &UniversalNumericPad::Back);
  if (continueButton) continueButton->Clicked.Subscribe(this, &UniversalNumericPad::Continue);
  if (sumButton) sumButton->Clicked.Subscribe(this, &UniversalNumericPad::Mark);
  if (auto* beside = shade ? shade->Get<Button>() : nullptr)
    beside->Clicked.Subscribe(this, &UniversalNumericPad::Back);
  // Open may have come before this: then isWanted is set, and the pad must stay.
  if (!isWanted) DeactivateFast();
  SetInputType(inputType);
  SetContinueButton(ValidateInput(inputValue));
}

// Closes when its owner is gone, and follows the screen when that is turned.
void UniversalNumericPad::OnLateFrame() {
  if (!isWanted) return;
  // An empty handle means that Open has never been called: a pad shown by ShowNumericPad alone has
  // no owner to lose.
  if (asker != Handle() && !asker.Get()) return ShowNumericPad(false);
  TakeKeyboard();
  // While the slide runs the panel's place belongs to it; afterwards it is set anew each frame,
  // since ShownPlace and Sunk depend on how the screen is held.
  if (!showTween.IsAlive()) panel->SetPosition({ShownPlace(), -Sunk()});
  ShowMark();
}

void UniversalNumericPad::SetInputType(NumericPadInputType type) {
  inputType = type;
  bool hasPoint = type == NumericPadInputType::Decimal;
  if (!pointButton) return;
  pointButton->SetInteractable(hasPoint);
  if (auto* group = pointButton->Get<CanvasGroup>()) group->SetAlpha(hasPoint ? 1 : 0);
}

void UniversalNumericPad::SetMaxMinInputValue(engine::Decimal minValue, std::optional<engine::Decimal> maxValue,
                                              int charLimitValue) {
  minValueInput = minValue;
  maxValueInput = maxValue;
  charLimit = charLimitValue;
}

void UniversalNumericPad::SetTitle(const std::string& text) {
  if (title) title->SetText(text);
}

// ---- the value

void UniversalNumericPad::SetValue(const std::string& value, bool withoutNotification) {
  inputValue = written = value;
  isUserInput = false;
  if (amountText) amountText->SetText(inputType == NumericPadInputType::Phone ? FormattedAmountText(value) : value);
  SetContinueButton(ValidateInput(value));
  if (!withoutNotification) InputValueChanged.Raise(value);
}

void UniversalNumericPad::SetValue(const engine::Decimal& amount, bool withoutNotification) {
  // Types other than Decimal lose the fraction without rounding: 12.99 gives 12.
  Decimal exact = inputType == NumericPadInputType::Decimal ? amount.Trimmed() : amount.Rounded(0, Rounding::Truncate);
  inputValue = written = exact.Text();
  isUserInput = false;
  Changed(!withoutNotification);
}

void UniversalNumericPad::ClearInputValue() {
  inputValue.clear();
  written.clear();
  if (amountText) amountText->SetText("");
  InputValueChanged.Raise("");
  SetContinueButton(false);
}

void UniversalNumericPad::Changed(bool tells) {
  // The listeners come first: if one of them sets another value, the lines below show and check
  // that one.
  if (tells) InputValueChanged.Raise(inputValue);
  if (amountText) amountText->SetText(FormattedAmountText(inputValue));
  SetContinueButton(ValidateInput(inputValue));
}

std::string UniversalNumericPad::FormattedAmountText(const std::string& value) const {
  if (inputType == NumericPadInputType::Phone) return PhoneFormatHelper::GetFormattedNumber(value);
  if (inputType != NumericPadInputType::Integer) return value;
  return NumberFormatHelper::Instance().GetCurrencyFormat(engine::Decimal::Parse(value).value_or(engine::Decimal()));
}

// Custom asks its validator in place of the length, Phone asks PhoneFormatHelper alone, and an
// amount must lie within the bounds, ends included, before its validator is asked. With min 5 and
// max 500, "5" and "500" pass and "501" doesn't.
bool UniversalNumericPad::ValidateInput(const std::string& value) const {
  if (value.empty()) return false;
  bool isWhole = charLimit == 0 || TextLength(value) == static_cast<size_t>(charLimit);
  if (inputType == NumericPadInputType::Custom) return customValidator ? customValidator(value) : isWhole;
  if (inputType == NumericPadInputType::Phone)
    return PhoneFormatHelper::IsCodeValid(PhoneFormatHelper::GetPhoneNumber(value));
  auto amount = engine::Decimal::Parse(value.ends_with('.') ? value + "0" : value);
  if (!amount || (inputType == NumericPadInputType::Integer && !amount->IsWhole())) {
    MQLogger::LogError("Can't parse inputValue - " + value);
    return false;
  }
  bool isWithin = *amount >= minValueInput && (!maxValueInput || *amount <= *maxValueInput);
  return isWithin && (!customValidator || customValidator(value));
}

void UniversalNumericPad::SetContinueButton(bool valid) {
  if (continueText) continueText->SetText(caption && valid ? caption(inputValue) : Term("Continue"));
  if (continueButton) continueButton->SetInteractable(valid);
  if (amountLook) amountLook->SetLook(IsAmount() && !valid ? "error" : "text");
}

// ---- keys

void UniversalNumericPad::OnTyped(const std::string& typed) {
  if (!IsAmount() || writes) {
    for (char one : typed)
      if (IsDigit(one)) Press(static_cast<NumericPadKeyType>(one - '0'));
    return;
  }
  // One character at a time, so that a refused one is dropped alone and the rest still counts.
  // Over a marked "50", "12" is written as "1" and then "12", since the first digit takes the mark
  // away.
  for (const std::string& one : Characters(typed)) Write((IsMarked() ? "" : written) + one);
}

void UniversalNumericPad::OnKey(const KeyPress& press) {
  if (press.key == "Backspace" || press.key == "Delete") return Press(NumericPadKeyType::delete_);
  if (!IsAmount() || writes) return;
  if (press.control && press.key == "A") Mark();
  if (press.control && press.key == "V") Paste(ReadClipboard());
  // A held key repeats, and a question may lie over the button.
  if (press.key == "Return" && Touch::Current().WasKeyPressed(press.key) && IsInReach(continueButton->Host()))
    continueButton->Click();
}

// The whole is read anew with each key: only the last digit of "1,500" tells what the comma means. A digit too many
// isn't taken.
void UniversalNumericPad::Write(const std::string& all) {
  const auto sum = ReadSum(all, inputType == NumericPadInputType::Decimal);
  if (!sum) return;
  // The limit holds only for a sum that grows at its end. Where the comma groups thousands, "1,50"
  // reads as "1.50" and one more zero makes it "1500": that is another sum, and passes.
  const bool adds = !IsMarked() && sum->size() > inputValue.size() && sum->starts_with(inputValue);
  if (adds && !TakesMore(sum->ends_with('.'))) return;
  TakeSum(all, *sum);
}

// What is no sum empties the field: the one that stood there mustn't be taken for it.
void UniversalNumericPad::Paste(const std::string& copied) {
  const auto sum = ReadSum(copied, inputType == NumericPadInputType::Decimal);
  // The copied text itself is kept in written, so typing can go on from it: in a Decimal, "2,000"
  // and then ".5" give "2000.5".
  TakeSum(sum ? copied : "", sum.value_or(""));
}

void UniversalNumericPad::TakeSum(const std::string& all, const std::string& sum) {
  // written changes even if the sum doesn't: after "2,000" another comma may leave 2000 as it is,
  // but the digits that follow need it.
  written = all;
  isUserInput = true;
  if (std::exchange(inputValue, sum) != sum) Changed();
}

void UniversalNumericPad::Mark() {
  if (IsAmount()) isUserInput = false;
}

void UniversalNumericPad::ShowMark() {
  if (!mark) return;
  mark->SetActive(IsMarked() && !isKeysOnly);
  if (!mark->IsActive()) return;
  const TextLayout& layout = amountText->SetLayout();
  const Area from = layout.CaretAt(0), to = layout.CaretAt(layout.Characters());
  mark->SetOffsets(from.min, {to.min.x, from.min.y + from.size.y});
}

void UniversalNumericPad::Press(NumericPadKeyType pressed) {
  if (writes) return writes(pressed);
  if (IsAmount()) PressInNumber(pressed);
  else PressInText(pressed);
  written = inputValue;
  isUserInput = true;  // also when a listener has set the value anew
}

void UniversalNumericPad::PressInNumber(NumericPadKeyType pressed) {
  bool isDecimal = inputType == NumericPadInputType::Decimal, isPoint = pressed == NumericPadKeyType::point;
  if (isPoint && !isDecimal) return;
  bool isNew = !isUserInput && clearBeforeInput;  // it takes the place of the sum that stood there
  // A lone zero gives way to a digit, so "0" and 5 make "5", but it stays before a point: "0.".
  // Deleting a marked sum empties the whole field.
  if (isNew || (inputValue == "0" && !isPoint)) inputValue.clear();
  if (pressed == NumericPadKeyType::delete_) {
    if (!inputValue.empty()) inputValue.pop_back();
    return Changed();
  }
  if (isPoint && inputValue.empty()) inputValue = "0";
  size_t point = inputValue.find('.');
  // In "1.2" the difference is 3 - 1 = 2 and another digit fits; in "1.25" it is 3, and none does.
  if (point != inputValue.npos && (isPoint || inputValue.size() - point > fractionDigits)) return;
  if (!TakesMore(isPoint)) return;
  inputValue += isPoint ? '.' : static_cast<char>('0' + static_cast<int>(pressed));
  Changed();
}

// One digit more than the highest amount has: who types too much sees it, and isn't left with less than he meant.
bool UniversalNumericPad::TakesMore(bool isPoint) const {
  if (!maxValueInput) return charLimit <= 0 || inputValue.size() < static_cast<size_t>(charLimit);
  // With a maximum of 500 this is 3 + 1 = 4, so "5000" can still be typed; a point makes it 7,
  // enough for "5000.25". charLimit counts only where there is no maximum.
  size_t longest = maxValueInput->Rounded(0, Rounding::Truncate).Text().size() + 1;
  if (isPoint || inputValue.find('.') != inputValue.npos) longest += 1 + fractionDigits;
  return inputValue.size() < longest;
}

void UniversalNumericPad::PressInText(NumericPadKeyType pressed) {
  if (pressed == NumericPadKeyType::point) return;
  if (pressed == NumericPadKeyType::delete_) {
    if (inputValue.empty()) return;
    inputValue.pop_back();
  } else {
    bool isWhole = charLimit > 0 && inputValue.size() >= static_cast<size_t>(charLimit);
    // A full code that he typed takes no more digits. One that SetValue put there gives way: with
    // a limit of 4, "1234" and the key 7 make "7".
    if (isWhole && isUserInput) return;
    if (isWhole) inputValue.clear();                                            // it stood there, and was refused
    if (charLimit <= 0 && inputValue.starts_with('0')) inputValue.erase(0, 1);  // a number of any length, no code
    inputValue += static_cast<char>('0' + static_cast<int>(pressed));
  }
  Changed();
}

void UniversalNumericPad::Continue() {
  if (inputValue.empty() || (IsAmount() && !ValidateInput(inputValue))) return;
  MainButtonClicked.Raise();
}

void UniversalNumericPad::Back() {
  // The pad goes first: if a listener opened it again from CloseClicked, hiding it afterwards
  // would close it at once.
  ShowNumericPad(false);
  CloseClicked.Raise();
}

bool UniversalNumericPad::PutAway() {
  if (!isWanted || !IsInReach(backButton->Host())) return false;
  Back();
  return true;
}

// ---- coming and going

void UniversalNumericPad::ShowNumericPad(bool show, std::function<void()> callback) {
  isUserInput = false;
  isWanted = show;
  if (!show) Dim(false);
  if (!show && Touch::Current().Selected() == Host()) Touch::Current().Select(nullptr);
  // The old slide must end before the canvas is switched on: a closing that ran to its end would
  // switch it off under a pad just opened. isWanted changes at once, isActive only when the slide
  // is over.
  showTween.Kill();
  if (show && canvas) canvas->SetEnabled(true);
  showTween = MoveXTo(panel, show ? ShownPlace() : -leftOffset, durationNumericPad);
  showTween.SetEase(Ease::OutQuad);
  showTween.OnComplete([this, show, callback = std::move(callback)] {
    if (!show && canvas) canvas->SetEnabled(false);
    isActive = show;
    if (callback) callback();
  });
}

float UniversalNumericPad::CoveredBelow() const {
  bool isBelow = canvas && canvas->IsEnabled() && Display::Shared().IsPortrait();
  constexpr float rim = 12;  // between it and what stands above
  float spared = isKeysOnly ? amountText->Host()->Parent()->Size().y + Sunk() : 0;
  // The share that has slid in scales the height: a panel 400 high covers 412 when it has arrived
  // and 206 halfway. With keys only, a line of 50 and 76 sunk leave 286.
  return isBelow ? (panel->Size().y + rim - spared) * Clamp01(panel->Rect().position.x / ShownPlace()) : 0;
}

// Lying, a camera may take the screen's left edge: only the panel's ground reaches under it.
float UniversalNumericPad::ShownPlace() const {
  const Display& display = Display::Shared();
  return panel->Size().x + (display.IsPortrait() ? 0 : display.safeMargins.left / Stage::Current().Scale());
}

void UniversalNumericPad::Dim(bool on) {
  if (!shade) return;
  shade->SetBlocksRaycasts(on);
  shadeTween.Kill();
  shadeTween = FadeTo(shade, on ? 1 : 0, durationNumericPad);
}

// The title takes the place of the line, and on a phone that stands the keys that of the button.
void UniversalNumericPad::ShowKeysOnly(bool on) {
  // The moves below are relative, so they may be made only when the mode changes; a second Open
  // would shift the parts again.
  if (std::exchange(isKeysOnly, on) == on || !shape) return;
  Object* line = amountText->Host()->Parent();
  line->SetActive(!on);
  continueButton->Host()->SetActive(!on);
  Vec2 down{0, (on ? -1 : 1) * (line->Size().y + 6)};
  for (Object* one : {title->Host(), backButton->Host()}) one->SetPosition(one->Rect().position + down);
  shape->SetRectSize(shape->Rect().size + down);
  shape->SetPosition(shape->Rect().position + down / 2);
  panel->SetPosition({panel->Rect().position.x, -Sunk()});
}

float UniversalNumericPad::Sunk() const {
  return isKeysOnly && Display::Shared().IsPortrait() ? continueButton->Host()->Rect().size.y + 16 : 0;
}

void UniversalNumericPad::DeactivateFast() {
  // Leaves what a finished closing leaves, but at once and without a callback. The slide is killed
  // first, or it would go on moving the panel.
  showTween.Kill();
  Dim(false);
  panel->SetPosition({-leftOffset, panel->Rect().position.y});
  if (canvas) canvas->SetEnabled(false);
  isActive = isWanted = false;
}

}  // namespace shell
