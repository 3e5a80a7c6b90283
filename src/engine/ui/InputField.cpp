/*
 * A line of text the player can edit. Typed, pasted and deleted characters go through Replace,
 * which filters them, lets the optional `shape` function rewrite the result, and hands it to Take;
 * text set by code goes through Write instead. Both end in Show, which brings placeholder, label
 * and caret up to date, and then tell the listeners. The caret and anchor count characters, not
 * bytes, and the selection lies between them. Focus begins in Activate and ends in Deactivate,
 * which also reports the end of editing.
 */
#include "engine/ui/InputField.h"

#include "engine/base/Text.h"
#include "engine/device/Clipboard.h"
#include "engine/motion/Tween.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Settling.h"
#include "engine/ui/Touch.h"

namespace engine {

// The mark where the next character goes, and what is selected. Lies over the label.
class Caret : public Graphic {
 public:
  // These areas are measured from the corner of the caret's rectangle, which Paint adds.
  std::vector<Area> selection;
  Area mark;
  bool lit = true;
  Color selectionColor;
  void Paint(Painter& painter, Area area) override {
    for (Area one : selection) painter.Fill({area.min + one.min, one.size}, selectionColor);
    if (lit) painter.Fill({area.min + mark.min, mark.size}, GetColor());
  }
  // It lies over the label, so touches must pass through to the field.
  bool TakesTouchUnasked() const override { return false; }
};

namespace {

const Component::Known<InputField> known;

// A letter is what differs between upper and lower case, which leaves out digits and punctuation.
bool IsLetter(char32_t c) {
  std::string one = FromCodePoints(std::u32string(1, c));
  return Upper(one) != Lower(one);
}

// The player's own characters, without what the form puts between them.
std::string OwnOf(std::u32string_view text) {
  // "ab-12" becomes "AB12", so two texts can be compared whatever separators or case a form has
  // chosen.
  std::u32string own(text);
  std::erase_if(own, [](char32_t c) { return !IsDigit(c) && !IsLetter(c); });
  return Upper(FromCodePoints(own));
}

// Finds the first number from `low` to `high` for which `isSo` is false. It must be true for all numbers before that
// one.
template <class IsSo> int FirstWithout(int low, int high, IsSo isSo) {
  // Halves the range each time. From 0 to 8 with `isSo` true up to 4, it tries 4, 6 and 5 and
  // returns 5. `high` itself is never tried and comes back when all before it are true.
  while (low < high)
    if (int middle = (low + high) / 2; isSo(middle)) low = middle + 1;
    else high = middle;
  return low;
}

KeyboardType KeyboardFor(InputField::Content content) {
  switch (content) {
    case InputField::Content::Whole:
    case InputField::Content::Pin:
      return KeyboardType::Numbers;
    case InputField::Content::Decimal:
      return KeyboardType::Decimal;
    case InputField::Content::Phone:
      return KeyboardType::Phone;
    case InputField::Content::Email:
      return KeyboardType::Email;
    default:
      return KeyboardType::Default;
  }
}

}  // namespace

void InputField::OnCreate() {
  Selectable::OnCreate();
  // The placeholder's own text is passed over, or the player's text would be written into the
  // hint.
  if (!label)
    for (Text* one : GetAllBelow<Text>(Inactive::Include))
      if (!placeholder || !one->Host()->IsBelow(placeholder)) {
        label = one;
        break;
      }
  if (label && text.empty()) text = label->GetText();
}

void InputField::OnEnable() {
  Selectable::OnEnable();
  Show();
  CallLater(this, 0.05f, [this] { Show(); });  // by then it has its size
}

void InputField::OnDisable() {
  Deactivate();
  Selectable::OnDisable();
}

// ---- the text

void InputField::SetText(std::string_view value) { Write(value, true); }
void InputField::SetTextSilently(std::string_view value) { Write(value, false); }

void InputField::Write(std::string_view value, bool tell) {
  // When the form refuses the value, the old text stands in for it.
  const std::string shaped = shape ? shape(std::string(value), value.size()).value_or(text) : std::string(value);
  std::string cut = limit > 0 ? Substring(shaped, 0, static_cast<size_t>(limit)) : shaped;
  if (text == cut) return;
  // What a form takes out or adds before the caret moves it along: the same letters stand behind it.
  std::string behind = Substring(text, static_cast<size_t>(caret));
  text = cut;
  int length = static_cast<int>(TextLength(text));
  // With the caret at 2 in "ABCD", "CD" stands behind it. If the text becomes "AB-CD", the caret
  // moves to 5 - 2 = 3.
  if (!behind.empty() && text.ends_with(behind)) caret = anchor = length - static_cast<int>(TextLength(behind));
  caret = std::min(caret, length);
  anchor = std::min(anchor, length);
  Show();
  if (tell) Tell();
}

void InputField::Tell() {
  // A changed text may be reported as ended once more.
  hasEnded = false;
  onChange.Run(text);
  Changed.Raise(text);
}

void InputField::SetContent(Content value) {
  content = value;
  Show();
}

// `place` is where the character would go, and `around` is the text without the selection it
// replaces.
bool InputField::Accepts(char32_t c, size_t place, std::u32string_view around) const {
  if (c < ' ' || c == 127) return false;
  if (accepts && !accepts(c)) return false;
  switch (content) {
    case Content::Whole:
      return IsDigit(c) || (c == '-' && place == 0);
    case Content::Decimal: {
      bool separator = c == '.' || c == ',';
      // One separator at most: after "1.5" neither a point nor a comma is taken.
      return IsDigit(c) || (c == '-' && place == 0) || (separator && around.find_first_of(U".,") == around.npos);
    }
    case Content::Pin:
      return IsDigit(c);
    case Content::Phone:
      return IsDigit(c) || (c == '+' && place == 0);
    case Content::Letters:
      return IsDigit(c) || IsLetter(c);
    case Content::Name:
      return IsLetter(c) || c == ' ' || c == '-' || c == '\'';
    case Content::Email:
      return c != ' ';
    default:
      return true;
  }
}

// Puts characters in place of the selection, working on a copy, so the field stays as it was
// unless the result is taken.
void InputField::Replace(std::string_view with, bool isPasted) {
  std::u32string all = ToCodePoints(text);
  size_t at = static_cast<size_t>(std::min(caret, anchor));
  all.erase(at, static_cast<size_t>(std::abs(caret - anchor)));
  const size_t left = all.size();
  // Each character is judged with the ones before it already in place. With whole numbers and a
  // limit of 4, "3a45" after "12" gives "1234". With a form the limit waits, since the form may
  // still take characters out.
  for (char32_t c : ToCodePoints(with))
    if ((limit <= 0 || shape || all.size() < static_cast<size_t>(limit)) && Accepts(c, at, all)) all.insert(at++, 1, c);
  // Nothing fitted, so the selected text stays, too.
  if (all.size() == left && !with.empty()) return isPasted ? Refuse() : void();
  if (!shape) return Take(std::move(all), at);

  const std::string before = FromCodePoints(all.substr(0, at));
  const auto shaped = shape(FromCodePoints(all), before.size());
  if (!shaped && with.empty()) return Take(std::move(all), at);  // what he deletes never comes again
  std::u32string now = ToCodePoints(shaped.value_or(""));
  const bool isTooLong = limit > 0 && now.size() > static_cast<size_t>(limit);
  // The player's characters behind the caret must come through the form unharmed; separators and
  // case may change.
  if (shaped && !isTooLong && OwnOf(now).ends_with(OwnOf(all.substr(at)))) {
    // A form grows from its beginning: what stands before the caret looks the same without the rest.
    const size_t place = std::min(TextLength(shape(before, before.size()).value_or("")), now.size());
    // If the form gives back the text that is already there, only the caret moves and no change is
    // told.
    if (now != ToCodePoints(text)) return Take(std::move(now), place);
    return SetCaret(static_cast<int>(place));
  }
  if (isPasted) Refuse();
}

// A pasted text won't do. What stood there mustn't be taken for it.
void InputField::Refuse() {
  if (!shape) return;
  Take({}, 0);
  Misfit.Raise();
}

void InputField::Take(std::u32string all, size_t at) {
  // Listeners are told last, when text, caret and label already agree.
  caret = anchor = static_cast<int>(at);
  blinkFrom = Time().real;
  text = FromCodePoints(all);
  Show();
  Tell();
}

void InputField::Paste(std::string_view copied) {
  if (copied.empty()) return;
  // From here on `text` is the copied text, not the field's own.
  std::string text = PlainBlanks(copied);
  if (content == Content::Password) text = Trim(text);  // he couldn't see what was copied along
  const Pasted pasted = reads ? reads(text) : Pasted{text};
  if (pasted.text.empty()) return Refuse();
  // Selecting everything makes Replace write over the whole text.
  if (pasted.isWhole) SetSelection(0, std::numeric_limits<int>::max());
  Replace(pasted.text, true);
}

// What the form has written would only come again: then the player's next character goes, too.
void InputField::Erase(int step) {
  const int length = static_cast<int>(TextLength(text));
  // Tells whether the form would restore the very same text once the selected part is gone.
  auto comesAgain = [&] {
    std::u32string all = ToCodePoints(text);
    const size_t from = static_cast<size_t>(std::min(caret, anchor));
    all.erase(from, static_cast<size_t>(std::abs(caret - anchor)));
    return shape && shape(FromCodePoints(all), FromCodePoints(all.substr(0, from)).size()) == text;
  };
  if (caret != anchor) return Replace("");
  // Selects what is to go, then lets Replace delete it. If a form turns "AB" into "AB-", Backspace
  // behind the dash first selects "-", finds that it comes again, and goes on to "B-", which
  // leaves "A". At either end of the text the clamp leaves nothing selected.
  anchor = std::clamp(caret + step, 0, length);
  while (anchor > 0 && anchor < length && comesAgain()) anchor += step;
  if (caret != anchor) Replace("");
}

// ---- caret and selection

void InputField::SetCaret(int place) { SetSelection(place, place); }

// `to` becomes the caret, the end that moves. Places outside the text are clamped, so callers may
// pass -1 or the largest int for its beginning or end.
void InputField::SetSelection(int from, int to) {
  int length = static_cast<int>(TextLength(text));
  anchor = std::clamp(from, 0, length);
  caret = std::clamp(to, 0, length);
  // Starts the blinking anew, so the mark is lit right after a move.
  blinkFrom = Time().real;
  Show();
}

std::string InputField::SelectedText() const {
  return Substring(text, static_cast<size_t>(std::min(caret, anchor)), static_cast<size_t>(std::abs(caret - anchor)));
}

// ---- focus

void InputField::Activate() {
  if (!IsInteractable()) return;
  Select();
  // A second call leaves caret and keyboard as they are.
  if (std::exchange(focused, true)) return;
  hasEnded = false;
  bool secret = content == Content::Password || content == Content::Pin;
  if (!readOnly && keyboard) ScreenKeyboard::Current().Open(text, KeyboardFor(content), secret);
  MoveCaretToEnd();
}

void InputField::Deactivate() {
  // Switching off and losing the selection both lead here; only the first of them does the work.
  if (!std::exchange(focused, false)) return;
  hasKeyboard = false;
  ScreenKeyboard::Current().Close();
  anchor = caret;
  Show();
  End();
}

void InputField::End() {
  // Return followed by leaving the field reports one end, unless the text changed in between.
  if (std::exchange(hasEnded, true)) return;  // by Return, and nothing was written since
  onEndEdit.Run(text);
  EndEdit.Raise(text);
}

// What he has to mend then mustn't wait for a tap; only a phone's keyboard goes. A held key repeats, and a question may
// lie over the field.
void InputField::Submit() {
  if (!Touch::Current().WasKeyPressed("Return") || !IsInReach(Host())) return;
  // Goes first, so those who hear Submitted find the editing already reported as ended.
  End();
  if (hasKeyboard) Touch::Current().Select(nullptr);
  Submitted.Raise();
}

void InputField::OnSelect() { Selectable::OnSelect(); }
void InputField::OnDeselect() {
  Selectable::OnDeselect();
  Deactivate();
}

void InputField::OnPointerDown(PointerEvent& event) {
  Selectable::OnPointerDown(event);
  // A field without focus waits for the click; a press alone doesn't give it focus.
  if (focused) SetCaret(CharacterAt(event.place));
}

void InputField::OnPointerClick(PointerEvent& event) {
  if (!focused) {
    Activate();
    // Activate may have refused, so the focus is asked again. It also moves the caret to the end,
    // so the tapped place must be set afterwards.
    if (focused) SetCaret(CharacterAt(event.place));
  }
  if (focused) Tapped.Raise();
}

void InputField::OnDrag(PointerEvent& event) {
  // The anchor stays where the press put it, and the caret follows the pointer.
  if (focused) SetSelection(anchor, CharacterAt(event.place));
}

// ---- keys

// A phone's keyboard also hands over a whole text, as it was copied or suggested.
void InputField::OnTyped(const std::string& typed) {
  if (!focused || readOnly) return;
  if (TextLength(typed) > 1) Paste(typed);
  else Replace(typed);
}

void InputField::OnKey(const KeyPress& press) {
  if (!focused) return;
  const std::string& key = press.key;
  bool marked = caret != anchor;
  // With Shift the anchor stays and the selection grows or shrinks; without it the selection is
  // dropped.
  auto go = [&](int place) {
    if (press.shift) SetSelection(anchor, place);
    else SetCaret(place);
  };
  // Without Shift, an arrow key first folds a selection to its edge: with anchor 2 and caret 5,
  // Left goes to 2, not 4.
  if (key == "Left") go(marked && !press.shift ? std::min(caret, anchor) : caret - 1);
  else if (key == "Right") go(marked && !press.shift ? std::max(caret, anchor) : caret + 1);
  else if (key == "Home" || key == "Up") go(0);
  else if (key == "End" || key == "Down") go(std::numeric_limits<int>::max());
  else if (key == "Escape") Touch::Current().Select(nullptr);
  else if (key == "Return") Submit();
  else if (key == "Tab") GoOn(press.shift ? -1 : 1);
  else if (press.control && key == "A") SetSelection(0, std::numeric_limits<int>::max());
  else if (press.control && (key == "C" || key == "X")) {
    // Passwords and pins aren't copied to the clipboard.
    if (marked && content != Content::Password && content != Content::Pin) WriteClipboard(SelectedText());
    if (key == "X" && marked && !readOnly) Replace("");
  } else if (readOnly) return;
  else if (press.control && key == "V") Paste(ReadClipboard());
  else if (key == "Backspace" || key == "Delete") Erase(key == "Delete" ? 1 : -1);
}

// To the next field of the same form, or the one before.
void InputField::GoOn(int step) {
  auto* form = GetInParents<Canvas>();
  if (!form) return;
  std::vector<InputField*> fields = form->GetAllBelow<InputField>();
  // This field stays in the list whatever its state, because the step is counted from its
  // position.
  std::erase_if(fields,
                [this](InputField* one) { return one != this && !(one->IsInteractable() && IsInReach(one->Host())); });
  const auto next = std::ranges::find(fields, this) - fields.begin() + step;
  // Stops at the first and last field instead of going round.
  if (next < 0 || next >= std::ssize(fields)) return;
  fields[next]->Activate();
  // Must follow Activate, which puts the caret at the end. With all selected, typing replaces the
  // old text.
  fields[next]->SetSelection(0, std::numeric_limits<int>::max());
}

// ---- looks

int InputField::CharacterAt(Vec2 place) const {
  if (!label) return 0;
  Vec2 local = label->Host()->ToLocal(place) - label->Host()->LocalArea().min;
  // The label holds only the part from `first` on: with `first` at 4, its character 2 is character
  // 6 of the text.
  return first + label->SetLayout().CharacterAt(local);
}

void InputField::Show() {
  if (placeholder) placeholder->SetActive(text.empty());
  if (!label) return;
  // Comes before the caret, which needs the new `first` and the label's new layout.
  ShowText();
  if (focused && !caretGraphic) {
    Object* object = Object::New("Caret", label->Host());
    // Stretched over the whole label, so places from the label's layout can be used as they are.
    object->SetAnchors({0, 0}, {1, 1});
    object->SetRectSize({0, 0});
    caretGraphic = object->Add<Caret>();
  }
  if (!caretGraphic) return;
  caretGraphic->Host()->SetActive(focused);
  if (focused) ShowCaret();
}

// What is longer than the label is shown from where the caret is still to be seen.
void InputField::ShowText() {
  std::string shown = text;
  if (content == Content::Password || content == Content::Pin) {
    shown.clear();
    // One dot for each character keeps caret and selection places valid in the hidden text.
    for (size_t i = 0; i < TextLength(text); ++i) shown += "•";
  }
  TextSettings settings = label->Settings();
  settings.rich = false;
  // The widths measured below are those of a single line.
  settings.wrap = false;
  label->SetSettings(settings);
  auto widthUpTo = [&](int from, int to) {
    return TextLayout::Measure(Substring(shown, static_cast<size_t>(from), static_cast<size_t>(to - from)), settings).x;
  };
  float room = label->Host()->Size().x;
  first = focused ? std::min(first, caret) : 0;
  // With characters 10 wide, room for 50 and the caret at 8, `first` moves from 0 to 3, where the
  // text up to the caret just fits. The search below then ends at 8, so characters 3 to 7 are
  // shown.
  first = FirstWithout(first, caret, [&](int from) { return widthUpTo(from, caret) > room; });
  const int length = static_cast<int>(TextLength(shown));
  int end = FirstWithout(first, length, [&](int last) { return widthUpTo(first, last + 1) <= room; });
  label->SetText(Substring(shown, static_cast<size_t>(first), static_cast<size_t>(end - first)));
}

void InputField::ShowCaret() {
  const TextLayout& layout = label->SetLayout();
  // Places outside the shown part are moved to its nearest edge, so a long selection is marked
  // only as far as it can be seen.
  auto at = [&](int character) { return layout.CaretAt(std::clamp(character - first, 0, layout.Characters())); };
  caretGraphic->mark = at(caret);
  caretGraphic->mark.size.x = 2;
  caretGraphic->lit = caret == anchor;
  caretGraphic->SetColor(caretColor);
  caretGraphic->selectionColor = selectionColor;
  caretGraphic->selection.clear();
  if (caret != anchor) {
    Area low = at(std::min(caret, anchor)), high = at(std::max(caret, anchor));
    // One rectangle is enough, as the text never wraps.
    caretGraphic->selection.push_back({low.min, {high.min.x - low.min.x, low.size.y}});
  }
  Host()->Redraw();
}

// A keyboard counts as put away only if an earlier frame saw it visible, so one that is still on
// its way up doesn't end the editing.
void InputField::OnFrame() {
  // Who has put the phone's keyboard away has ended here, and his next tap opens it again.
  if (focused && keyboard && std::exchange(hasKeyboard, ScreenKeyboard::Current().IsVisible()) && !hasKeyboard)
    return Touch::Current().Select(nullptr);
  if (!focused || !caretGraphic) return;
  // Lit for the first 0.6 of every 1.1 seconds: 1.5 seconds after the last move the remainder is
  // 0.4, so it is lit. A selection keeps it dark.
  bool lit = std::fmod(Time().real - blinkFrom, 1.1) < 0.6 && caret == anchor;
  // Redraws only in the frames where the mark goes on or off.
  if (std::exchange(caretGraphic->lit, lit) != lit) Host()->Redraw();
}

}  // namespace engine
