/*
 * Looks up a skin's asset name by key; the first of duplicate pairs wins.
 */
#include "core/market/SpecialSkinData.h"

namespace core {

std::string SpecialSkinData::GetValueByKey(SpecialSkinDataKey key) const {
  auto found = std::ranges::find(specialSkinDataPairs, key, &SpecialSkinDataPair::key);
  return found == specialSkinDataPairs.end() ? "" : found->assetNameValue;
}

}  // namespace core
