#pragma once
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "api/ReqEvtArgs.h"
#include "features/payments/records/PayOutTransactionData.h"

namespace features::payments {

// How far a withdrawal is that the player has ordered. "His books" are the casino's list of his withdrawals, which the
// history shows.
//   Prepared    his books are being read; the casino hasn't been asked for the money yet
//   Sent        the casino has been asked, and hasn't answered yet
//   Unanswered  the answer got lost, and his books don't show the withdrawal so far
//   Taken       the casino has said yes, and his books don't show the withdrawal so far
// The others are ends:
//   Accepted    his books show it
//   Returned    his books show it, and that its money went back to his balance
//   Refused     the casino has said no
//   Missing     it was never answered, and his books didn't show it for half a minute
//   Unfound     the same, but by now his books are longer than what was read of them: it may stand further down
//   Unlisted    the casino said yes a day ago, and his books still don't show it
NAMED_ENUM(PayOutStage, Prepared, Sent, Unanswered, Taken, Accepted, Returned, Refused, Missing, Unfound, Unlisted)

// A withdrawal that the player has ordered: all that is known of it, from his tap until he has read how it ended. The
// phone keeps it that long.
struct PayOutOrder {
  Decimal amount = field("amount");
  std::string type = field("type");                 // the casino's name of the way to pay out
  std::string bank = field("bank");                 // that of the bank, if he has chosen one
  Decimal calledOff = field("calledOff");           // what was cancelled for it, and is back on his balance
  std::vector<long long> known = field("known");    // the newest withdrawals in his books before this one
  std::vector<long long> others = field("others");  // later ones that turned out to be another order's
  long long since = field("since");                 // in milliseconds, by the servers' clock
  PayOutStage stage = StageOf(field("isUnsent"), field("isTaken"));

  // What only this run of the client knows.
  PayOutStage told = PayOutStage::Prepared;    // the last stage that he has read of; `Prepared` is none
  std::string target;                          // where the money goes: "4••• 4242", a wallet, a phone
  std::optional<PayOutTransactionData> entry;  // as his books show it
  ReqEvtArgs answer = ReqEvtArgs();            // the casino's, if it has refused

  // What the phone keeps.
  Json Write() const;
  // Finds this withdrawal in the player's books, which begin with the newest: it stands above all that was known
  // before. The amount there may be a little smaller, by the fee of the way to pay out.
  const PayOutTransactionData* FindIn(const std::vector<PayOutTransactionData>& books) const;
  // Whether the newest page of his books reaches back to the time of this order: else it says nothing of it.
  bool WouldStandIn(const PayOutTransactionListData& newest) const;

 private:
  static PayOutStage StageOf(bool isUnsent, bool isTaken) {
    return isUnsent ? PayOutStage::Prepared : isTaken ? PayOutStage::Taken : PayOutStage::Sent;
  }
};

// Withdrawals that the player wants to cancel, until he knows whether they are. The phone keeps them that long.
struct PayOutCancellation {
  std::vector<PayOutTransactionData> withdrawals = field("withdrawals");
  bool isForAnother = field("isForAnother");  // he wanted to order a new one in their place

  // What only this run of the client knows.
  std::set<long long> gone;           // those that nobody pays out any more
  ReqEvtArgs refusal = ReqEvtArgs();  // what the casino said of the others

  Json Write() const;
  bool IsWhole() const { return gone.size() == withdrawals.size(); }
  Decimal Returned() const;  // the money that is back on his balance
};

}  // namespace features::payments
