/*
 * Declares the builders for payment requests. Each returns a request and sends nothing, so the
 * caller decides when it goes out. The place of the token differs: the lists and settings take it
 * first, while methods with other data take that data before it. As ids and tokens are both
 * strings, a swapped pair still compiles.
 */
#pragma once
#include "api/RequestInfo.h"

namespace api {

// Deposits and withdrawals.
struct PaymentRequests {
  // In a market where a bank is chosen, `bankCode` names it.
  static Request TransactionStart(double amount, const std::string& token, AnswerHandler callback = {},
                                  int bankCode = 0);
  // Carries the amount alone, with no transaction id.
  static Request Upsale(double amount, const std::string& token, AnswerHandler callback = {});
  // Five strings surround the amount, three of them before or after it in a fixed order that the
  // compiler cannot check.
  static Request GetEripBankLongLink(const std::string& systemType, const std::string& bankId, double amount,
                                     const std::string& platform, const std::string& token,
                                     AnswerHandler callback = {});
  static Request GetEripBankShortLink(const std::string& systemType, const std::string& bankId, double amount,
                                      const std::string& token, AnswerHandler callback = {});
  static Request SendEripBankLinkBySms(const std::string& link, const std::string& token, AnswerHandler callback = {});
  static Request SendEripBankLinkByPush(const std::string& link, const std::string& token, AnswerHandler callback = {});
  static Request GetPurchaseTransactionsList(const std::string& token, int intervalFirstIndex,
                                             AnswerHandler callback = {});
  static Request GetPurchaseTransactionConfig(const std::string& token, AnswerHandler callback = {});
  // The transaction id comes first and the token second, as in Purchase below.
  static Request DisplayTransaction(const std::string& transactionId, const std::string& token,
                                    AnswerHandler callback = {});
  // Opened as a link, never sent: the body becomes its query.
  static Request Purchase(const std::string& transactionId, const std::string& token);
  static Request GetClosedTransactionsCount(const std::string& token, AnswerHandler callback = {});
  // For a body the caller has built; the bank variant below builds its own from single values.
  static Request WithdrawTransactionStart(const Json& body, const std::string& token, AnswerHandler callback = {});
  static Request WithdrawBankTransactionStart(double amount, long long bankTransferRecipientId, const std::string& type,
                                              const std::string& token, AnswerHandler callback = {});
  // Pages by the index of the first entry, as the purchase list does, and likewise takes no page
  // size.
  static Request GetWithdrawTransactionsList(const std::string& token, int intervalFirstIndex,
                                             AnswerHandler callback = {});
  static Request GetWithdrawTransactionConfig(const std::string& token, AnswerHandler callback = {});
  // The id is a number here, while those of cards and wallets are strings.
  static Request RemoveWithdrawTransaction(long long id, const std::string& token, AnswerHandler callback = {});
  static Request GetCardsList(const std::string& token, AnswerHandler callback = {});
  static Request GetOplatiList(const std::string& token, AnswerHandler callback = {});
  // The id comes before the token. It becomes a path step, not a body field.
  static Request DeleteCreditCard(const std::string& id, const std::string& token, AnswerHandler callback = {});
  static Request DeleteOplatiWallet(const std::string& id, const std::string& token, AnswerHandler callback = {});
  static Request SendPayOutSms(const Json& body, const std::string& token, AnswerHandler callback = {});
  static Request PayOutCheckEripBankUser(const Json& body, const std::string& token, AnswerHandler callback = {});
};

}  // namespace api
