/*
 * Splits or strips copied text and passes the pieces to input fields through Write. The phone
 * button fills a single field with the digits it finds, the other hands parts of the text to its
 * fields in order.
 */
#include "shell/spare/PasteButtons.h"

#include "core/phone/PhoneNumber.h"

namespace shell {
namespace {
const Component::Known<PhonePasteButton> phone;
const Component::Known<DoubleInputPasteButton> doubleInput;
}  // namespace

void PhonePasteButton::SetText(const std::string& text) {
  // When no digits come out, the field keeps what it had.
  if (std::string digits = PhoneFormatHelper::FromCopied(text); !digits.empty()) Write(inputField, digits);
}

void DoubleInputPasteButton::SetText(const std::string& text) {
  std::string rest = text;
  std::erase_if(rest, [this](char c) { return forbiddenChars.find(c) != std::string::npos; });
  for (size_t i = 0; i < inputFields.size() && !rest.empty(); ++i) {
    // The last part takes all that is left, further separators included: with two parts, "1/2/3"
    // gives "1" and "2/3".
    size_t end = static_cast<int>(i) + 1 < PartsCount ? rest.find(separator) : rest.npos;
    Write(inputFields[i], rest.substr(0, end));
    rest = end == rest.npos ? "" : rest.substr(end + separator.size());
  }
}

}  // namespace shell
