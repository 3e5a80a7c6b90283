#include "models/sparks/ReasonAddMetaMoney.h"

namespace models {

ReasonAddData ReasonAddMetaMoney::Choose(std::vector<std::string> reasons) {
  if (reasons.empty()) return core::ReasonAddData::None;
  bool slot = std::ranges::find(reasons, "SPARKLING_SLOT") != reasons.end();
  return slot ? core::ReasonAddData::SparklingSlot : GetReasonAddDataByKey(reasons.front());
}

}  // namespace models
