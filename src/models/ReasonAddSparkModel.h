#pragma once
#include <optional>

#include "models/IParsable.h"
#include "models/sparks/ReasonAddMetaMoney.h"

namespace models {

// Why meta-money was last added. It hears each answer before the balance does.
class ReasonAddSparkModel : public Owner, public IParsable {
 public:
  std::optional<models::ReasonAddMetaMoney> ReasonAddMetaMoney;  // absent until the first "spark" or reset

  void Parse(const ReqEvtArgs& args, const RequestInfo&) override {
    const Json* spark = args.parsedContent.Find("spark");
    if (!spark) return;
    if (!spark->IsNull()) ReasonAddMetaMoney = ReadRecord<models::ReasonAddMetaMoney>(*spark);
    ModelUpdated.Raise();
  }
  void UpdateModel() override { ModelUpdated.Raise(); }
  void ResetModel() override { ReasonAddMetaMoney.emplace(); }
  void ResetAllListeners() override { ModelUpdated.Clear(); }
};

}  // namespace models
