#include "core/phone/PhoneNumber.h"

#include "core/market/InfoMQContainer.h"
#include "engine/base/Digits.h"

namespace core {
namespace {

const PhoneHelperData nine = {.prefix = "375",
                              .visualPrefix = "+375",
                              .format = "(##) ### ## ##",
                              .placeholderText = "(29) 123 45 67",
                              .AdjustedCodes = {"25", "33", "29", "44"},
                              .deletedCode = "",
                              .beginnings = {{"375", ""}, {"80", ""}, {"0", ""}}};
const PhoneHelperData eleven = {
    .prefix = "234",
    .visualPrefix = "0",
    .format = "###########",
    .placeholderText = "01234567890",
    .AdjustedCodes = {},
    .deletedCode = "0",
    .beginnings = {{"234", "0"}, {"00234", "0"}, {"007", "07"}, {"008", "08"}, {"009", "09"}}};

PhoneNumber Make(std::string digits, bool hasDeletedCode) {
  std::string full = digits.empty() ? "" : PhoneFormatHelper::Data().prefix + digits;
  return {PhoneFormatHelper::GetFormattedNumber(digits), std::move(digits), std::move(full), hasDeletedCode};
}

}  // namespace

const PhoneHelperData& PhoneFormatHelper::Data() {
  return InfoMQContainer::Instance().GetCurrentCountry() == Country::Nigeria ? eleven : nine;
}

size_t PhoneFormatHelper::FormatLength() {
  return static_cast<size_t>(std::ranges::count(std::string_view(Data().format), '#'));
}

size_t PhoneFormatHelper::KeptLength() { return FormatLength() - std::string_view(Data().deletedCode).size(); }

size_t PhoneFormatHelper::UnFormatLength() { return std::string_view(Data().format).size(); }

std::string PhoneFormatHelper::GetFormattedNumber(std::string_view digits) {
  std::string text, between;
  for (const char* c = Data().format; *c && !digits.empty(); ++c) {
    if (*c != '#') {
      between += *c;
      continue;
    }
    text += std::exchange(between, "") + digits.front();
    digits.remove_prefix(1);
  }
  return text;
}

PhoneNumber PhoneFormatHelper::GetPhoneNumber(std::string_view typed) {
  std::string digits = OnlyDigits(typed);
  std::string_view deleted = Data().deletedCode;
  bool hasDeletedCode = digits.starts_with(deleted);
  return Make(hasDeletedCode ? digits.substr(deleted.size()) : digits, hasDeletedCode);
}

// "8 029 123 45 67" is the same number as "+375 29 123 45 67", and "+234 0803 123 4567" as "0803 123 4567". Where he
// deletes, the rest may begin with anything: only what he has typed counts.
std::string PhoneFormatHelper::FromTyped(std::string digits, size_t count) {
  const auto& known = Data().beginnings;
  while (true) {
    const auto found = std::ranges::find_if(
        known, [&](const auto& one) { return one.written.size() <= count && digits.starts_with(one.written); });
    if (found == known.end()) return digits;
    digits.replace(0, found->written.size(), found->means);
    count -= found->written.size() - found->means.size();
  }
}

std::string PhoneFormatHelper::FromCopied(std::string_view text) {
  const std::string digits = OnlyDigits(text), read = FromTyped(digits, digits.size());
  return text.find('+') != text.npos || read.size() == FormatLength() ? read : digits;  // else a part of a number
}

PhoneNumber PhoneFormatHelper::GetStoredNumber(std::string_view full) {
  std::string digits = OnlyDigits(full);
  std::string_view prefix = Data().prefix;
  return digits.starts_with(prefix) ? Make(digits.substr(prefix.size()), true) : PhoneNumber{};
}

bool PhoneFormatHelper::IsCodeValid(const PhoneNumber& number) {
  const auto& codes = Data().AdjustedCodes;
  bool isKnown = codes.empty() ||
                 std::ranges::any_of(codes, [&](auto code) { return number.NonformatedNumber.starts_with(code); });
  return number.HasDeletedCode && isKnown && number.NonformatedNumber.size() == KeptLength();
}

std::string PhoneFormatHelper::WithPrefix(const PhoneNumber& number) {
  if (number.FormatedNumber.empty()) return {};
  bool isPartOfIt = *Data().deletedCode != 0;
  return Data().visualPrefix + ((isPartOfIt ? "" : " ") + number.FormatedNumber);
}

std::string PhoneFormatHelper::GetFormatPhoneNumber(std::string_view full) { return WithPrefix(GetStoredNumber(full)); }

}  // namespace core
