/*
 * Builds the requests for deposits, withdrawals and the means of payment; nothing is sent here. A
 * route holds a name and up to two paths, the second for the market whose paths contain "nig", and
 * `nowhere` stands where there is none for one of them. What moves or cancels money is wrapped in
 * Once, while lists, links and the deletion of cards and wallets are not. Keys in the bodies are
 * the casino's words and have to stay as they are.
 */
#include "features/payments/PaymentRequests.h"

namespace features::payments {

// Unlike the short link, the long one also depends on the platform.
Request PaymentRequests::GetEripBankLongLink(const std::string& systemType, const std::string& bankId,
                                             const Decimal& amount, const std::string& platform) {
  return Make(
      POST, {"PurchaseGetBankLongLink", "/api/v2/payments/url/full", nowhere},
      Json::Object({{"systemType", systemType}, {"bankId", bankId}, {"amount", amount}, {"platform", platform}}));
}

Request PaymentRequests::GetEripBankShortLink(const std::string& systemType, const std::string& bankId,
                                              const Decimal& amount) {
  return Make(POST, {"PurchaseGetBankShortLink", "/api/v2/payments/url/short", nowhere},
              Json::Object({{"systemType", systemType}, {"bankId", bankId}, {"amount", amount}}));
}

// Takes a finished link, so one of the two link requests has to be answered before.
Request PaymentRequests::SendEripBankLinkBySms(const std::string& link) {
  return Make(POST, {"PurchaseSendEripLinkBySms", "/api/v2/payments/url/sendSms", nowhere},
              Json::Object({{"url", link}}));
}

Request PaymentRequests::SendEripBankLinkByPush(const std::string& link) {
  return Make(POST, {"PurchaseSendEripLinkByPush", "/api/v2/payments/url/sendPush", nowhere},
              Json::Object({{"url", link}}));
}

Request PaymentRequests::GetPurchaseTransactionsList(int intervalFirstIndex) {
  return Make(POST,
              {"PurchaseTransactionsList", "/api/v2/payments/purchase/transactions",
               "/api/v2/payments/nig/purchase/transactions"},
              Json::Object({{"intervalFirstIndex", intervalFirstIndex}}));
}

// The two paths differ in more than "nig": one has "transaction", the other "transactions".
// Neither can be derived from the other.
Request PaymentRequests::DisplayTransaction(const std::string& transactionId) {
  return Make(POST,
              {"DisplayTransaction", "/api/v2/payments/purchase/transaction/displayed",
               "/api/v2/payments/nig/purchase/transactions/displayed"},
              Json::Object({{"transactionId", transactionId}}));
}

// The parameter is given as a body although the method is GET, since it ends up in the link's
// query.
Request PaymentRequests::Purchase(const std::string& transactionId) {
  return Once(Make(GET,
                   {"Purchase", "/api/v2/payments/purchase", "/api/v2/payments/nig/purchase/paystack/transactions/"},
                   Json::Object({{"transactionId", transactionId}})));
}

Request PaymentRequests::WithdrawTransactionStart(const Json& body) {
  return Once(Make(POST, {"WithdrawTransactionStart", "/api/v2/payments/withdraw/transactions/start"}, body));
}

// Fills the general withdrawal body for a bank transfer. Card and phone don't apply here, but
// their keys are still given, as 0 and null. Going through WithdrawTransactionStart, it gets the
// same route and the same Once.
Request PaymentRequests::WithdrawBankTransactionStart(const Decimal& amount, long long bankTransferRecipientId,
                                                      const std::string& type) {
  return WithdrawTransactionStart(Json::Object({{"amount", amount},
                                                {"bankTransferRecipientId", bankTransferRecipientId},
                                                {"creditCardId", 0},
                                                {"phone", nullptr},
                                                {"phoneProvider", nullptr},
                                                {"type", type}}));
}

Request PaymentRequests::GetWithdrawTransactionsList(int intervalFirstIndex) {
  return Make(POST, {"WithdrawTransactionsList", "/api/v2/payments/withdraw/transactions"},
              Json::Object({{"intervalFirstIndex", intervalFirstIndex}}));
}

Request PaymentRequests::RemoveWithdrawTransaction(long long id) {
  // The id belongs to the path and not to a body: 42 takes the place of {0}, giving
  // ".../transactions/42".
  return Once(Make(DELETE, {"RemoveWithdrawTransaction", "/api/v2/payments/withdraw/transactions/{0}"}, {id}));
}

// Cards and wallets are deleted by POST to a path ending in "delete", unlike a withdrawal, which
// uses the DELETE method.
Request PaymentRequests::DeleteCreditCard(const std::string& id) { return Make(POST, cardDeletion, {id}); }

Request PaymentRequests::DeleteOplatiWallet(const std::string& id) {
  return Make(POST, {"PayOutDeleteOplatiWallet", "/api/v2/payments/wallets/{0}/delete", nowhere}, {id});
}

// A bankCode of 0 means that no bank was chosen. Then the body is just the amount and goes to the
// common start; with 50 and code 7 it holds both and takes the route through the bank.
Request PaymentRequests::TransactionStart(const Decimal& amount, int bankCode) {
  Json body = Json::Object({{"amount", amount}});
  if (bankCode) body.Set("bankCode", bankCode);
  constexpr Route start{"TransactionStart", "/api/v2/payments/purchase/transaction/start"};
  // The first path is `nowhere`, so a bank code makes sense just in the market of the second.
  constexpr Route throughBank{"TransactionCoralPayStart", nowhere,
                              "/api/v2/payments/nig/purchase/coralpay/transactions/start"};
  return Once(Make(POST, bankCode ? throughBank : start, body));
}

}  // namespace features::payments
