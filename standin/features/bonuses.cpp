/*
 * Carries a player's bonuses from choice to end, as records in his kept "bonusAccounts". Taking
 * one leaves it ACTIVATED; the next deposit makes it IN_PROGRESS with a balance and an amount to
 * be wagered, or finishes it if the deposit is too small. For a bet, Pay first fixes how much
 * comes out of bonus money, and OnPlayed later takes that sum from the accounts and counts the
 * wager. An account ends by being wagered, emptied, cancelled or timed out, and its status decides
 * whether its balance still counts as money.
 */
#include "engine/base/Text.h"
#include "standin/House.h"

// Bonus money: one bonus waits for a deposit, others are played. They pay for bets once the player's own money is not
// enough, and what is left of one is his when its bets have come together.
namespace standin {
namespace {

// In milliseconds, the unit in which house.Now() and the end times are reckoned.
constexpr long long day = 86'400'000;

// Gives the first account whose field has that text, or null. The pointer leads into the player's
// kept list, so it must not be used after accounts are added or erased.
Json* Account(Player& player, std::string_view key, std::string_view wanted) {
  for (Json& one : player.kept.At("bonusAccounts").Items())
    if (one[key].Text() == wanted) return &one;
  return nullptr;
}

// An empty list allows all games.
bool Counts(const Json& allowed, const std::string& game) {
  return allowed.Items().empty() || std::ranges::any_of(allowed.Items(), [&](const Json& one) {
           return engine::SameIgnoringCase(one.Text(), game);
         });
}

class Bonuses {
 public:
  explicit Bonuses(House& house) : house(house) {}

  Json Take(Visit& visit);
  Json GiveUp(Visit& visit);
  void OnDeposit(Player& player, Cents amount);
  static Cents Money(const Player& player);  // of all that he plays
  static void Pay(Bet& bet);
  void OnPlayed(const Bet& bet);
  void RunOut(Player& player, const Json& id);

 private:
  std::string Now() const { return std::to_string(house.Now()); }
  void End(Player& player, Json& account, const char* status, const char* why);

