#pragma once
#include "api/RequestInfo.h"
#include "core/Manager.h"

namespace services {

// The way to our own collector: past the transport, with no retries and no popups. Nobody waits for its answers.
class MarquellAnalyticNetworkManager : public Manager {
 public:
  void SendRequest(Request request);

  void OnCreate() override;

 private:
  std::string baseURL;
};

}  // namespace services
