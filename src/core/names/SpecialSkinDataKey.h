#pragma once
#include "engine/base/Enum.h"

namespace core {

// The assets that a market's skin names.
NAMED_ENUM(SpecialSkinDataKey, SkinAssetLabel = 0, SpecialSkinAtlasName = 1, SpecialSkinLoaderName = 2,
           SpecialSkinLobbyObjName = 3)

}  // namespace core
