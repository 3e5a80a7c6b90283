#pragma once
#include <span>

#include "services/analytics/IAnalytic.h"

namespace services {

// The casino's own collector. A package becomes one request for each player in it; the market's exceptions hold back
// single events only.
class MarquellAnalytic : public IAnalytic {
 public:
  void Send(const AnalyticEvent& event) override;
  void Send(std::span<const AnalyticEvent> events) override;

 private:
  AnalyticExceptions exceptions{AnalyticSystem::Marquell};
};

}  // namespace services
