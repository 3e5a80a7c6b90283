#pragma once
#include <string>
#include <vector>

#include "engine/ui/InputField.h"
#include "features/payments/records/PayOutTransactionData.h"

namespace features::payments {

// What a bank may ask for, so that it finds its customer.
NAMED_ENUM(PayOutEripInputType, None = 0, Phone = 1, Iban = 2, ContractNumber = 3, CardLastNumbers = 4,
           IbanLastNumbers = 6, Birthday = 9, CardExpiryDate = 10, First6Last5 = 11, PaymentNumber = 12)

struct PayOutInputData {
  std::string serverName = field("serverName");
  PayOutEripInputType inputType = field("inputType", PayOutEripInputType::None);
  std::string placeholder = field("placeholder");
  std::string form = field("form");  // "##/##": what stands between the characters while they are typed
  int minSymbols = field("minSymbols"), maxSymbols = field("maxSymbols");  // as they are sent
  InputField::Content contentType = field("contentType", InputField::Content::Custom);

  // `caret`: how many bytes stand before it.
  std::string WhileTyping(std::string_view typed, size_t caret = std::string_view::npos) const;
  bool HasRoomFor(std::string_view typed) const;          // else a part of it would be missing
  std::string FromCopied(const std::string& text) const;  // what of it belongs here; nothing: it won't do
  // What is typed, as the casino takes it, and the other way round as the player reads it.
  std::string ToSend(std::string_view typed) const;
  std::string ToRead(const std::string& value) const;
  bool IsComplete(std::string_view typed) const;
  bool HasLength(std::string_view typed) const;

 private:
  bool IsDate() const {
    return inputType == PayOutEripInputType::Birthday || inputType == PayOutEripInputType::CardExpiryDate;
  }
  std::vector<std::string> OwnCharacters(std::string_view typed, size_t caret) const;
};

struct PayOutEripInputConfig {
  std::vector<PayOutInputData> inputData = field("inputData");
  const PayOutInputData* GetInputData(std::string_view serverName) const;  // nothing, with an error line

  std::string ToRead(const std::vector<EripTransactionField>& fields) const;  // "1234 – 05/29"
  static const PayOutEripInputConfig& Shared();
};

// "1234 5678 9": groups of so many characters.
std::string Grouped(std::string_view text, size_t size, std::string_view separator = " ");

}  // namespace features::payments
