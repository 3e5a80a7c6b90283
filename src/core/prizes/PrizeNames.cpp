#include "core/prizes/PrizeNames.h"

#include "engine/base/Log.h"

namespace core {

const WordTable<MetaCurrency> TypeMetaMoney = {
    {"TYPE_10", MetaCurrency::TYPE_10},           {"TYPE_20", MetaCurrency::TYPE_20},
    {"TYPE_30", MetaCurrency::TYPE_30},           {"METAMONEY_TYPE_10", MetaCurrency::TYPE_10},
    {"METAMONEY_TYPE_20", MetaCurrency::TYPE_20}, {"METAMONEY_TYPE_30", MetaCurrency::TYPE_30}};

const WordTable<PrizeType> PrizeTypesMap = {{"WHEEL_OF_FORTUNE", PrizeType::WheelOfFortune},
                                            {"SUPER_WHEEL", PrizeType::SuperWheel},
                                            {"CRYSTAL", PrizeType::Crystal},
                                            {"SPARKS", PrizeType::Spark},
                                            {"SPARK", PrizeType::Spark},
                                            {"RUBY", PrizeType::Ruby},
                                            {"GOLD", PrizeType::Gold},
                                            {"SILVER", PrizeType::Silver},
                                            {"BRONZE", PrizeType::Bronze},
                                            {"SURPRISE", PrizeType::Surprise},
                                            {"BIG_SURPRISE", PrizeType::BigSurprise},
                                            {"DIAMOND", PrizeType::Diamond}};

const WordTable<TypePrize> ParserTypePrize = {{"CRYSTAL", TypePrize::MetaCrystal},
                                              {"SURPRISE", TypePrize::MysteryBox},
                                              {"SUPER_MYSTERY_BOX", TypePrize::SuperMysteryBox},
                                              {"BIG_SURPRISE", TypePrize::SuperMysteryBox},
                                              {"MYSTERY_BOX", TypePrize::MysteryBox},
                                              {"RUBY", TypePrize::MetaRuby},
                                              {"SUPER_WHEEL", TypePrize::SuperWheel},
                                              {"GOLD", TypePrize::VipGold},
                                              {"SILVER", TypePrize::VipSilver},
                                              {"BRONZE", TypePrize::VipBronze},
                                              {"DIAMOND", TypePrize::VipDiamond},
                                              {"WHEEL_OF_FORTUNE", TypePrize::WheelOfFortune},
                                              {"MONEY", TypePrize::Money},
                                              {"SECRET_WHEEL", TypePrize::SecretWheel},
                                              {"SPARKS", TypePrize::Spark},
                                              {"TYPE_30", TypePrize::Spark},
                                              {"TYPE_20", TypePrize::MetaRuby},
                                              {"TYPE_10", TypePrize::MetaCrystal}};

const WordTable<MetaCurrency> ParserCurrency = {
    {"TYPE_10", MetaCurrency::TYPE_10}, {"TYPE_20", MetaCurrency::TYPE_20}, {"TYPE_30", MetaCurrency::TYPE_30}};

const std::map<BonusBalanceType, std::string_view> ParserBonusBalance = {
    {BonusBalanceType::WHEEL_OF_FORTUNE, "WHEEL_OF_FORTUNE"},
    {BonusBalanceType::SUPER_WHEEL, "SUPER_WHEEL"},
    {BonusBalanceType::SECRET_WHEEL, "SECRET_WHEEL"}};

const std::map<MetaCurrency, TypePrize> BridgerCurrency = {{MetaCurrency::TYPE_10, TypePrize::MetaCrystal},
                                                           {MetaCurrency::TYPE_20, TypePrize::MetaRuby},
                                                           {MetaCurrency::TYPE_30, TypePrize::Spark}};

ReasonAddData GetReasonAddDataByKey(std::string_view key) {
  static const WordTable<ReasonAddData> reasons = {{"LUMBRIN", ReasonAddData::Lumbrin},
                                                   {"SPARK_HUNT", ReasonAddData::SparkHunt},
                                                   {"SPARKLING_SLOT", ReasonAddData::SparklingSlot}};
  if (auto reason = FindWord(reasons, key)) return *reason;
  MQLogger::LogError("Can't parse ReasonAddData MetaMoney By Key " + std::string(key));
  return ReasonAddData::None;
}

}  // namespace core
