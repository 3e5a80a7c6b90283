#pragma once
#include <deque>
#include <set>
#include <string>
#include <vector>

#include "api/INetworkTransportSystem.h"
#include "api/NetworkManager.h"
#include "core/Manager.h"

namespace api {

// The gate through which every request goes. An access token serves for a while; then requests wait here while one
// refresh runs, and go out with the new token in the order in which they came. A session that the casino ended is
// renewed in the same way; when it won't be renewed, the player is signed in anew, without a name.
//
// A request belongs to the player it was made for. When another one plays, all requests of the former player end: their
// callbacks hear that no answer will come, and no event is raised.
class NetworkTransportSystem : public Manager, public INetworkTransportSystem {
 public:
  void SendRequest(Request request) override;
  int InProgressRequestsAmount() const override;
  bool HasInProgressRequests(const Route& route) const override;
  void SetBaseUrl(const std::string& url) override { networkManager->hosts.SetUrl(url); }
  void OpenLink(Request request) override { networkManager->OpenLink(request); }
  void OpenLink(const std::string& url) override { networkManager->OpenLink(url); }

  void OnCreate() override;

 private:
  struct Renewal {
    Request request;
    std::string heldToken;   // the access token that it renews
    bool isAwaited = false;  // some code asked for it, and wants to hear of it
  };

  void Pass(Request request);
  void SendRenewal(Request request);
  void Refresh();
  void SignInAnew(const ReqEvtArgs& refusal);
  Routine SendHeld();
  bool MustWait() const;

  void OnAnswer(const ReqEvtArgs& answer, const Request& request);
  bool RenewExpired(const ReqEvtArgs& answer, const Request& request);
  void Lose(const Request& request, float pause = repeatPause);
  void LoseHeld();
  void Deliver(const ReqEvtArgs& answer, const Request& request);
  void Answer(const ReqEvtArgs& answer, const Request& request);
  void EndWithoutAnswer(const Request& request);
  void End(const Request& request, const ReqEvtArgs& answer);
  void OnPlayerChanged();

  static constexpr float repeatPause = 2;  // seconds before a lost request is sent again by itself

  Ref<NetworkManager> networkManager;
  double expirationTime = 299;  // seconds that a token serves
  double lastRequestTime = 0;   // when the present one began
  std::deque<Request> requestQueue;
  std::set<Request> passed;       // on their way; a request that is missing here has been answered
  std::vector<Renewal> renewals;  // refreshes and anonymous sign-ins that are not answered yet
  int resting = 0;                // requests that were lost, and are about to be sent again
  std::set<Request> renewed;      // sent again because the session had ended: that happens once to each
  Request ownRefresh;             // its answer goes to this class only
  Routine sending;
};

}  // namespace api
