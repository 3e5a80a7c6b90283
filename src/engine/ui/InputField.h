#pragma once
#include <functional>
#include <limits>
#include <optional>
#include <span>
#include <string>

#include "engine/ui/Action.h"
#include "engine/ui/ScreenKeyboard.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/Text.h"

namespace engine {

// A line of text that the player writes. Lengths and places count characters, not bytes. Data: those of Selectable,
// "text", "label" (the Text that shows it), "placeholder" (an object shown while it is empty), "limit" (1000 unless it
// says so), "content", "readOnly", "keyboard" (false: the phone's stays away), "caretColor", "selectionColor",
// "onChange" and "onEndEdit" (get the text).
class InputField : public Selectable, public IPointerClick, public IDrag, public ITyping {
 public:
  enum class Content { Standard, Custom, Whole, Decimal, Letters, Name, Email, Password, Pin, Phone };

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnFrame() override;

  const std::string& GetText() const { return text; }
  void SetText(std::string_view value);
  void SetTextSilently(std::string_view value);  // without raising Changed
  Event<std::string> Changed;
  Event<std::string> EndEdit;  // Return, or the field was left
  Event<> Submitted;           // Return alone. He writes on unless what follows takes the field away
  Event<> Tapped;              // also while he writes here already

  int GetLimit() const { return limit; }
  void SetLimit(int characters) { limit = characters; }
  void SetContent(Content value);         // Custom: whatever is typed
  std::function<bool(char32_t)> accepts;  // asked for each typed character besides

  // A kind of field only says how its texts look; the caret stays where the player writes, and what stands behind it
  // stays there, too. `shape` turns "2912" into "(29) 12", and what it has written itself into the same again; nothing:
  // such a text won't do. `caret`: how many bytes of the text stand before it.
  std::function<std::optional<std::string>(const std::string& written, size_t caret)> shape;
  struct Pasted {
    std::string text;
    bool isWhole = false;  // it takes the place of all that stands here
  };
  std::function<Pasted(const std::string& copied)> reads;  // what of a copied text belongs here
  void Paste(std::string_view copied);                     // at the caret, or in place of what is selected
  Event<> Misfit;                                          // a pasted text won't do: now the field is empty

  int GetCaret() const { return caret; }
  void SetCaret(int place);  // clears the selection
  void MoveCaretToEnd() { SetCaret(std::numeric_limits<int>::max()); }
  void SetSelection(int from, int to);
  std::string SelectedText() const;

  void Activate();  // the player writes here now
  void Deactivate();
  bool IsFocused() const { return focused; }
  Text* Label() const { return label; }

  bool Takes() const override { return focused; }  // until then a drag moves the list that it stands in
  void OnPointerDown(PointerEvent& event) override;
  void OnPointerClick(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;
  void OnSelect() override;
  void OnDeselect() override;
  void OnTyped(const std::string& typed) override;
  void OnKey(const KeyPress& key) override;

 private:
  void Write(std::string_view value, bool tell);
  void Tell();
  void Replace(std::string_view with, bool isPasted = false);  // the selection, or at the caret
  void Take(std::u32string all, size_t at);
  void Refuse();
  void Erase(int step);
  void GoOn(int step);
  void End();
  void Submit();
  bool Accepts(char32_t character, size_t place, std::u32string_view around) const;
  void Show();
  void ShowText();
  void ShowCaret();
  int CharacterAt(Vec2 place) const;
  std::string text = field("text");
  Ref<Text> label = field("label");
  Ref<Object> placeholder = field("placeholder");
  int limit = field("limit", 1000);
  Content content = field("content", Content::Standard);
  bool readOnly = field("readOnly", false), keyboard = field("keyboard", true);
  Color caretColor = field("caretColor", Color{1, 1, 1, 1}),
        selectionColor = field("selectionColor", Color{0.45f, 0.62f, 1, 0.5f});
  Actions onChange = field("onChange"), onEndEdit = field("onEndEdit");
  int caret = 0, anchor = 0;  // the selection lies between them
  int first = 0;              // character that the label shows
  bool focused = false, hasKeyboard = false, hasEnded = false;
  double blinkFrom = 0;
  Ref<class Caret> caretGraphic;
};

constexpr EnumName<InputField::Content> contentNames[] = {
    {InputField::Content::Standard, "standard"}, {InputField::Content::Custom, "custom"},
    {InputField::Content::Whole, "whole"},       {InputField::Content::Decimal, "decimal"},
    {InputField::Content::Letters, "letters"},   {InputField::Content::Name, "name"},
    {InputField::Content::Email, "email"},       {InputField::Content::Password, "password"},
    {InputField::Content::Pin, "pin"},           {InputField::Content::Phone, "phone"}};
constexpr std::span<const EnumName<InputField::Content>> NamesOf(InputField::Content) { return contentNames; }

}  // namespace engine
