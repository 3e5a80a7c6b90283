// Ostravin, a bamboo wood. Baskets that fall and pandas that pile up are the kit's (slots/kit/respins/FallingPrizes.h).
#include "api/GameModule.h"
#include "core/names/GameName.h"

static const api::GameModule::Known ostravin({.game = core::GameName::Ostravin, .serverId = "ostravin"});
