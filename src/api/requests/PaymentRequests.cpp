/*
 * Builds the requests for deposits, withdrawals, bank links and saved payment means. Most methods
 * only name a key and lay out the body. Once wraps the requests that start or remove a
 * transaction, along with the upsale and the purchase link; lists, settings, bank links, messages
 * and the deletion of saved cards or wallets go without it. Amounts are passed on as doubles, with
 * no rounding or range check here.
 */
#include "api/requests/PaymentRequests.h"

#include "api/requests/Make.h"

namespace api {

Request PaymentRequests::Upsale(double amount, const std::string& token, AnswerHandler callback) {
  return Once(Make(POST, Key::Upsale, token, callback, Json::Object({{"amount", amount}})));
}

// The long link differs from the short one by its key and by the platform field, which the short
// one does not send.
Request PaymentRequests::GetEripBankLongLink(const std::string& systemType, const std::string& bankId, double amount,
                                             const std::string& platform, const std::string& token,
                                             AnswerHandler callback) {
  return Make(
      POST, Key::PurchaseGetBankLongLink, token, callback,
      Json::Object({{"systemType", systemType}, {"bankId", bankId}, {"amount", amount}, {"platform", platform}}));
}

Request PaymentRequests::GetEripBankShortLink(const std::string& systemType, const std::string& bankId, double amount,
                                              const std::string& token, AnswerHandler callback) {
  return Make(POST, Key::PurchaseGetBankShortLink, token, callback,
              Json::Object({{"systemType", systemType}, {"bankId", bankId}, {"amount", amount}}));
}

// Sends on a link the caller already holds. The push variant has the same body and differs only in
// its key.
Request PaymentRequests::SendEripBankLinkBySms(const std::string& link, const std::string& token,
                                               AnswerHandler callback) {
  return Make(POST, Key::PurchaseSendEripLinkBySms, token, callback, Json::Object({{"url", link}}));
}

Request PaymentRequests::SendEripBankLinkByPush(const std::string& link, const std::string& token,
                                                AnswerHandler callback) {
  return Make(POST, Key::PurchaseSendEripLinkByPush, token, callback, Json::Object({{"url", link}}));
}

// Only the start of the interval is sent, with no size: index 20 asks from position 20, and how
// many come back is not chosen here.
Request PaymentRequests::GetPurchaseTransactionsList(const std::string& token, int intervalFirstIndex,
                                                     AnswerHandler callback) {
  return Make(POST, Key::PurchaseTransactionsList, token, callback,
              Json::Object({{"intervalFirstIndex", intervalFirstIndex}}));
}

Request PaymentRequests::GetPurchaseTransactionConfig(const std::string& token, AnswerHandler callback) {
  return Make(GET, Key::PurchaseTransactionsConfig, token, callback);
}

Request PaymentRequests::DisplayTransaction(const std::string& transactionId, const std::string& token,
                                            AnswerHandler callback) {
  return Make(POST, Key::DisplayTransaction, token, callback, Json::Object({{"transactionId", transactionId}}));
}

// Takes no handler and passes an empty one. The transaction id sits in the body even though this
// is a GET, because the query of the link is made from it.
Request PaymentRequests::Purchase(const std::string& transactionId, const std::string& token) {
  return Once(Make(GET, Key::Purchase, token, {}, Json::Object({{"transactionId", transactionId}})));
}

Request PaymentRequests::GetClosedTransactionsCount(const std::string& token, AnswerHandler callback) {
  return Make(GET, Key::GetClosedTransactionsCount, token, callback);
}

// The caller lays out the whole body, and it is passed on unchanged. For a bank transfer, the
// method below lays it out instead.
Request PaymentRequests::WithdrawTransactionStart(const Json& body, const std::string& token, AnswerHandler callback) {
  return Once(Make(POST, Key::WithdrawTransactionStart, token, callback, body));
}

// Goes to the same key as WithdrawTransactionStart, so both bodies must suit one address. The
// fields of the other ways to withdraw are kept in place with neutral values, 0 for the card and
// null for the phone and its provider, rather than left out.
Request PaymentRequests::WithdrawBankTransactionStart(double amount, long long bankTransferRecipientId,
                                                      const std::string& type, const std::string& token,
                                                      AnswerHandler callback) {
  return Once(Make(POST, Key::WithdrawTransactionStart, token, callback,
                   Json::Object({{"amount", amount},
                                 {"bankTransferRecipientId", bankTransferRecipientId},
                                 {"creditCardId", 0},
                                 {"phone", nullptr},
                                 {"phoneProvider", nullptr},
                                 {"type", type}})));
}

Request PaymentRequests::GetWithdrawTransactionsList(const std::string& token, int intervalFirstIndex,
                                                     AnswerHandler callback) {
  return Make(POST, Key::WithdrawTransactionsList, token, callback,
              Json::Object({{"intervalFirstIndex", intervalFirstIndex}}));
}

Request PaymentRequests::GetWithdrawTransactionConfig(const std::string& token, AnswerHandler callback) {
  return Make(GET, Key::WithdrawTransactionConfig, token, callback);
}

// The id is the only step and there is no body: the DELETE method itself says what to do.
Request PaymentRequests::RemoveWithdrawTransaction(long long id, const std::string& token, AnswerHandler callback) {
  return Once(Make(DELETE, Key::RemoveWithdrawTransaction, {id}, token, callback));
}

Request PaymentRequests::GetCardsList(const std::string& token, AnswerHandler callback) {
  return Make(GET, Key::CardsList, token, callback);
}

Request PaymentRequests::GetOplatiList(const std::string& token, AnswerHandler callback) {
  return Make(GET, Key::OplatiList, token, callback);
}

// Unlike the withdrawal above, this deletes by POST, with "delete" as a step after the id. The
// wallet variant works the same way under its own key.
Request PaymentRequests::DeleteCreditCard(const std::string& id, const std::string& token, AnswerHandler callback) {
  return MakePart(POST, Key::PayOutDeleteCreditCard, {id, "delete"}, token, callback);
}

Request PaymentRequests::DeleteOplatiWallet(const std::string& id, const std::string& token, AnswerHandler callback) {
  return MakePart(POST, Key::PayOutDeleteOplatiWallet, {id, "delete"}, token, callback);
}

// The caller supplies the finished body, so its field names are not checked here. The same holds
// for the bank user check below.
Request PaymentRequests::SendPayOutSms(const Json& body, const std::string& token, AnswerHandler callback) {
  return Make(POST, Key::PayOutSendSms, token, callback, body);
}

Request PaymentRequests::PayOutCheckEripBankUser(const Json& body, const std::string& token, AnswerHandler callback) {
  return Make(POST, Key::PayOutCheckEripBankUser, token, callback, body);
}

// A bank code of 0 means that no bank was chosen. The code decides both the key and the body, and
// the two must stay in step: amount 50 with code 0 goes to TransactionStart with the amount alone,
// while amount 50 with code 7 goes to the other key with bankCode 7 added.
Request PaymentRequests::TransactionStart(double amount, const std::string& token, AnswerHandler callback,
                                          int bankCode) {
  Json body = Json::Object({{"amount", amount}});
  if (bankCode) body.Set("bankCode", bankCode);
  return Once(Make(POST, bankCode ? Key::TransactionCoralPayStart : Key::TransactionStart, token, callback, body));
}

}  // namespace api
