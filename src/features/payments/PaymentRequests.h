/*
 * Gathers the payment requests as static functions without state: each returns a Request that the
 * caller has to send or, for Purchase, to open. Those that need no more than a route and a simple
 * body are written here, the others in the .cpp. Some take typed values and build the body
 * themselves; others take a ready Json, and then the caller answers for its keys.
 */
#pragma once
#include <string>

#include "api/requests/Make.h"
#include "engine/base/Decimal.h"
#include "features/payments/Payments.h"

namespace features::payments {

// Deposits and withdrawals.
struct PaymentRequests {
  // These two routes have names of their own, so that other code can refer to them and not repeat
  // the path; GetCardsList and DeleteCreditCard use them.
  static constexpr Route cards{"CardsList", "/api/v2/payments/cards"};
  static constexpr Route cardDeletion{"PayOutDeleteCreditCard", "/api/v2/payments/cards/{0}/delete", nowhere};

  // In a market where a bank is chosen, `bankCode` names it.
  static Request TransactionStart(const Decimal& amount, int bankCode = 0);
  // Asks by amount alone, and is wrapped in Once like the start of a payment.
  static Request Upsale(const Decimal& amount) {
    return Once(Make(POST, {"Upsale", "/api/v2/upsell/check"}, Json::Object({{"amount", amount}})));
  }
  static Request GetEripBankLongLink(const std::string& systemType, const std::string& bankId, const Decimal& amount,
                                     const std::string& platform);
  static Request GetEripBankShortLink(const std::string& systemType, const std::string& bankId, const Decimal& amount);
  static Request SendEripBankLinkBySms(const std::string& link);
  static Request SendEripBankLinkByPush(const std::string& link);
  static Request GetPurchaseTransactionsList(int intervalFirstIndex);
  static Request GetPurchaseTransactionConfig() {
    return Make(GET, {"PurchaseTransactionsConfig", "/api/v2/payments/purchase/configuration",
                      "/api/v2/payments/nig/purchase/paystack/configuration"});
  }
  static Request DisplayTransaction(const std::string& transactionId);
  // Opened as a link, never sent: the body becomes its query.
  static Request Purchase(const std::string& transactionId);
  // The body must already have the fields that its kind of withdrawal needs;
  // WithdrawBankTransactionStart shows a full set.
  static Request WithdrawTransactionStart(const Json& body);
  static Request WithdrawBankTransactionStart(const Decimal& amount, long long bankTransferRecipientId,
                                              const std::string& type);
  static Request GetWithdrawTransactionsList(int intervalFirstIndex);
  static Request GetWithdrawTransactionConfig() {
    return Make(GET, {"WithdrawTransactionConfig", "/api/v2/payments/withdraw/transactions/configuration"});
  }
  // Takes a number, while cards and wallets are named by text.
  static Request RemoveWithdrawTransaction(long long id);
  static Request GetWithdrawalGame() { return Make(GET, {"WithdrawalGame", "/api/v2/lobby/withdrawal_game"}); }
  static Request GetCardsList() { return Make(GET, cards); }
  // The provider is fixed in the path's query, so wallets of another one need a route of their
  // own.
  static Request GetOplatiList() { return Make(GET, {"OplatiList", "/api/v2/payments/wallets?providerName=OPLATI"}); }
  static Request DeleteCreditCard(const std::string& id);
  static Request DeleteOplatiWallet(const std::string& id);
  // Like the customer check below, it has a path in just one of the markets.
  static Request SendPayOutSms(const Json& body) {
    return Make(POST, {"PayOutSendSms", "/api/v2/payments/ipay/sendVerificationCode", nowhere}, body);
  }
  static Request PayOutCheckEripBankUser(const Json& body) {
    return Make(POST, {"PayOutCheckEripBankUser", "/api/v2/payments/erip/checkCustomerData", nowhere}, body);
  }
};

}  // namespace features::payments
