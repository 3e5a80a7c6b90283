#pragma once
#include <functional>
#include <optional>
#include <string>

#include "api/Asking.h"
#include "engine/scene/Component.h"
#include "features/payments/records/PayInTransactionData.h"
#include "features/payments/records/TransactionsData.h"
#include "services/popups/IPopup.h"

namespace features::payments {

// Before a deposit the casino may offer something for a larger one.
class Upsale : public Component {
 public:
  // `then` hears which amount the player wants to pay in after the offer, or nothing if he has closed it. If the casino
  // doesn't answer he pays what he chose.
  using Then = std::function<void(std::optional<Decimal>)>;
  // What a campaign that has asked for an amount says of another one; empty without a campaign.
  using Campaign = std::function<std::string(const Decimal& other)>;
  // Only what the way to pay takes (`range`) is offered.
  void UpsaleCheck(const Decimal& amount, const TransactionMethodRange& range, Campaign campaign, Then then);
  void Cancel();  // the player has left

 private:
  void Show(const UpsaleData& offer, const Decimal& amount, const Campaign& campaign, const Then& then);

  Question question{this};
  IPopup* shown = nullptr;  // the popup with the offer; it may still wait until it can be shown
  int dayLimit = field("dayLimit", 10), dateLimit = field("dateLimit", 1296000);
  int dayOverTimer = field("dayOverTimer", 4);  // an offer that ends sooner says when it is over
};

}  // namespace features::payments
