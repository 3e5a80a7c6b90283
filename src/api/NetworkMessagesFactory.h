#pragma once
#include "api/requests/AccountRequests.h"
#include "api/requests/GameRequests.h"
#include "api/requests/MessageRequests.h"
#include "api/requests/ServiceRequests.h"
#include "api/requests/SignInRequests.h"

namespace api {

// The requests that belong to no feature: those stand in its folder. A builder describes one, of the player
// who is here now, and sends nothing: hand it to `Ask`. Who needs one topic includes its own header.
struct NetworkMessagesFactory : SignInRequests, AccountRequests, MessageRequests, ServiceRequests, GameRequests {};

}  // namespace api
