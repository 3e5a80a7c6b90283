#pragma once
#include <string>

#include "engine/base/Event.h"

namespace api {

// The client begins anew: its managers go and are built again. A session that is being renewed is waited for, at most a
// few seconds: its new token would be lost, and the old one may serve only once. So is an order that is under way, until
// the player has read what became of it; and whatever else he has under way (core/Underway.h).
void Restart(const std::string& scene = "LoadingScene");

bool IsOrderUnderway();  // anybody's

// Asks whether something stands there that the player hasn't read yet.
Event<bool&>& RestartAsksWhatIsRead();

}  // namespace api
