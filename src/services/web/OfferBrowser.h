#pragma once
#include <functional>
#include <string>

#include "engine/Layers.h"

namespace services {

// A page can't be shown inside the client: says so, and offers the desktop's browser. `then` learns whether the player
// takes it.
void OfferBrowser(std::function<void(bool isTaken)> then);
bool OpenInBrowser(const std::string& address);  // where nothing opens it, he reads so

}  // namespace services
