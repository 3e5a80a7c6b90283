#include "engine/base/Text.h"
#include "standin/House.h"

namespace standin {
namespace {

Json* Account(Player& player, std::string_view status) {
  for (Json& one : player.kept.At("bonusAccounts").Items())
    if (one["status"].Text() == status) return &one;
  return nullptr;
}

// Bonus money: one waits for a deposit, another is played through. When its bets have come together, it is paid out.
const bool bonuses = House::Open([](House& house) {
  house.Answer("POST /api/v2/bonus-money/create/*", [](Visit& visit) {
    Json& accounts = visit.player->kept.At("bonusAccounts");
    for (const Json& rule : visit.player->kept["bonusRules"].Items()) {
      if (rule["id"].Int() != engine::ParseWhole(visit.stars[0])) continue;
      std::erase_if(accounts.Items(), [](const Json& one) { return one["status"].Text() == "ACTIVATED"; });
      accounts.Add(Json::Object({{"id", accounts.Size() + 100},
                                 {"type", rule["type"]},
                                 {"status", "ACTIVATED"},
                                 {"createdAt", "1798000000000"},
                                 {"initBalance", 0},
                                 {"rule", rule}}));
      return Json::Object();
    }
    throw Refusal(400, "BONUS_RULE_NOT_FOUND");
  });
  house.AddToBalance([](const Player& player, Json& balance) {
    balance.Set("bonusMoneyTotalBalance", 0);
    for (const Json& one : player.kept["bonusAccounts"].Items())
      if (one["status"].Text() == "IN_PROGRESS") balance.Set("bonusMoneyTotalBalance", one["balance"]);
  });
  house.Played([](Bet& bet) {
    Json* account = Account(bet.player, "IN_PROGRESS");
    if (!account || bet.price == 0) return;
    Cents wanted = ReadCents((*account)["wageringMinBalance"]);
    Cents played = std::min(wanted, ReadCents((*account)["wageringBalance"]) + bet.price);
    account->Set("wageringBalance", MoneyNumber(played));
    if (played < wanted) return;
    Json change =
        Json::Object({{"id", (*account)["id"]}, {"status", "COMPLETED"}, {"withdrawAmount", (*account)["balance"]}});
    bet.player.kept.Set("bonusMoneyChanges", Json::List({change}));
    bet.player.balance += ReadCents((*account)["balance"]);
    account->Set("status", "COMPLETED");
  });
  house.Finished([](Visit& visit, Json& answer) {
    if (const Json* changes = visit.player->kept.Find("bonusMoneyChanges")) answer.Set("bonusMoneyChanges", *changes);
    visit.player->kept.Remove("bonusMoneyChanges");
  });
});

}  // namespace
}  // namespace standin
