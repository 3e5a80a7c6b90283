#include "standin/House.h"

namespace standin {
namespace {

// A hundredth of each bet falls into it, up to its limit. It pays whole cents, and begins anew with its first coins.
const bool open = House::Open([](House& house) {
  house.AddToBalance([](const Player& player, Json& balance) {
    if (!player.demo) balance.Set("piggyBank", player.kept["piggy"]);
  });
  house.Played([](Bet& bet) {
    if (bet.player.demo || bet.price == 0) return;
    Json& piggy = bet.player.kept.At("piggy");
    const double held = (std::round(piggy["balance"].Double() * 10'000) + double(bet.price)) / 10'000;
    piggy.Set("balance", std::min(held, piggy["maxBalance"].Double()));
  });
  house.Answer("POST /api/v2/piggy-bank/withdraw", [&house](Visit& visit) {
    Json& piggy = visit.player->kept.At("piggy");
    const Cents held = Cents(std::floor(piggy["balance"].Double() * 100 + 1e-6));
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
