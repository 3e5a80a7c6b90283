#include "models/sparks/ReasonAddMetaMoney.h"

#include "core/MQLogger.h"

namespace models {
namespace {

ReasonAddData ByKey(const std::string& key) {
  if (key == "SPARKLING_SLOT") return ReasonAddData::SparklingSlot;
  if (key == "LUMBRIN") return ReasonAddData::Lumbrin;
  if (key == "SPARK_HUNT") return ReasonAddData::SparkHunt;
  MQLogger::LogError("Can't parse ReasonAddData MetaMoney By Key " + key);
  return ReasonAddData::None;
}

}  // namespace

ReasonAddData ReasonAddMetaMoney::Choose(std::vector<std::string> reasons) {
  if (reasons.empty()) return models::ReasonAddData::None;
  bool slot = std::ranges::find(reasons, "SPARKLING_SLOT") != reasons.end();
  return slot ? models::ReasonAddData::SparklingSlot : ByKey(reasons.front());
}

}  // namespace models
