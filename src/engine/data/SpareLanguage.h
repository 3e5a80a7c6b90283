#pragma once
#include <string>

#include "engine/Layers.h"

namespace engine {

// What `Localization` says where the player's own language has no text: one that was downloaded may lack some.
void SetSpareLanguage(std::string code);

}  // namespace engine
