/*
 * Sends the requests about the referral code and turns each answer into a record or a ServerError
 * for the caller. GetOrGenerateCode chains the two requests: it generates a code only when the
 * first answer came without one.
 */
#include "features/referral/ReferralProxy.h"

#include "features/referral/ReferralRequests.h"

namespace features::referral {
namespace {

// Either callback may be empty; that outcome is then dropped silently.
template <class T>
AnswerHandler Then(const Owner* asker, std::function<void(const T&)> success, ReferralProxy::Failure error) {
  return WhileAlive(asker, [success, error](const ReqEvtArgs& answer) {
    if (answer.IsSuccessResponse()) {
      if (success) success(ReadRecord<T>(answer.parsedContent));
    } else if (error) {
      error(ServerErrorConverter::GetError(answer.Errors()));
    }
  });
}

}  // namespace

void ReferralProxy::GetCode(Success<ReferralCodeData> success, Failure error) {
  AskJoined(ReferralRequests::GetReferralCode(), Then(this, std::move(success), std::move(error)));
}

void ReferralProxy::GenerateCode(Success<ReferralCodeData> success, Failure error) {
  Ask(ReferralRequests::GenerateReferralCode(), Then(this, std::move(success), std::move(error)));
}

void ReferralProxy::GetOrGenerateCode(Success<ReferralCodeData> success, Failure error) {
  // Answers the second request. A code that is still empty counts as a failure, so success never
  // gets one. CodeArrived is then raised for the second time, after the first answer raised it.
  auto made = [this, success, error](const ReferralCodeData& data) {
    CodeArrived.Raise();
    if (!data.code.empty()) success(data);
    else if (error) error(ServerError::UNDEFINED);
  };
  GetCode(
      [this, success, made, error](const ReferralCodeData& data) {
        CodeArrived.Raise();
        if (data.code.empty()) GenerateCode(made, error);
        else success(data);
      },
      error);
}

}  // namespace features::referral
