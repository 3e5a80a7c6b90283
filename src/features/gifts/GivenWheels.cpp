#include "features/gifts/GivenWheels.h"

#include "api/requests/AccountRequests.h"
#include "api/requests/GameRequests.h"
#include "core/IPlayer.h"

namespace features::gifts {

Request GivenWheels::Confirmation() const {
  const char* url = IsSuper() ? "/api/v2/superWheel/confirmBonusBalance" : "/api/v2/wheelOfFortune/confirmBonusBalance";
  return GameRequests::ConfirmBonusBalance(url, CurrentToken());
}

Request AskForBalance() { return AccountRequests::GetProfile(CurrentToken()); }

}  // namespace features::gifts
