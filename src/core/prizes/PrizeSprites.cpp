#include "core/prizes/PrizeSprites.h"

#include "core/prizes/PrizeNames.h"
#include "engine/base/Log.h"

namespace core {

std::string GetSpriteInLocalizationByType(TypePrize prize) {
  static const std::map<TypePrize, std::string> sprites = {{TypePrize::MysteryBox, "SURPRISE"},
                                                           {TypePrize::SuperMysteryBox, "BIG_SURPRISE"},
                                                           {TypePrize::MetaCrystal, "CRYSTAL"},
                                                           {TypePrize::MetaRuby, "RUBY"},
                                                           {TypePrize::WheelOfFortune, "WHEEL_OF_FORTUNE"},
                                                           {TypePrize::SuperWheel, "SUPER_WHEEL_PERSPECTIVE"},
                                                           {TypePrize::VipGold, "GOLD"},
                                                           {TypePrize::VipSilver, "SILVER"},
                                                           {TypePrize::VipBronze, "BRONZE"},
                                                           {TypePrize::VipDiamond, "DIAMOND"},
                                                           {TypePrize::SecretWheel, "SECRET_WHEEL"},
                                                           {TypePrize::Spark, "SPARK"}};
  if (auto sprite = FindWord(sprites, prize)) return "<sprite name=" + *sprite + ">";
  MQLogger::LogError("Can't find type " + NameOf(prize));
  return {};
}

}  // namespace core
