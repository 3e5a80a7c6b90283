#include "features/payments/chests/WithdrawDataController.h"

#include "core/Analytic.h"
#include "core/MaskSecrets.h"
#include "features/payments/PaymentRequests.h"

namespace features::payments {
namespace {

const Component::Known<WithdrawDataController> known;

}  // namespace

void WithdrawDataController::GetWithdrawData() {
  withdrawData.reset();
  Request request = Quietly(Once(PaymentRequests::GetWithdrawalGame()));
  question.Ask(request, [this](const ReqEvtArgs& answer) {
    if (answer.IsSuccessResponse()) {
      withdrawData = ReadRecord<LobbyGameData>(answer.parsedContent);
      return DataLoaded.Raise();
    }
    MQLogger::LogError("WDC: Withdraw data is invalid \n " + ForLog(answer.content));
    Analytic::Send({"mq_withdraw_data_is_invalid", {{{"status_code", answer.statusCode}}}});
  });
}

Decimal WithdrawDataController::StakeFor(const Decimal& amount) const {
  Decimal stake;
  if (withdrawData)
    for (const Bet& bet : withdrawData->bets)
      if (2 * bet.amount <= amount) stake = std::max(stake, bet.amount);
  return stake;
}

}  // namespace features::payments
