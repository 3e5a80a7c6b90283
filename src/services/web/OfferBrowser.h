#pragma once
#include <functional>
#include <string>

#include "engine/Layers.h"

namespace services {

// A page can't be shown inside the client: says so, and offers the desktop's browser. `then` learns whether the player
// takes it.
void OfferBrowser(std::function<void(bool isTaken)> then);
// Opens it outside. Where nothing does, he reads so, and what helps him `instead`: the number or the address, if it is a
// call or a letter.
bool OpenOrTell(const std::string& address, const std::string& instead = {});

}  // namespace services
