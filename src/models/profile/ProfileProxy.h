#pragma once
#include <functional>

#include "api/Asking.h"
#include "models/ProfileModel.h"

namespace models {

// Asks for the profile, and for changes of the account behind it. A callback runs when the models already hold the
// answer; `fail` on a refusal, where there is one.
class ProfileProxy : public Owner {
 public:
  using Action = std::function<void()>;

  void GetProfileData(Action success, Action fail = {});  // joins a question that is under way
  void SetEmailSubscription(bool subscribe, Action success = {}, Action fail = {});
  void SetSmsSubscription(bool subscribe, Action success = {}, Action fail = {});

  const models::ProfileData& ProfileData() const;
  Event<> UpdateProfile;

 private:
  AnswerHandler Then(Action success, Action fail = {}) const;
};

}  // namespace models
