// Cindrel and Ossavel: prizes that fall. Everything they do is the kit's (slots/kit/respins/FallingPrizes.h).
#include "api/GameModule.h"
#include "core/names/GameName.h"
#include "core/names/RequestKey.h"

namespace games::cindrel {
using namespace api;
namespace {

// Both pages play the same game of the casino's: its tile opens Ossavel.
const GameModule::Known ossavel({.game = GameName::Cindrel, .serverId = "cindrel", .root = "Ossavel"});
const GameModule::Known base({.game = GameName::CindrelBase,
                              .serverId = "cindrel_base",
                              .urlPrefix = "/cindrel/",
                              .lobbyPath = "/lobby/cindrel",
                              .lobbyRequest = RequestKey::Cindrel,
                              .root = "Cindrel",
                              .folder = "cindrel"});

}  // namespace
}  // namespace games::cindrel
