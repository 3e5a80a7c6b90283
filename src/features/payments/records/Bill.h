#pragma once
#include "engine/base/Decimal.h"
#include "engine/data/Field.h"
#include "features/payments/Payments.h"

namespace features::payments {

// What he was to pay at his bank or in the app of a wallet, and since when, in milliseconds by the servers' clock.
struct Bill {
  Decimal amount = field("amount");  // 0: nobody knows
  long long since = field("since");

  Json Write() const { return Json::Object({{"amount", amount}, {"since", since}}); }
};

}  // namespace features::payments

namespace engine {

template <> struct Reading<features::payments::Bill> {
  static features::payments::Bill Read(const Json& json) {
    if (!json.IsObject()) return {0, json.Int()};  // older clients kept only the time
    return ReadRecord<features::payments::Bill>(json);
  }
};

}  // namespace engine
