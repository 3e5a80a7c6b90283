#pragma once
#include "api/requests/Make.h"
#include "core/names/RequestKey.h"
#include "features/piggybank/PiggyBank.h"

namespace features::piggybank {

// What the piggy bank holds, and to take it.
struct PiggyBankRequests : Builders {
  static Request GetPiggyBankBalanceInfo() { return Make(GET, Key::PiggyBankBalanceInfoGet); }
  static Request PostPiggyBankWithdraw() { return Once(Make(POST, Key::PiggyBankWithdrawPost)); }
};

}  // namespace features::piggybank
