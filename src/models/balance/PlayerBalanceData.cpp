/*
 * Makes the next balance out of the held one and a JSON change that may name only some parts. With
 * copies the held balance, then overwrites what the change tells. Currencies and bonuses are
 * merged entry by entry, while the piggy bank and the contests are replaced whole. A first answer
 * takes the same path, beginning from an empty balance.
 */
#include "models/balance/PlayerBalanceData.h"

#include "engine/base/Text.h"

namespace models {
namespace {

// An answer may tell only the currencies that changed.
MetaMoneyBalanceData WithHeld(MetaMoneyBalanceData fresh, const std::optional<MetaMoneyBalanceData>& held) {
  // Fresh entries win, and held ones are added only for currencies the answer left out. Spending a
  // currency to nothing must therefore arrive as an entry with 0, not as a missing one.
  if (held)
    for (const ExchangeRate& one : held->metaMoneyBalance)
      if (!FindByType(fresh.metaMoneyBalance, one.moneyType)) fresh.metaMoneyBalance.push_back(one);
  return fresh;
}

// The third part is the number: "SECRET_WHEEL_2" gives 2. "SECRET_WHEEL" has only two parts and
// gives nothing, so WithBonuses passes over it.
std::optional<int> SecretWheelNumber(const std::string& currency) {  // "SECRET_WHEEL_2"
  auto parts = Split(currency, "_");
  auto number = parts.size() > 2 ? ParseWhole(parts[2]) : std::nullopt;
  return number ? std::optional(static_cast<int>(*number)) : std::nullopt;
}

std::vector<BonusBalanceData> WithBonuses(std::vector<BonusBalanceData> held, const Json& fresh) {
  std::vector<SecretWheelBalanceData> wheels;
  // Searches anew on each call, since a push_back into held may move its entries and end earlier
  // iterators.
  auto place = [&](BonusBalanceType type) { return std::ranges::find(held, type, &BonusBalanceData::Currency); };
  for (const Json& one : fresh.Items()) {
    std::string currency = one["currency"].Text();
    double balance = one["balance"].Double(), unconfirmed = one["unconfirmedBalance"].Double();
    if (currency.starts_with("SECRET_WHEEL")) {
      if (auto number = SecretWheelNumber(currency)) wheels.push_back({*number, balance, unconfirmed});
      continue;
    }
    auto type = ParseEnum<BonusBalanceType>(currency);
    if (!type) continue;
    auto known = place(*type);
    // The held campaigns balance is the fallback for an entry that doesn't bring its own, because
    // the whole entry is replaced below.
    double campaigns = known == held.end() ? 0 : known->UnconfirmedCampaignsBalance();
    BonusBalanceData entry(*type, balance, unconfirmed, one["unconfirmedCampaignsBalance"].Double(campaigns));
    if (known == held.end()) held.push_back(entry);
    else *known = entry;
  }
  // All the wheels share one SECRET_WHEEL entry, so they are gathered first and handed over
  // together. A change without wheels leaves that entry alone.
  if (wheels.empty()) return held;
  auto known = place(BonusBalanceType::SECRET_WHEEL);
  if (known == held.end()) known = held.insert(held.end(), BonusBalanceData(std::vector<SecretWheelBalanceData>()));
  known->UpdateSecretBonusBalanceData(wheels);
  return held;
}

}  // namespace

// Null both before any bonuses were told and when this type isn't among them. The pointer lives
// only as long as this balance.
const BonusBalanceData* PlayerBalanceData::GetBalanceByCurrency(BonusBalanceType type) const {
  if (!BonusBalances) return nullptr;
  auto found = std::ranges::find(*BonusBalances, type, &BonusBalanceData::Currency);
  return found == BonusBalances->end() ? nullptr : &*found;
}

PlayerBalanceData PlayerBalanceData::With(const Json& change) const {
  PlayerBalanceData next = *this;
  // A null part counts as not told and stays as held.
  auto told = [&](const char* key) { return !change[key].IsNull(); };
  auto amount = [&](const char* key, const Decimal& held) { return Reading<Decimal>::Read(change[key], held); };
  next.Balance = amount("balance", Balance);
  next.BonusMoneyTotalBalance = amount("bonusMoneyTotalBalance", BonusMoneyTotalBalance);
  next.DailyBetsSum = amount("dailyBetsSum", DailyBetsSum);
  next.Prize = amount("prize", Prize);
  if (told("piggyBank")) next.PiggyBank = ReadValue<PiggyBalanceData>(change["piggyBank"]);
  if (told("contests")) next.ContestBalance = ReadValue<std::vector<long long>>(change["contests"]);
  if (told("metaMoney"))
    next.MetaMoneyBalanceData =
        WithHeld(ReadValue<models::MetaMoneyBalanceData>(change["metaMoney"]), MetaMoneyBalanceData);
  if (told("bonusBalances"))
    next.BonusBalances = WithBonuses(BonusBalances.value_or(std::vector<BonusBalanceData>()), change["bonusBalances"]);
  return next;
}

}  // namespace models
