/*
 * Translates the words in server answers into prize, icon and currency enums, while two further
 * tables start from an enum and lead to a word or to another enum. The tables are constants, and
 * FindWord gives an empty optional for a key without a row, so the caller decides what an unknown
 * word means. GetReasonAddDataByKey is such a caller: it logs the miss and falls back to `None`.
 * The tables at namespace scope are filled during static initialization, so initializers in other
 * source files can't count on them.
 */
#include "core/prizes/PrizeNames.h"

#include "engine/base/Log.h"

namespace core {

// Both spellings lead to the same currency: "TYPE_20" and "METAMONEY_TYPE_20" give Rubies. A new
// currency needs a row for each.
const WordTable<MetaCurrency> TypeMetaMoney = {{"TYPE_10", Crystals},         {"TYPE_20", Rubies},
                                               {"TYPE_30", Sparks},           {"METAMONEY_TYPE_10", Crystals},
                                               {"METAMONEY_TYPE_20", Rubies}, {"METAMONEY_TYPE_30", Sparks}};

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

// Several words share an icon, as "SURPRISE" and "MYSTERY_BOX" do, so the table can't be read
// backwards to find the one word for an icon.
const WordTable<PrizeIconType> ParserTypePrize = {{"CRYSTAL", PrizeIconType::MetaCrystal},
                                                  {"SURPRISE", PrizeIconType::MysteryBox},
                                                  {"SUPER_MYSTERY_BOX", PrizeIconType::SuperMysteryBox},
                                                  {"BIG_SURPRISE", PrizeIconType::SuperMysteryBox},
                                                  {"MYSTERY_BOX", PrizeIconType::MysteryBox},
                                                  {"RUBY", PrizeIconType::MetaRuby},
                                                  {"SUPER_WHEEL", PrizeIconType::SuperWheel},
                                                  {"GOLD", PrizeIconType::VipGold},
                                                  {"SILVER", PrizeIconType::VipSilver},
                                                  {"BRONZE", PrizeIconType::VipBronze},
                                                  {"DIAMOND", PrizeIconType::VipDiamond},
                                                  {"WHEEL_OF_FORTUNE", PrizeIconType::WheelOfFortune},
                                                  {"MONEY", PrizeIconType::Money},
                                                  {"SECRET_WHEEL", PrizeIconType::SecretWheel},
                                                  {"SPARKS", PrizeIconType::Spark},
                                                  {"TYPE_30", PrizeIconType::Spark},
                                                  {"TYPE_20", PrizeIconType::MetaRuby},
                                                  {"TYPE_10", PrizeIconType::MetaCrystal}};

// Takes the short spelling only: "METAMONEY_TYPE_10" finds nothing here, though TypeMetaMoney
// knows it.
const WordTable<MetaCurrency> ParserCurrency = {{"TYPE_10", Crystals}, {"TYPE_20", Rubies}, {"TYPE_30", Sparks}};

// The enum has more values than there are rows: MYSTERY_BOX, for one, finds no word.
const std::map<BonusBalanceType, std::string_view> ParserBonusBalance = {
    {BonusBalanceType::WHEEL_OF_FORTUNE, "WHEEL_OF_FORTUNE"},
    {BonusBalanceType::SUPER_WHEEL, "SUPER_WHEEL"},
    {BonusBalanceType::SECRET_WHEEL, "SECRET_WHEEL"}};

// After ParserCurrency this gives the same icon as ParserTypePrize does directly: "TYPE_20" is
// Rubies, then MetaRuby. Change them together.
const std::map<MetaCurrency, PrizeIconType> BridgerCurrency = {
    {Crystals, PrizeIconType::MetaCrystal}, {Rubies, PrizeIconType::MetaRuby}, {Sparks, PrizeIconType::Spark}};

ReasonAddData GetReasonAddDataByKey(std::string_view key) {
  // Built at the first call and then kept. The keys are views into literals, which live as long as
  // the program.
  static const WordTable<ReasonAddData> reasons = {{"LUMBRIN", ReasonAddData::Lumbrin},
                                                   {"SPARK_HUNT", ReasonAddData::SparkHunt},
                                                   {"SPARKLING_SLOT", ReasonAddData::SparklingSlot}};
  if (auto reason = FindWord(reasons, key)) return *reason;
  MQLogger::LogError("Can't parse ReasonAddData MetaMoney By Key " + std::string(key));
  return ReasonAddData::None;
}

}  // namespace core
