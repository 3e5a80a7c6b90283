#pragma once
#include "services/analytics/IAnalytic.h"

namespace services {

// Events for the client that knows which advertisement a player came from.
class AttributionAnalytic : public IAnalytic {
 public:
  using IAnalytic::Send;
  void Send(const AnalyticEvent& event) override;

 private:
  AnalyticExceptions exceptions{AnalyticSystem::Attribution};
};

}  // namespace services
