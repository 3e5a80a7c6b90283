#pragma once
#include <map>
#include <optional>

#include "core/names/MetaCurrency.h"
#include "core/names/PrizeIconType.h"
#include "core/names/PrizeType.h"

namespace core {

NAMED_ENUM(ReasonAddData, None = 0, SparklingSlot = 1, Lumbrin = 2, SparkHunt = 3)
NAMED_ENUM(BonusBalanceType, None = 0, WHEEL_OF_FORTUNE = 100, SUPER_WHEEL = 200, MYSTERY_BOX = 300,
           SUPER_MYSTERY_BOX = 400, SECRET_WHEEL = 500, CRYSTAL = 600)

// The words with which servers name prizes and meta-money. They compare exactly; an unknown one is nothing.
template <class T> using WordTable = std::map<std::string_view, T>;
extern const WordTable<MetaCurrency> TypeMetaMoney;     // "TYPE_10", "METAMONEY_TYPE_10"
extern const WordTable<PrizeType> PrizeTypesMap;        // of campaigns and shared wins
extern const WordTable<PrizeIconType> ParserTypePrize;  // of prize icons
extern const WordTable<MetaCurrency> ParserCurrency;    // "TYPE_10"
extern const std::map<BonusBalanceType, std::string_view> ParserBonusBalance;
extern const std::map<MetaCurrency, PrizeIconType> BridgerCurrency;

template <class Table, class Key> auto FindWord(const Table& table, const Key& key) {
  auto found = table.find(key);
  return found == table.end() ? std::nullopt : std::optional(found->second);
}

ReasonAddData GetReasonAddDataByKey(std::string_view key);  // an unknown one is logged and `None`

}  // namespace core
