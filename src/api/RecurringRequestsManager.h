#pragma once
#include <functional>
#include <vector>

#include "api/INetworkTransportSystem.h"
#include "core/Manager.h"
#include "engine/motion/Curve.h"

namespace api {

// Asks again and again until an answer says whether it succeeded, at moments that a curve spreads over the time there
// is.
class RecurringRequestsManager : public Manager {
 public:
  // The request's callback hears the answer with a "success"; `timeOutCallback`, that none came.
  void SendRecurringRequestsByTimer(const Request& request, std::function<void()> timeOutCallback, float maxTime);
  void StopRecurring(const Route& route);  // nobody is told

 private:
  Routine Ask(Request request, std::function<void()> timeOutCallback, float maxTime);

  Curve curve = field("curve");  // from the share of the steps to the share of the time
  int maxAmount = field("maxAmount", 10);
  std::vector<Request> recurringRequests;
};

}  // namespace api
