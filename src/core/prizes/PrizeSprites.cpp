/*
 * Maps a prize icon to the name of its sprite and wraps that name in a sprite tag to be put into a
 * text. The lookup goes through FindWord, as for the word tables of prizes.
 */
#include "core/prizes/PrizeSprites.h"

#include "core/prizes/PrizeNames.h"
#include "engine/base/Log.h"

namespace core {

std::string GetSpriteInLocalizationByType(PrizeIconType prize) {
  // The names are close to the servers' words but not the same: SuperWheel has
  // "SUPER_WHEEL_PERSPECTIVE" and Spark has "SPARK", where ParserTypePrize has "SUPER_WHEEL" and
  // "SPARKS". So one table can't be derived from the other.
  static const std::map<PrizeIconType, std::string> sprites = {{PrizeIconType::MysteryBox, "SURPRISE"},
                                                               {PrizeIconType::SuperMysteryBox, "BIG_SURPRISE"},
                                                               {PrizeIconType::MetaCrystal, "CRYSTAL"},
                                                               {PrizeIconType::MetaRuby, "RUBY"},
                                                               {PrizeIconType::WheelOfFortune, "WHEEL_OF_FORTUNE"},
                                                               {PrizeIconType::SuperWheel, "SUPER_WHEEL_PERSPECTIVE"},
                                                               {PrizeIconType::VipGold, "GOLD"},
                                                               {PrizeIconType::VipSilver, "SILVER"},
                                                               {PrizeIconType::VipBronze, "BRONZE"},
                                                               {PrizeIconType::VipDiamond, "DIAMOND"},
                                                               {PrizeIconType::SecretWheel, "SECRET_WHEEL"},
                                                               {PrizeIconType::Spark, "SPARK"}};
  if (auto sprite = FindWord(sprites, prize)) return "<sprite name=" + *sprite + ">";
  // Money, for example, has no row and ends here.
  MQLogger::LogError("Can't find type " + NameOf(prize));
  return {};
}

}  // namespace core
