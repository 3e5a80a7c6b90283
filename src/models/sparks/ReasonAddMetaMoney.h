#pragma once
#include "engine/data/Field.h"

namespace models {

enum class ReasonAddData { None = 0, SparklingSlot = 1, Lumbrin = 2, SparkHunt = 3 };

// Why an answer added meta-money.
struct ReasonAddMetaMoney {
  models::ReasonAddData ReasonAddData = Choose(field("sparkAccrualReasons"));
  bool LastSparklingSlotBet = field("lastSparklingSlotBet");

  void ResetReasonAddData() { ReasonAddData = models::ReasonAddData::None; }

 private:
  static models::ReasonAddData Choose(std::vector<std::string> reasons);
};

}  // namespace models
