#pragma once
#include <functional>
#include <string>

#include "engine/Layers.h"

namespace engine {

// Hands an address to the desktop: the browser, the dialler, the mail program or a messenger, in front of a window that
// covered the whole screen. Links come from servers and pushes, so only web, "tel:", "mailto:" and the messengers of
// assets/config/links.json are let through, and no shell sees them. False when the link is refused, or no program can
// open it. Then `failed` is called, too, and also if it turns out within some seconds that nothing has opened. It may be
// written as people do, with "www." at its start or a blank at its end.
bool OpenOutside(const std::string& written, std::function<void()> failed = {});
bool MayOpenOutside(std::string_view address);

// Starts another program, which goes on without us. No shell sees the argument. `ended` gets its exit code, on a thread
// of its own.
bool StartProgram(std::string program, std::string argument, std::function<void(int code)> ended = {});

}  // namespace engine
