#include "features/payments/widgets/EripInput.h"

#include "core/phone/PhoneNumber.h"
#include "core/time/ServerClock.h"
#include "engine/base/Text.h"

namespace features::payments {

std::string Grouped(std::string_view text, size_t size, std::string_view separator) {
  std::string grouped;
  for (size_t from = 0; from < text.size(); from += size) {
    if (from) grouped += separator;
    grouped += text.substr(from, size);
  }
  return grouped;
}

std::string PayOutInputData::ToSend(std::string_view typed) const {
  using enum PayOutEripInputType;
  if (inputType == ContractNumber) return Trim(typed);  // a phone's keyboard adds a blank behind it
  std::string value = Replace(typed, " ", "");
  if (inputType == Birthday || inputType == CardExpiryDate) return Replace(value, "/", "");
  return inputType == First6Last5 ? Replace(value, "–", "-") : value;
}

// Those of the player, without what the form puts between them; a pasted text may hold anything. In a date he may type
// what stands between its parts early: "5/" begins "05/".
std::vector<std::string> PayOutInputData::OwnCharacters(std::string_view typed, size_t caret) const {
  const bool isOfDigits = IsDate() || contentType == InputField::Content::Whole;
  const bool isPlain = isOfDigits || inputType == PayOutEripInputType::Iban;
  auto belongs = [=](char c) { return IsDigit(c) || (!isOfDigits && (!isPlain || IsLatin(c))); };
  std::vector<std::string> own;
  size_t place = 0, part = 0;  // where the last part of a date begins
  for (const std::string& one : Characters(typed)) {
    const bool isBetween = one == " " || one == "/" || one == "." || one == "–" || one == "-";
    if (isBetween && IsDate() && place < caret) {
      if (own.size() == part + 1 && own.back() != "0") own.insert(own.end() - 1, "0");
      part = own.size();
    }
    place += one.size();
    if (!isBetween && belongs(one.front())) own.push_back(one);
  }
  return own;
}

std::string PayOutInputData::WhileTyping(std::string_view typed, size_t caret) const {
  if (form.empty()) return std::string(typed);
  const std::vector<std::string> written = OwnCharacters(typed, caret);
  std::string text, between;
  size_t next = 0;
  for (const std::string& place : Characters(form)) {
    if (next == written.size()) break;
    if (place != "#") {
      between += place;
      continue;
    }
    text += std::exchange(between, "") + Upper(written[next++]);
  }
  return text;
}

bool PayOutInputData::HasRoomFor(std::string_view typed) const {
  return form.empty() ||
         OwnCharacters(typed, typed.size()).size() <= static_cast<size_t>(std::ranges::count(form, '#'));
}

// Banks let him copy an account's number with words around it: it begins with two letters and two digits.
std::string PayOutInputData::FromCopied(const std::string& text) const {
  if (HasRoomFor(text)) return WhileTyping(text);
  if (inputType != PayOutEripInputType::Iban) return {};
  const std::string all = Join(OwnCharacters(text, text.size()), "");
  for (size_t i = 0; i + static_cast<size_t>(minSymbols) <= all.size(); ++i)
    if (IsLatin(all[i]) && IsLatin(all[i + 1]) && IsDigit(all[i + 2]) && IsDigit(all[i + 3]))
      return WhileTyping(std::string_view(all).substr(i));
  return {};
}

std::string PayOutInputData::ToRead(const std::string& value) const {
  if (inputType == PayOutEripInputType::Phone) {
    std::string phone = PhoneFormatHelper::GetFormatPhoneNumber(value);
    return phone.empty() ? value : phone;
  }
  bool isWhole = inputType == PayOutEripInputType::Iban || HasLength(value);
  return isWhole ? WhileTyping(value) : value;
}

bool PayOutInputData::IsComplete(std::string_view typed) const {
  if (!HasLength(typed)) return false;
  if (inputType == PayOutEripInputType::Birthday) return DateTime::Parse(ToSend(typed), "ddMMyyyy").has_value();
  if (inputType != PayOutEripInputType::CardExpiryDate) return true;
  auto month = DateTime::Parse("20" + ToSend(typed).substr(2) + ToSend(typed).substr(0, 2), "yyyyMM");
  return month && month->AddMonths(1) > ServerNow();  // the card serves to the end of that month
}

bool PayOutInputData::HasLength(std::string_view typed) const {
  size_t length = TextLength(ToSend(typed));
  return length >= static_cast<size_t>(minSymbols) && length <= static_cast<size_t>(maxSymbols);
}

const PayOutInputData* PayOutEripInputConfig::GetInputData(std::string_view serverName) const {
  auto found = std::ranges::find(inputData, serverName, &PayOutInputData::serverName);
  if (found != inputData.end()) return &*found;
  MQLogger::LogError("PayOutInputData with server name " + std::string(serverName) + " not found in PayOutEripConfig");
  return nullptr;
}

std::string PayOutEripInputConfig::ToRead(const std::vector<EripTransactionField>& fields) const {
  std::string text;
  for (const EripTransactionField& one : fields) {
    const PayOutInputData* known = GetInputData(one.name);
    text += (text.empty() ? "" : " – ") + (known ? known->ToRead(one.value) : one.value);
  }
  return text;
}

const PayOutEripInputConfig& PayOutEripInputConfig::Shared() {
  static const auto config = LoadAsset<PayOutEripInputConfig>("features/payments/EripInputs");
  return *config;
}

}  // namespace features::payments
