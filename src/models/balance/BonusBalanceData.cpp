/*
 * Keeps the amounts of one bonus kind and compares two such entries with a tolerance. Totals are
 * the entry's own amounts plus those of its wheels, summed at each call, so updating a wheel needs
 * no further step. Wheels are looked up by Id throughout.
 */
#include "models/balance/BonusBalanceData.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Log.h"

namespace models {
namespace {

bool Near(double a, double b, double apart) { return std::abs(a - b) < apart; }

bool Same(const SecretWheelBalanceData& a, const SecretWheelBalanceData* b) {
  return b && Near(a.Balance, b->Balance, 0.1) && Near(a.UnconfirmedBalance, b->UnconfirmedBalance, 0.1);
}

}  // namespace

double BonusBalanceData::Balance() const {
  double sum = balance;
  for (const auto& wheel : wheels) sum += wheel.Balance;
  return sum;
}

double BonusBalanceData::UnconfirmedBalance() const {
  double sum = unconfirmed;
  for (const auto& wheel : wheels) sum += wheel.UnconfirmedBalance;
  return sum;
}

bool BonusBalanceData::Equals(const BonusBalanceData& other) const {
  // Equal counts plus a match by Id make the order of wheels irrelevant. A wheel at 5 and 5.05
  // counts as the same, a plain balance with that gap doesn't.
  return currency == other.currency && Near(balance, other.balance, 0.01) &&
         Near(unconfirmed, other.unconfirmed, 0.01) && Near(unconfirmedCampaigns, other.unconfirmedCampaigns, 0.01) &&
         wheels.size() == other.wheels.size() && std::ranges::all_of(wheels, [&](const auto& wheel) {
           return Same(wheel, other.GetSecretWheelBalance(wheel.Id));
         });
}

const SecretWheelBalanceData* BonusBalanceData::GetSecretWheelBalance(int id) const {
  auto found = std::ranges::find(wheels, id, &SecretWheelBalanceData::Id);
  // The pointer leads into the vector, so adding a wheel may invalidate it.
  return found == wheels.end() ? nullptr : &*found;
}

int BonusBalanceData::GetFirstSecretWheelWithBalance() const {
  for (const auto& wheel : wheels)
    if (wheel.Balance > 0) return wheel.Id;
  MQLogger::LogError("Can't find first secret wheel with balance  ");
  return -1;
}

void BonusBalanceData::UpdateSecretBonusBalanceData(const std::vector<SecretWheelBalanceData>& fresh) {
  // Wheels that fresh doesn't name stay as they are: held 1 and 2, fresh 2 and 3 gives 1, new 2,
  // 3.
  for (const auto& wheel : fresh) {
    auto held = std::ranges::find(wheels, wheel.Id, &SecretWheelBalanceData::Id);
    if (held == wheels.end()) wheels.push_back(wheel);
    else *held = wheel;
  }
}

}  // namespace models
