/*
 * Reshapes what is typed or pasted into payment fields. Each Format starts from the raw text,
 * drops what does not belong and builds the separators anew, so those of an earlier pass do not
 * pile up; an empty optional means that the input is refused. DoubleInputFormatter works apart
 * from these: it listens to its first field, takes a sudden growth for a paste and then shares the
 * clipboard's text between two fields.
 */
#include "shell/spare/PaymentFormatters.h"

#include "engine/base/DateTime.h"
#include "engine/base/Text.h"
#include "engine/device/Clipboard.h"

namespace shell {
namespace {
const Component::Known<CardExpiryDateInputFormatterTMP> expiry;
const Component::Known<First6Last5InputFormatterTMP> card;
const Component::Known<IbanInputFormatterTMP> iban;
const Component::Known<PasteInputFormatterTMP> paste;
const Component::Known<DoubleInputFormatter> pair;

// Tests single bytes, so a letter of several bytes in UTF-8 is judged piece by piece.
std::string Only(std::string text, bool (*wanted)(char32_t)) {
  std::erase_if(text, [wanted](char c) { return !wanted(c); });
  return text;
}

}  // namespace

void CardExpiryDateInputFormatterTMP::OnEnable() {
  InputFormatter::OnEnable();
  // Two digits, the slash and two digits.
  Need<InputField>()->SetLimit(5);
  if (placeholder) placeholder->SetTerm("CardExpiryDateInputPlaceholder");
}

std::optional<std::string> CardExpiryDateInputFormatterTMP::Format(const std::string& typed, size_t) const {
  std::string digits = Only(typed, IsDigit).substr(0, 4), month = digits.substr(0, 2);
  // A lone "0" or "1" passes, as the month may still be unfinished; "00" and "13" are refused.
  if (month == "00" || ParseWhole(month).value_or(0) > 12) return {};
  // Compares the last two digits of the years: when the current year ends in 30, "1229" is refused
  // and "1230" passes.
  if (digits.size() == 4 && *ParseWhole(digits.substr(2)) < DateTime::Now().Year() % 100) return {};
  // The third digit brings the slash: "122" becomes "12/2". After two digits it stays only if it
  // was typed, so that erasing can get past it: "12/2", "12/", "12", "1".
  return digits.size() > 2                            ? month + "/" + digits.substr(2)
         : typed.ends_with('/') && digits.size() == 2 ? month + "/"
                                                      : digits;
}

std::optional<std::string> First6Last5InputFormatterTMP::Format(const std::string& typed, size_t) const {
  std::string digits = Only(typed, IsDigit).substr(0, 11), text;
  for (size_t i = 0; i < digits.size(); ++i) {
    // Separators go in before a digit, never after the last one, so the text does not end in one
    // while it grows.
    if (i == 4 || i == 7) text += " ";
    if (i == 6) text += " – ";
    text += digits[i];
  }
  return text;
}

std::optional<std::string> IbanInputFormatterTMP::Format(const std::string& typed, size_t) const {
  std::string kept =
      onlyDigits ? Only(typed, IsDigit) : Upper(Only(typed, [](char32_t c) { return IsDigit(c) || IsLatin(c); }));
  std::string text;
  for (size_t i = 0; i < kept.size() && text.size() < Limit(); ++i) {
    // A space before every fifth character kept: "by13nbrb" becomes "BY13 NBRB".
    if (i > 0 && i % 4 == 0) text += " ";
    text += kept[i];
  }
  return text;
}

bool PasteInputFormatterTMP::IsComplete(const std::string& text) const { return TextLength(text) >= MinLength; }

void DoubleInputFormatter::OnWritten(std::string text) {
  const std::string before = std::exchange(lastValue, text);
  // Shorter text was erased, not pasted. This also keeps text[i] below within range, as the loop
  // runs over the old length.
  if (text.size() < before.size()) return;
  int written = static_cast<int>(text.size());
  // Takes off each place where old and new agree. From "12" to "123" leaves 1 written; from
  // nothing to "1234/56" leaves 7, which is above the default limit of 6.
  for (size_t i = 0; i < before.size(); ++i) written -= text[i] == before[i];
  if (written <= maxAutoInputCharsCount) return;
  std::string pasted = ReadClipboard();
  std::erase_if(pasted, [this](char c) { return forbiddenChars.find(c) != std::string::npos; });
  size_t at = pasted.find(separator);
  if (at == std::string::npos) return;
  // Set before SetText: should that raise Changed again, old and new text are equal, nothing
  // counts as written and the handler stops there.
  lastValue = pasted.substr(0, at);
  firstField->SetText(lastValue);
  secondField->SetText(pasted.substr(at + separator.size()));
}

}  // namespace shell
