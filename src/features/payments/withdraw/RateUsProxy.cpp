/*
 * Asks the casino for the rating settings and raises whether they are enabled and the withdrawn
 * sum reaches their minimum: with a minimum of 50, exactly 50 is enough.
 */
#include "features/payments/withdraw/RateUsProxy.h"

#include "api/requests/ServiceRequests.h"

namespace features::payments {
namespace {

struct RateUsData {
  bool Enabled = field("enabled");
  int WithdrawalAmount = field("withdrawal_amount");
};

}  // namespace

void RateUsProxy::UpdateRateUsStatus(const Decimal& withdrawAmount) {
  question.Ask(ServiceRequests::ClientConfigurationRateUs(), [this, withdrawAmount](const ReqEvtArgs& answer) {
    // A failed answer is judged by the default record, so listeners hear then too.
    auto data = answer.IsSuccessResponse() ? ReadRecord<RateUsData>(answer.parsedContent) : Default<RateUsData>();
    RateUsStatusUpdated.Raise(data.Enabled && withdrawAmount >= data.WithdrawalAmount);
  });
}

}  // namespace features::payments
