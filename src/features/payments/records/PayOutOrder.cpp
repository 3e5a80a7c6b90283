/*
 * Writes orders and cancellations as JSON, and looks for an order among the withdrawals that the
 * casino lists. The search relies on the list beginning with the newest, and on the ids in `known`
 * and `others` to tell this order from its neighbours.
 */
#include "features/payments/records/PayOutOrder.h"

#include "engine/base/Lists.h"

namespace features::payments {

Json PayOutOrder::Write() const {
  return Json::Object({{"amount", amount},
                       {"type", type},
                       {"bank", bank},
                       {"calledOff", calledOff},
                       {"known", known},
                       {"others", others},
                       {"since", since},
                       {"isTaken", stage == PayOutStage::Taken},
                       {"isUnsent", stage == PayOutStage::Prepared}});
}

const PayOutTransactionData* PayOutOrder::FindIn(const std::vector<PayOutTransactionData>& books) const {
  const PayOutTransactionData* lessFee = nullptr;
  for (const PayOutTransactionData& one : books) {
    // From the first known id on, everything is older than the order, so the search ends. Ids in
    // `others` are only skipped, as this order may stand below them.
    if (Contains(known, one.id)) break;
    if (Contains(others, one.id)) continue;
    if (IsSame32Bit(one.amount, amount)) return &one;
    // For an order of 100, amounts from 90 up to just under 100 pass. The first such entry of the
    // same type is only remembered, because an equal amount further down still wins.
    const bool isLessFee = one.amount < amount && one.amount * 10 >= amount * 9;  // no fee is more than a tenth
    if (!lessFee && isLessFee && one.type == PayOutTransactionData::TypeOf(type)) lessFee = &one;
  }
  return lessFee;
}

bool PayOutOrder::WouldStandIn(const PayOutTransactionListData& newest) const {
  auto isKnown = [this](const PayOutTransactionData& one) { return Contains(known, one.id); };
  // Without a further page the list is complete, so it counts even if no known id is in it.
  return !newest.hasNext || std::ranges::any_of(newest.transactions, isKnown);
}

Json PayOutCancellation::Write() const {
  Json list = Json::List();
  for (const PayOutTransactionData& one : withdrawals) list.Add(Json::Object({{"id", one.id}, {"amount", one.amount}}));
  return Json::Object({{"withdrawals", list}, {"isForAnother", isForAnother}});
}

Decimal PayOutCancellation::Returned() const {
  Decimal sum;
  // A partly successful cancellation counts only what is gone: of 20 and 30 with just the second
  // gone, 30.
  for (const PayOutTransactionData& one : withdrawals)
    if (gone.contains(one.id)) sum += one.amount;
  return sum;
}

}  // namespace features::payments
