#pragma once
#include <string>
#include <vector>

#include "core/prizes/PrizeNames.h"
#include "engine/data/Field.h"

namespace models {

// Why an answer added meta-money.
struct ReasonAddMetaMoney {
  core::ReasonAddData ReasonAddData = Choose(field("sparkAccrualReasons"));
  bool LastSparklingSlotBet = field("lastSparklingSlotBet");

  void ResetReasonAddData() { ReasonAddData = core::ReasonAddData::None; }

 private:
  static core::ReasonAddData Choose(std::vector<std::string> reasons);
};

}  // namespace models
