/*
 * Translates the casino's names for card brands and ways to pay out into enum values and picture
 * paths, and unpacks the details of a withdrawal. Unknown names don't fail: they end in `noname`,
 * `None` or a general picture.
 */
#include "features/payments/records/PayOutTransactionData.h"

namespace features::payments {

WithdrawCardType CreditCardData::CardType() const {
  // The lookup is exact, including upper and lower case. The keys may be views because string
  // literals live as long as the static map.
  static const std::map<std::string_view, WithdrawCardType> types = {{"visa", WithdrawCardType::visa},
                                                                     {"mastercard", WithdrawCardType::mastercard},
                                                                     {"master", WithdrawCardType::mastercard},
                                                                     {"belkart", WithdrawCardType::belcard},
                                                                     {"maestro", WithdrawCardType::maestro}};
  auto found = types.find(brand);
  return found == types.end() ? WithdrawCardType::noname : found->second;
}

std::string CreditCardData::Picture() const {
  WithdrawCardType type = CardType();
  return type == WithdrawCardType::noname ? "payments/card" : "payments/cards/" + NameOf(type);
}

// Both phone names give `Phone`, so PayOutOrder::FindIn treats them as one type when it compares
// an order with the list.
TransactionType PayOutTransactionData::TypeOf(std::string name) {
  static const std::map<std::string, TransactionType, std::less<>> types = {
      {"card", TransactionType::Card},
      {"phone", TransactionType::Phone},
      {"phoneWithSms", TransactionType::Phone},
      {"erip", TransactionType::Erip},
      {"wallet", TransactionType::Oplati},
      {"cash", TransactionType::Cash},
      {"accountTransfer", TransactionType::AccountTransfer}};
  auto found = types.find(name);
  return found == types.end() ? TransactionType::None : found->second;
}

std::string PayOutTransactionData::PictureOf(TransactionType type) {
  switch (type) {
    case TransactionType::Card:
      return "payments/card";
    case TransactionType::Erip:
      return "payments/bank";
    case TransactionType::Oplati:
      return "payments/wallet";
    case TransactionType::Phone:
      return "payments/phone";
    case TransactionType::AccountTransfer:
      return "payments/transfer";
    // Takes in `Cash`, `None` and every type without a case above, so a caller gets a path
    // whatever the type.
    default:
      return "payments/cash";
  }
}

// The details arrive as JSON inside a string. Text that can't be parsed is replaced by a blank
// Json, so the rest of the withdrawal is still read.
PayOutTransactionDetails PayOutTransactionData::ReadDetails(std::string json) {
  return ReadRecord<PayOutTransactionDetails>(Json::Parse(json).value_or(Json()));
}

}  // namespace features::payments
