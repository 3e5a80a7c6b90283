#pragma once
#include <functional>

#include "api/Asking.h"
#include "api/ServerErrorConverter.h"
#include "features/referral/ReferralData.h"

namespace features::referral {

// Asks the casino about the player's friends. Each call is answered once: by the first callback, or by the second with
// the reason.
class ReferralProxy : public Owner {
 public:
  template <class T> using Success = std::function<void(const T&)>;
  using Failure = std::function<void(ServerError)>;

  void GetCode(Success<ReferralCodeData> success, Failure error = {});  // may be empty: he has none yet
  void GenerateCode(Success<ReferralCodeData> success, Failure error = {});
  void GetOrGenerateCode(Success<ReferralCodeData> success, Failure error = {});  // never empty
  Event<> CodeArrived;  // each time that this one was answered, also with none
};

}  // namespace features::referral
