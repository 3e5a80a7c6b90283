#include "standin/House.h"

namespace standin {
namespace {

// It pays what it holds, and begins anew with its first coins.
const bool open = House::Open([](House& house) {
  house.Answer("POST /api/v2/piggy-bank/withdraw", [&house](Visit& visit) {
    Json& piggy = visit.player->kept.At("piggy");
    Cents held = ReadCents(piggy["balance"]);
    if (held < ReadCents(piggy["withdrawalMinAmount"])) throw Refusal(400, "PIGGY_BANK_BALANCE_TOO_SMALL");
    visit.player->balance += held;
    piggy.Set("balance", piggy["initialAmount"]);
    return Json::Object({{"oldBalance", MoneyNumber(held)},
                         {"newBalance", piggy["balance"]},
                         {"playerBalance", house.games.Balance(*visit.player)}});
  });
});

}  // namespace
}  // namespace standin
