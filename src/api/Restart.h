#pragma once
#include <string>

#include "engine/base/Event.h"

namespace api {

// Starts the client anew: all managers are destroyed and built again. It waits for a session that is being renewed, but
// only half a minute: the new token would be lost, and the old one may not be valid any more. It also waits for an
// order that is under way, until the player has read its result, and for all that is in core/pages/Underway.h.
void Restart(const std::string& scene = "LoadingScene");

bool IsOrderUnderway();  // whether any `Order` of the client waits for its answer

// A restart raises it to ask whether a popup is open that the player hasn't read yet.
Event<bool&>& RestartAsksWhatIsRead();

}  // namespace api