  House& house;
};

Json Bonuses::Take(Visit& visit) {
  Json& accounts = visit.player->kept.At("bonusAccounts");
  for (const Json& rule : visit.player->kept["bonusRules"].Items()) {
    // The waiting bonus is replaced after a rule has matched, so an unknown id leaves it as it
    // was.
    if (rule["id"].Int() != engine::ParseWhole(visit.stars[0])) continue;
    // At most one account may wait, since OnDeposit takes the first ACTIVATED one that it finds.
    std::erase_if(accounts.Items(), [](const Json& one) { return one["status"].Text() == "ACTIVATED"; });
    // The whole rule goes into the account. Later steps read the terms there, so a change in
    // "bonusRules" doesn't touch a bonus already taken.
    accounts.Add(Json::Object({{"id", house.NextId()},
                               {"type", rule["type"]},
                               {"status", "ACTIVATED"},
                               {"createdAt", Now()},
                               {"initBalance", 0},
                               {"rule", rule}}));
    return Json::Object();
  }
  throw Refusal(400, "BONUS_RULE_NOT_FOUND");
}

// How it ended is told with the next answer to a finished game, too.
void Bonuses::End(Player& player, Json& account, const char* status, const char* why) {
  account.Set("status", status).Set("finishCode", why).Set("closedAt", Now());
  Json change = Json::Object({{"id", account["id"]}, {"status", status}, {"finishCode", why}});
  if (std::string_view(status) == "COMPLETED") {
    // What is left becomes the player's own money. The account keeps its figure, but Money no
    // longer counts it because the status has changed. The balance must therefore be up to date
    // before End is called.
    player.balance += ReadCents(account["balance"]);
    change.Set("withdrawAmount", account["balance"]);
  }
  player.kept.At("bonusMoneyChanges").Add(change);
}

Json Bonuses::GiveUp(Visit& visit) {
  Json* account = Account(*visit.player, "id", visit.stars[0]);
  // An unknown id gives an empty status and so meets the same refusal as a bonus that is already
  // over.
  const std::string status = account ? (*account)["status"].Text() : "";
  if (status != "ACTIVATED" && status != "IN_PROGRESS") throw Refusal(400, "BONUS_ACCOUNT_NOT_FOUND");
  // This doesn't go through End: the rest of the bonus is not paid out, and no entry is added to
  // "bonusMoneyChanges".
  account->Set("status", "CANCELED").Set("finishCode", "USER_MANUAL_FINISHED").Set("closedAt", Now());
  return Json::Object();
}

// Whatever else he plays: he has paid in for this one.
void Bonuses::OnDeposit(Player& player, Cents amount) {
  Json* account = Account(player, "status", "ACTIVATED");
  if (!account) return;
  // A copy, so that the terms stay good while the account itself is being changed.
  const Json rule = (*account)["rule"];
  // A deposit below the minimum uses the bonus up; it doesn't go on waiting for a larger one.
  if (amount < ReadCents(rule["minDepositAmount"])) {
    account->Set("status", "FINISHED").Set("finishCode", "SMALL_PURCHASE").Set("closedAt", Now());
    return;
  }
  // With a multiplier of 0.5 and a maximum of 4000 cents, a deposit of 6000 brings 3000, and one
  // of 10000 brings 4000 instead of 5000.
  const Cents bonus =
      std::min(ReadCents(rule["maxBonusAmount"]), Cents(std::llround(double(amount) * rule["multiplier"].Double())));
  const long long end = house.Now() + rule["wageringDuration"].Int(30) * day;
  // The bonus times "wageringNumber" has to be bet: 4000 cents with a number of 20 ask for bets of
  // 80000.
  account->Set("status", "IN_PROGRESS")
      .Set("balance", MoneyNumber(bonus))
      .Set("initBalance", MoneyNumber(bonus))
      .Set("wageringBalance", 0)
      .Set("wageringMinBalance", MoneyNumber(bonus * rule["wageringNumber"].Int()))
      .Set("wageringStartTime", Now())
      .Set("wageringEndTime", std::to_string(end));
  // The timer carries the id, not the account, because the list may have changed by then.
  house.At(end, player, "bonus runs out", (*account)["id"]);
}

// The bonus may have ended before its timer comes, hence the look at the status. FINISHED means
// that the rest is not paid out.
void Bonuses::RunOut(Player& player, const Json& id) {
  Json* account = Account(player, "id", id.Text());
  if (account && (*account)["status"].Text() == "IN_PROGRESS") End(player, *account, "FINISHED", "WAGERING_EXPIRED");
}

Cents Bonuses::Money(const Player& player) {
  Cents sum = 0;
  for (const Json& one : player.kept["bonusAccounts"].Items())
    if (one["status"].Text() == "IN_PROGRESS") sum += ReadCents(one["balance"]);
  return sum;
}

// A bet of 500 with 300 of his own takes 200 from the bonuses, if they hold that much. When his
// own money is enough, the difference is below zero and becomes 0.
void Bonuses::Pay(Bet& bet) { bet.bonus = std::clamp<Cents>(bet.price - bet.player.balance, 0, Money(bet.player)); }

// The oldest one pays first. The bet counts for each of them, unless that is for other games.
void Bonuses::OnPlayed(const Bet& bet) {
  if (bet.price == 0) return;
  // Works on a copy and puts it back at the end, because End adds to the same kept data during the
  // loop.
  Json accounts = bet.player.kept["bonusAccounts"];
  Cents owed = bet.bonus;
  for (Json& account : accounts.Items()) {
    if (account["status"].Text() != "IN_PROGRESS") continue;
    // The full price counts towards the wager, not just the part that the bonus paid. The sum
    // stops at the goal: with 79800 of 80000 wagered, a bet of 500 gives 80000.
    const Cents wanted = ReadCents(account["wageringMinBalance"]), has = ReadCents(account["balance"]),
                pays = std::min(owed, has), counted = Counts(account["rule"]["allowedGames"], bet.game) ? bet.price : 0,
                played = std::min(wanted, ReadCents(account["wageringBalance"]) + counted);
    owed -= pays;
    account.Set("wageringBalance", MoneyNumber(played)).Set("balance", MoneyNumber(has - pays));
    // The goal is looked at first, so a bonus whose last cent pays for the completing bet ends as
    // COMPLETED with nothing left, not as BALANCE_ZERO.
    if (played >= wanted) End(bet.player, account, "COMPLETED", "UNDEFINED");
    else if (has == pays) End(bet.player, account, "FINISHED", "BALANCE_ZERO");
  }
  bet.player.kept.Set("bonusAccounts", std::move(accounts));
}

const bool bonuses = House::Open([](House& house) {
  // The callbacks that capture this pointer keep the object alive for as long as they exist.
  auto bonuses = std::make_shared<Bonuses>(house);
  house.Answer<Bonuses>(bonuses, {{"POST /api/v2/bonus-money/create/*", &Bonuses::Take},
                                  {"POST /api/v2/bonus-money/*/cancel", &Bonuses::GiveUp}});
  house.AddToBalance([](const Player& player, Json& balance) {
    balance.Set("bonusMoneyTotalBalance", MoneyNumber(Bonuses::Money(player)));
  });
  house.Deposited([=](Player& player, Cents amount) { bonuses->OnDeposit(player, amount); });
  house.Betting([](Bet& bet) { Bonuses::Pay(bet); });
  house.Played([=](Bet& bet) { bonuses->OnPlayed(bet); });
  house.Due("bonus runs out", [=](Player& player, const Json& id) { bonuses->RunOut(player, id); });
  house.Finished([](Visit& visit, Json& answer) {
    if (const Json* changes = visit.player->kept.Find("bonusMoneyChanges")) answer.Set("bonusMoneyChanges", *changes);
    // Removed once told, so that a change appears in one answer and not again in the next.
    visit.player->kept.Remove("bonusMoneyChanges");
  });
});

}  // namespace
}  // namespace standin
