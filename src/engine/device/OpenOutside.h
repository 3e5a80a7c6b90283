#pragma once
#include <string>

#include "engine/Layers.h"

namespace engine {

// Hands an address to the desktop: the browser, the dialler, the mail program or a messenger. Links come from servers
// and pushes, so only web, "tel:", "mailto:" and the messengers of assets/config/links.json are let through, and no
// shell sees them. False when the link is refused, or no program can open it.
bool OpenOutside(const std::string& address);
bool MayOpenOutside(std::string_view address);

// Starts another program, which goes on without us. No shell sees the argument.
bool StartProgram(std::string program, std::string argument);

}  // namespace engine
