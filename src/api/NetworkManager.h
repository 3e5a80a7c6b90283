#pragma once
#include <deque>
#include <future>
#include <map>
#include <string>
#include <vector>

#include "api/RequestInfo.h"
#include "core/Manager.h"
#include "core/market/HostData.h"
#include "engine/net/Http.h"

namespace api {

// Carries one request to the casino and its answer back. Knows nothing of tokens that run out, nor of what an answer
// means: see NetworkTransportSystem, which alone uses it.
class NetworkManager : public Manager {
 public:
  void SendRequest(Request request);
  std::string AddressOf(const Request& request) const;  // with its body as the query
  void OpenLink(const Request& request) { OpenLink(AddressOf(request)); }
  void OpenLink(const std::string& url);

  int InProgressRequestsAmount() const { return static_cast<int>(inProgressRequests.size()); }
  bool HasInProgressRequests(const Route& route) const;

  HostData hosts = HostData::Shared();
  double timeOut = field("timeOut", 29.0);  // seconds; an upload may take longer, but not stand still for so long
  Event<const ReqEvtArgs&, const Request&> ResponseReceived;  // once for each request, even if no answer came

  void OnCreate() override;

 private:
  struct Coming {
    Request request;
    HttpAnswer answer;
    std::future<ReqEvtArgs> reading;  // a long answer is read by another thread
  };
  HttpRequest Describe(const RequestInfo& request) const;
  void OnAnswer(const Request& request, HttpAnswer answer);
  void TakeRead();
  void Take(Coming one);
  bool ShouldResend(const Request& request, const HttpAnswer& answer);

  std::deque<Coming> coming;  // answers that wait until a long one before them is read

  std::vector<Request> inProgressRequests;
  int resendAmount = field("resendAmount");  // how often a question is repeated whose answer is no JSON
  int silent = 0;                            // how many requests in a row had no answer
  std::map<Request, int> loopIndex;          // how often each request was sent again
};

}  // namespace api
