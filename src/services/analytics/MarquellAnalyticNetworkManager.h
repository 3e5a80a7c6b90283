#pragma once
#include <string>

#include "api/RequestInfo.h"
#include "core/Manager.h"

namespace services {

// Sends events to our own collector, not through the transport: without retries and popups, and its answers are
// ignored.
class MarquellAnalyticNetworkManager : public Manager {
 public:
  void SendRequest(Request request);

  void OnCreate() override;

 private:
  std::string baseURL;
};

}  // namespace services
