#pragma once
#include <map>
#include <string>
#include <vector>

#include "core/names/PrizeIconType.h"
#include "engine/data/Field.h"

namespace shell {

struct PrizeConfig {
  PrizeIconType Type = field("type", PrizeIconType::None);
  std::string Sprite = field("sprite"), Label = field("label"), LabelALotOf = field("labelALotOf");
  int ValuePrize = field("valuePrize");
};

// How each kind of prize looks and what it is worth. One that nobody knows is "None": a prize.
class GeneralPrizeConfig {
 public:
  std::string GetSprite(PrizeIconType type) const { return Find(type).Sprite; }
  std::string GetLabel(PrizeIconType type) const { return Find(type).Label; }
  std::string GetLabelLot(PrizeIconType type) const { return Find(type).LabelALotOf; }
  int GetValueItem(PrizeIconType type) const { return Find(type).ValuePrize; }
  void SetValues(const std::map<PrizeIconType, int>& prizeValue);

 private:
  const PrizeConfig& Find(PrizeIconType type) const;
  std::vector<PrizeConfig> prizeConfig = field("prizeConfig");
};

}  // namespace shell
