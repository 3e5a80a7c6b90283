#pragma once
#include "engine/Layers.h"

// The top layer uses the names of all others.
namespace app {
using namespace lobby;
using namespace slots;
using namespace play;
using namespace shell;
using namespace services;
using namespace models;
using namespace api;
using namespace core;
using namespace engine;
}  // namespace app
