#include "features/payments/records/PayOutTransactionData.h"

#include "engine/base/Lists.h"

namespace features::payments {

WithdrawCardType CreditCardData::CardType() const {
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
    default:
      return "payments/cash";
  }
}

PayOutTransactionDetails PayOutTransactionData::ReadDetails(std::string json) {
  return ReadRecord<PayOutTransactionDetails>(Json::Parse(json).value_or(Json()));
}

Json PayOutOrder::Write() const {
  return Json::Object({{"amount", amount},
                       {"type", type},
                       {"calledOff", calledOff},
                       {"known", known},
                       {"others", others},
                       {"since", since},
                       {"isTaken", IsTaken()},
                       {"isUnsent", stage == PayOutStage::Prepared}});
}

const PayOutTransactionData* PayOutOrder::FindIn(const std::vector<PayOutTransactionData>& books) const {
  const PayOutTransactionData* lessFee = nullptr;
  for (const PayOutTransactionData& one : books) {
    if (Contains(known, one.id)) break;
    if (Contains(others, one.id)) continue;
    if (IsSame32Bit(one.amount, amount)) return &one;
    bool isLessFee = one.amount < amount && one.amount * 10 >= amount * 9;  // more than a tenth is another withdrawal
    if (!lessFee && isLessFee && one.type == PayOutTransactionData::TypeOf(type)) lessFee = &one;
  }
  return lessFee;
}

Json PayOutCancellation::Write() const {
  Json list = Json::List();
  for (const PayOutTransactionData& one : withdrawals) list.Add(Json::Object({{"id", one.id}, {"amount", one.amount}}));
  return Json::Object({{"withdrawals", list}, {"isForAnother", isForAnother}});
}

}  // namespace features::payments
