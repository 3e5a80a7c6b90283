#include "features/payments/PaymentRequests.h"

namespace features::payments {

Request PaymentRequests::GetEripBankLongLink(const std::string& systemType, const std::string& bankId, const Decimal& amount,
                                             const std::string& platform) {
  return Make(
      POST, Key::PurchaseGetBankLongLink,
      Json::Object({{"systemType", systemType}, {"bankId", bankId}, {"amount", amount}, {"platform", platform}}));
}

Request PaymentRequests::GetEripBankShortLink(const std::string& systemType, const std::string& bankId, const Decimal& amount) {
  return Make(POST, Key::PurchaseGetBankShortLink,
              Json::Object({{"systemType", systemType}, {"bankId", bankId}, {"amount", amount}}));
}

Request PaymentRequests::SendEripBankLinkBySms(const std::string& link) {
  return Make(POST, Key::PurchaseSendEripLinkBySms, Json::Object({{"url", link}}));
}

Request PaymentRequests::SendEripBankLinkByPush(const std::string& link) {
  return Make(POST, Key::PurchaseSendEripLinkByPush, Json::Object({{"url", link}}));
}

Request PaymentRequests::GetPurchaseTransactionsList(int intervalFirstIndex) {
  return Make(POST, Key::PurchaseTransactionsList, Json::Object({{"intervalFirstIndex", intervalFirstIndex}}));
}

Request PaymentRequests::DisplayTransaction(const std::string& transactionId) {
  return Make(POST, Key::DisplayTransaction, Json::Object({{"transactionId", transactionId}}));
}

Request PaymentRequests::Purchase(const std::string& transactionId) {
  return Once(Make(GET, Key::Purchase, Json::Object({{"transactionId", transactionId}})));
}

Request PaymentRequests::WithdrawTransactionStart(const Json& body) {
  return Once(Make(POST, Key::WithdrawTransactionStart, body));
}

Request PaymentRequests::WithdrawBankTransactionStart(const Decimal& amount, long long bankTransferRecipientId,
                                                      const std::string& type) {
  return Once(Make(POST, Key::WithdrawTransactionStart,
                   Json::Object({{"amount", amount},
                                 {"bankTransferRecipientId", bankTransferRecipientId},
                                 {"creditCardId", 0},
                                 {"phone", nullptr},
                                 {"phoneProvider", nullptr},
                                 {"type", type}})));
}

Request PaymentRequests::GetWithdrawTransactionsList(int intervalFirstIndex) {
  return Make(POST, Key::WithdrawTransactionsList, Json::Object({{"intervalFirstIndex", intervalFirstIndex}}));
}

Request PaymentRequests::RemoveWithdrawTransaction(long long id) {
  return Once(Make(DELETE, Key::RemoveWithdrawTransaction, {id}));
}

Request PaymentRequests::DeleteCreditCard(const std::string& id) {
  return MakePart(POST, Key::PayOutDeleteCreditCard, {id, "delete"});
}

Request PaymentRequests::DeleteOplatiWallet(const std::string& id) {
  return MakePart(POST, Key::PayOutDeleteOplatiWallet, {id, "delete"});
}

Request PaymentRequests::TransactionStart(const Decimal& amount, int bankCode) {
  Json body = Json::Object({{"amount", amount}});
  if (bankCode) body.Set("bankCode", bankCode);
  return Once(Make(POST, bankCode ? Key::TransactionCoralPayStart : Key::TransactionStart, body));
}

}  // namespace features::payments
