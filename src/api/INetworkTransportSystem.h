#pragma once
#include <string>

#include "api/RequestInfo.h"
#include "engine/base/Event.h"

namespace api {

// The one gate to the casino's servers. Answers never come in the call that asked.
class INetworkTransportSystem {
 public:
  virtual ~INetworkTransportSystem() = default;

  virtual void SendRequest(Request request) = 0;
  virtual int InProgressRequestsAmount() const = 0;                  // sent and not yet answered
  virtual bool HasInProgressRequests(const Route& route) const = 0;  // or waiting for a new token
  virtual void SetBaseUrl(const std::string& url) = 0;
  virtual void OpenLink(Request request) = 0;  // its path and body as an address in the phone's browser
  virtual void OpenLink(const std::string& url) = 0;

  // Every answer that is delivered: models first, then reactions to errors, then the request's own callback.
  Event<const ReqEvtArgs&, const Request&> ResponseReceived;
  Event<const Request&> ResponseNoInternet;  // not sent, or its answer was lost
  Event<const Request&> ResponseErrorZero;
  Event<const ReqEvtArgs&> SessionLost;  // the casino refused to renew it: an anonymous one begins
};

}  // namespace api
