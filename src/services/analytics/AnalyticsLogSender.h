#pragma once
#include <set>
#include <string>
#include <vector>

#include "engine/scene/Component.h"

namespace services {

struct AnalyticLogException {
  std::string Message = field("Message");  // a part of the errors it means
  bool SendOnce = field("SendOnce");       // the first one of a run is reported
};

// Reports the errors of players' phones as events, except those that the list keeps back.
class AnalyticsLogSender : public Component {
 public:
  void OnCreate() override;
  void OnDestroy() override;

 private:
  void Report(const std::string& header, const std::string& place);
  bool IsSuppressed(const std::string& header);

  std::vector<AnalyticLogException> exceptionList = field("exceptionList");
  std::set<std::string> sentList;
  int listener = 0;
};

}  // namespace services
