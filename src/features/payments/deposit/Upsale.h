#pragma once
#include "api/Asking.h"
#include "engine/scene/Component.h"
#include "features/payments/records/PurchaseTransactionData.h"

namespace features::payments {

// Before a deposit the casino may offer something for a larger one.
class Upsale : public Component {
 public:
  // `then` hears the amount that the player pays in after all. It is an offer: without an answer he pays what he chose.
  void UpsaleCheck(double amount, std::function<void(double)> then);
  void Cancel() { question.LetGo(); }

 private:
  void Show(const UpsaleData& offer, double amount, const std::function<void(double)>& then) const;

  Question question{this};
  int dayLimit = field("dayLimit", 10), dateLimit = field("dateLimit", 1296000);
  int dayOverTimer = field("dayOverTimer", 4);  // an offer that ends sooner says when it is over
};

}  // namespace features::payments
