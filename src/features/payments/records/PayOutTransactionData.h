/*
 * Holds withdrawals as they are read from the casino's JSON, and sorts their statuses into the
 * groups that other code asks about. The member initialisers do the reading: most take a field as
 * it is, while amounts, type and details first pass through a conversion. A list record carries
 * one page of withdrawals together with values that apply beyond a single entry.
 */
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "core/Amounts.h"
#include "features/payments/records/TransactionsData.h"

namespace features::payments {

NAMED_ENUM(WithdrawTransactionStatus, COMPLETED = 0, REQUESTED = 1, AUTHORIZED = 2, CANCELLED = 3, IN_PROGRESS = 4,
           REJECTED = 5, PROCESSED = 6, REFUNDED = 7, FAILED = 8, EXPIRED = 9, SENT = 10)

NAMED_ENUM(WithdrawCardType, visa = 0, mastercard = 1, belcard = 2, maestro = 3, noname = 4)

struct CreditCardData {
  long long id = field("id");
  std::string brand = field("brand");
  int expMonth = field("expMonth"), expYear = field("expYear");
  std::string firstOne = field("firstOne"), lastFour = field("lastFour");  // digits of its number

  WithdrawCardType CardType() const;
  std::string Picture() const;
  // A first digit of 4 and last digits 4242 give "4••• 4242". Nothing is checked, so missing
  // digits leave just the dots and the space.
  std::string Number() const { return firstOne + "••• " + lastFour; }
};

// What the player entered for a bank.
struct EripTransactionField {
  std::string name = field("name"), value = field("value");
};
struct PayOutTransactionDetails {
  std::vector<EripTransactionField> Fields = field("eripData");
  std::string ServiceId = field("serviceId"), BankID = field("eripBankId");
};

// A withdrawal as the casino has it in its books.
struct PayOutTransactionData {
  long long id = field("id");
  Decimal amount = InCents(field("amount"));
  std::string code = field("code");
  // Empty when there is no card in the record, so test it before asking for a number or a picture.
  std::optional<CreditCardData> creditCard = maybe("creditCard");
  std::string startTime = field("startTime"), finishTime = field("finishTime"),
              autoWithdrawTime = field("autoWithdrawTime");
  std::string phoneNumber = field("phoneNumber"), phoneProvider = field("phoneProvider"), wallet = field("wallet");
  // A record without a status counts as IN_PROGRESS, which is neither waiting nor called off by
  // the tests below.
  WithdrawTransactionStatus status = field("status", WithdrawTransactionStatus::IN_PROGRESS);
  TransactionType type = TypeOf(field("type"));  // `None` for a way that this client doesn't know
  PayOutTransactionDetails Details = ReadDetails(field("data"));
  std::string StatusReason = field("statusReason");

  bool IsRequested() const { return status == WithdrawTransactionStatus::REQUESTED; }  // the player may still cancel it
  // Nothing is paid out any more.
  bool IsCalledOff() const {
    using enum WithdrawTransactionStatus;
    // Together with IsWaiting this doesn't cover the whole enum: COMPLETED, PROCESSED and
    // IN_PROGRESS are in neither group, so "not called off" doesn't mean "still waiting".
    return status == CANCELLED || status == REJECTED || status == REFUNDED || status == FAILED || status == EXPIRED;
  }
  // The status alone isn't enough, since a refund may have another reason. A withdrawal that
  // passes here is also called off.
  bool HasWrongCode() const {
    return status == WithdrawTransactionStatus::REFUNDED && StatusReason == "INCORRECT_VERIFICATION_CODE";
  }
  // True while the withdrawal waits to be paid out.
  bool IsWaiting() const {
    // Wider than IsRequested: AUTHORIZED and SENT still wait, but the player can't cancel them any
    // more.
    return IsRequested() || status == WithdrawTransactionStatus::AUTHORIZED ||
           status == WithdrawTransactionStatus::SENT;
  }

  static TransactionType TypeOf(std::string name);
  static std::string PictureOf(TransactionType type);

 private:
  static PayOutTransactionDetails ReadDetails(std::string json);
};

struct PayOutTransactionListData {
  std::vector<PayOutTransactionData> transactions = field("transactions");
  Decimal monthSumAmount = InCents(field("monthSumAmount"));
  bool autoWithdrawEnabled = field("autoWithdrawEnabled");
  // PayOutOrder::WouldStandIn relies on this: false means that no older withdrawals follow, so an
  // order that isn't found is really absent from the list.
  bool hasNext = field("hasNext");
};

}  // namespace features::payments
