#include "features/vip/UserSubscriptionProxy.h"

#include "features/vip/VipRequests.h"

namespace features::vip {
namespace {

template <class T>
AnswerHandler Then(const Owner* asker, std::function<void(const T&)> success, std::function<void()> fail) {
  return WhileAlive(asker, [success, fail](const ReqEvtArgs& answer) {
    if (answer.IsSuccessResponse()) success(ReadRecord<T>(answer.parsedContent));
    else if (fail) fail();
  });
}

}  // namespace

void UserSubscriptionProxy::RequestPrivileges(std::function<void(const UserSubscriptionPrivilegesData&)> success,
                                              Action fail) {
  AskJoined(Quietly(VipRequests::GetSubscriptionPrivilegesAndRules()), Then(this, success, fail));
}

void UserSubscriptionProxy::GetProgressVipStatus(std::function<void(const VipStatusProgressData&)> success,
                                                 Action fail) {
  AskJoined(Quietly(VipRequests::GetProgressVipStatus()), Then(this, success, fail));
}

void UserSubscriptionProxy::GetProgressPopupVipStatus(std::function<void(const VipStatusPopupProgressData&)> success,
                                                      Action fail) {
  AskJoined(Quietly(VipRequests::GetProgressPopupVipStatus()), Then(this, success, fail));
}

}  // namespace features::vip
