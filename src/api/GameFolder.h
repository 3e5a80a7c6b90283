#pragma once
#include "core/Names.h"

namespace api {

// Where the data of a game lie: "games/" and this. Usually the name that the casino gives it, else that of its
// template; a dress without data of its own plays with those of its game.
std::string GameFolder(GameName game);

}  // namespace api
