#pragma once
#include <string>

#include "engine/Layers.h"

namespace api {

// The client begins anew: its managers go and are built again. A session that is being renewed is waited for, at most a
// few seconds: its new token would be lost, and the old one may serve only once.
void Restart(const std::string& scene = "LoadingScene");

}  // namespace api
