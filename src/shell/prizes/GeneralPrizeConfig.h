#pragma once
#include <map>
#include <string>
#include <vector>

#include "core/names/TypePrize.h"
#include "engine/data/Field.h"

namespace shell {

struct PrizeConfig {
  TypePrize Type = field("type", TypePrize::None);
  std::string Sprite = field("sprite"), Label = field("label"), LabelALotOf = field("labelALotOf");
  int ValuePrize = field("valuePrize");
};

// How each kind of prize looks and what it is worth. One that nobody knows is "None": a prize.
class GeneralPrizeConfig {
 public:
  std::string GetSprite(TypePrize type) const { return Find(type).Sprite; }
  std::string GetLabel(TypePrize type) const { return Find(type).Label; }
  std::string GetLabelLot(TypePrize type) const { return Find(type).LabelALotOf; }
  int GetValueItem(TypePrize type) const { return Find(type).ValuePrize; }
  void SetValues(const std::map<TypePrize, int>& prizeValue);

 private:
  const PrizeConfig& Find(TypePrize type) const;
  std::vector<PrizeConfig> prizeConfig = field("prizeConfig");
};

}  // namespace shell
