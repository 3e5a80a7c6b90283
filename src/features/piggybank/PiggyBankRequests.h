#pragma once
#include "api/requests/Make.h"
#include "features/piggybank/PiggyBank.h"

namespace features::piggybank {

// What the piggy bank holds, and to take it.
struct PiggyBankRequests {
  static Request GetPiggyBankBalanceInfo() {
    return Make(GET, {"PiggyBankBalanceInfoGet", "/api/v2/piggy-bank/balance-info"});
  }
  static Request PostPiggyBankWithdraw() {
    return Once(Make(POST, {"PiggyBankWithdrawPost", "/api/v2/piggy-bank/withdraw"}));
  }
};

}  // namespace features::piggybank
