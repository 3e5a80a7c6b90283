#pragma once
#include <string>
#include <vector>

#include "core/Amounts.h"
#include "core/time/DateTimeExtensions.h"
#include "features/payments/records/LocalizedTextData.h"

namespace features::payments {

NAMED_ENUM(PayInTransactionStatus, IN_PROGRESS = 0, EXPIRED = 1, COMPLETED = 2, FAILED = 3)

// A deposit as the casino has it in its books.
struct PayInTransactionData {
  Decimal amount = InCents(field("amount"));
  bool displayed = field("displayed");  // the player was told that it came in
  long long id = field("id");
  std::string startTime = field("startTime"), finishTime = field("finishTime");
  PayInTransactionStatus status = field("status", PayInTransactionStatus::IN_PROGRESS);

  const std::string& EndOrStart() const { return finishTime.empty() ? startTime : finishTime; }
};

struct PayInTransactionListData {
  std::vector<PayInTransactionData> transactions = field("transactions");
  bool hasNext = field("hasNext");
};

// The casino offers something for a larger deposit.
struct UpsaleData {
  long long id = field("id");
  LocalizedTextData header = Both(field("header"), field("headerEng"));
  LocalizedTextData description = Both(field("description"), field("descriptionEng"));
  LocalizedTextData prize = Both(field("prizeDescription"), field("prizeDescriptionEng"));
  DateTime startDate = DateOf(field("startDate")), finishDate = DateOf(field("finishDate"));  // local
  Decimal depositAmount = field("depositAmount");

  static LocalizedTextData Both(std::string ru, std::string en) { return {.RU = std::move(ru), .EN = std::move(en)}; }
};

}  // namespace features::payments
