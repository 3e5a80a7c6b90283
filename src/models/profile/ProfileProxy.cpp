/*
 * Sends requests for the profile and its subscriptions, and passes the outcome to callbacks. Then
 * turns a pair of callbacks into one answer handler; the profile itself is kept in ProfileModel.
 */
#include "models/profile/ProfileProxy.h"

#include "api/requests/AccountRequests.h"
#include "models/GameData.h"

namespace models {

// A new refresh token in an answer has been stored by the player model before this runs.
AnswerHandler ProfileProxy::Then(Action success, Action fail) const {
  return WhileAlive(this, [success, fail](const ReqEvtArgs& answer) {
    const Action& next = answer.IsSuccessResponse() ? success : fail;
    // Either callback may be left out, and calling an empty std::function would throw.
    if (next) next();
  });
}

const ProfileData& ProfileProxy::ProfileData() const { return GetModel<ProfileModel>()->ProfileData; }

void ProfileProxy::GetProfileData(Action success, Action fail) {
  auto taken = [this, success] {
    // Subscribers hear of the new profile before the caller's own callback runs, and only on
    // success.
    UpdateProfile.Raise();
    if (success) success();
  };
  AskJoined(AccountRequests::GetProfile(), Then(taken, fail));
}

void ProfileProxy::SetEmailSubscription(bool subscribe, Action success, Action fail) {
  Ask(AccountRequests::SetEmailSubscription(subscribe), Then(success, fail));
}

void ProfileProxy::SetSmsSubscription(bool subscribe, Action success, Action fail) {
  Ask(AccountRequests::SetSmsSubscription(subscribe), Then(success, fail));
}

}  // namespace models
