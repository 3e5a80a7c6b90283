/*
 * Spreads the text of one input field over a row of boxes, a digit in each, and picks a code out
 * of longer texts. Written text passes through Shape and copied text through Find; OnWritten then
 * redraws the boxes. The number of boxes is the length of the code throughout.
 */
#include "features/account/signin/CodeField.h"

#include "core/market/CountryContainer.h"
#include "engine/base/Digits.h"
#include "engine/base/Log.h"

namespace features::account {
namespace {

const Component::Known<CodeField> known;

}  // namespace

// Only a whole run of exactly that many digits counts: with five, "12345, call 5551234" gives
// 12345. A second such run gives nothing, even if it is the same.
std::optional<std::string> CodeField::Find(std::string_view text, size_t digits) {
  std::optional<std::string> found;
  for (size_t i = 0; i < text.size();) {
    size_t end = i;
    while (end < text.size() && IsDigit(text[end])) ++end;
    if (end - i == digits) {
      if (found) return {};
      found = text.substr(i, digits);
    }
    // After a run it goes on at its end; where no digit stands, end equals i, and only the step of
    // one keeps the loop from standing still.
    i = std::max(end, i + 1);
  }
  return found;
}

void CodeField::OnCreate() {
  ValidatedField::OnCreate();
  Field()->shape = [this](const std::string& written, size_t) { return Shape(written); };
  Field()->reads = [this](const std::string& copied) {
    auto code = Find(copied, boxes.size());  // of a message only the code
    return InputField::Pasted{code.value_or(copied), code.has_value()};
  };
  // The next digit goes to the end, wherever he taps.
  Field()->Tapped.Subscribe(this, [this] { Field()->MoveCaretToEnd(); });
}

void CodeField::SetCode(const std::string& code) {
  Field()->SetTextSilently(code);
  OnWritten(code);
}

void CodeField::OnEnable() { Show(); }

std::optional<std::string> CodeField::Shape(const std::string& written) const {
  std::string code = OnlyDigits(written);
  // After a refused 12345 in five boxes, typing 6 gives 123456: the first five go and 6 stays.
  // This needs the caret at the end.
  if (startsAnew && code.size() == boxes.size() + 1) code.erase(0, boxes.size());
  return code.size() > boxes.size() ? std::nullopt : std::optional(code);
}

void CodeField::OnWritten(std::string text) {
  startsAnew = false;
  Show();
  ValidatedField::OnWritten(text);
}

void CodeField::OnFrame() {
  bool isFocused = Ref(Field())->IsFocused();
  if (std::exchange(wasFocused, isFocused) != isFocused) Show();
}

void CodeField::Show() {
  for (size_t i = 0; i < boxes.size(); ++i) {
    if (auto* digit = boxes[i]->GetBelow<Text>()) digit->SetText(i < Value().size() ? Value().substr(i, 1) : "");
    // With all five boxes full, the smaller of 5 and 4 keeps the mark on the last one.
    if (Object* on = boxes[i]->Child("On"))
      on->SetActive(wasFocused && i == std::min(Value().size(), boxes.size() - 1));
  }
}

std::optional<std::string> CodeFromSms(const std::string& message, size_t digits) {
  Json sms = Json::Parse(message).value_or(Json());
  std::string sender = sms["Sender"].Text(), alias = Lower(CountryContainer::Current().smsSenderAlias);
  MQLogger::Log("OnSMSReceive " + sender);
  // An empty alias would be found in every sender, so it is ruled out first.
  if (alias.empty() || Lower(sender).find(alias) == std::string::npos) return {};
  return CodeField::Find(sms["Massage"].Text(), digits);
}

}  // namespace features::account
