#pragma once
#include "api/requests/Make.h"
#include "core/names/RequestKey.h"
#include "features/payments/Payments.h"

namespace features::payments {

// Deposits and withdrawals.
struct PaymentRequests : Builders {
  // In a market where a bank is chosen, `bankCode` names it.
  static Request TransactionStart(const Decimal& amount, int bankCode = 0);
  static Request Upsale(const Decimal& amount) { return Once(Make(POST, Key::Upsale, Json::Object({{"amount", amount}}))); }
  static Request GetEripBankLongLink(const std::string& systemType, const std::string& bankId, const Decimal& amount,
                                     const std::string& platform);
  static Request GetEripBankShortLink(const std::string& systemType, const std::string& bankId, const Decimal& amount);
  static Request SendEripBankLinkBySms(const std::string& link);
  static Request SendEripBankLinkByPush(const std::string& link);
  static Request GetPurchaseTransactionsList(int intervalFirstIndex);
  static Request GetPurchaseTransactionConfig() { return Make(GET, Key::PurchaseTransactionsConfig); }
  static Request DisplayTransaction(const std::string& transactionId);
  // Opened as a link, never sent: the body becomes its query.
  static Request Purchase(const std::string& transactionId);
  static Request WithdrawTransactionStart(const Json& body);
  static Request WithdrawBankTransactionStart(const Decimal& amount, long long bankTransferRecipientId,
                                              const std::string& type);
  static Request GetWithdrawTransactionsList(int intervalFirstIndex);
  static Request GetWithdrawTransactionConfig() { return Make(GET, Key::WithdrawTransactionConfig); }
  static Request RemoveWithdrawTransaction(long long id);
  static Request GetCardsList() { return Make(GET, Key::CardsList); }
  static Request GetOplatiList() { return Make(GET, Key::OplatiList); }
  static Request DeleteCreditCard(const std::string& id);
  static Request DeleteOplatiWallet(const std::string& id);
  static Request SendPayOutSms(const Json& body) { return Make(POST, Key::PayOutSendSms, body); }
  static Request PayOutCheckEripBankUser(const Json& body) { return Make(POST, Key::PayOutCheckEripBankUser, body); }
};

}  // namespace features::payments
