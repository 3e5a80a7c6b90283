#pragma once
#include <string>
#include <vector>

#include "core/market/InfoMQContainer.h"
#include "core/names/SpecialSkinDataKey.h"
#include "engine/scene/Template.h"

namespace core {

// The assets of a market's own look.
struct SpecialSkinDataPair {
  SpecialSkinDataKey key = field("key", SpecialSkinDataKey::SkinAssetLabel);
  std::string assetNameValue = field("assetNameValue");
};

struct SpecialSkinData {
  std::vector<SpecialSkinDataPair> specialSkinDataPairs = field("specialSkinDataPairs");
  std::string GetValueByKey(SpecialSkinDataKey key) const;  // empty when the market has none
};

// A picture or a template for one market.
struct SkinSpriteCountryPair {
  Country country = field("country", Country::Belarus);
  std::string sprite = field("sprite");
};

struct SkinPrefabCountryPair {
  Country country = field("country", Country::Belarus);
  Template prefab = field("prefab");
};

}  // namespace core
