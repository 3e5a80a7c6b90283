#pragma once
#include "api/INetworkTransportSystem.h"
#include "api/NetworkManager.h"

namespace api {

// The gate through which every request goes. An access token serves for a while; then requests wait here while one
// refresh runs, and go out with the new token in the order in which they came. A session that the casino ended is
// renewed in the same way; when it won't be renewed, the player is signed in anew, without a name.
class NetworkTransportSystem : public Component, public INetworkTransportSystem {
 public:
  void SendRequest(Request request) override;
  int InProgressRequestsAmount() const override { return networkManager->InProgressRequestsAmount(); }
  bool HasInProgressRequests(std::span<const RequestKey> keys) const override;
  void SetBaseUrl(const std::string& url) override { networkManager->hosts.SetUrl(url); }
  void OpenLink(Request request) override { networkManager->OpenLink(request); }
  void OpenLink(const std::string& url) override { networkManager->OpenLink(url); }

  void OnCreate() override;

 private:
  void SendRenewal(Request request);
  void Refresh();
  void SignInAnew();
  Routine SendHeld();
  bool MustWait() const;

  void OnAnswer(const ReqEvtArgs& answer, const Request& request);
  bool RenewExpired(const ReqEvtArgs& answer, const Request& request);
  void Lose(const ReqEvtArgs& answer, const Request& request);
  void Deliver(const ReqEvtArgs& answer, const Request& request);
  void EndRenewal(const ReqEvtArgs& answer, const Request& request);

  Ref<NetworkManager> networkManager;
  double expirationTime = 299;  // seconds that a token serves
  double lastRequestTime = 0;   // when the present one began
  std::deque<Request> requestQueue;
  std::vector<Request> renewals;  // refreshes and anonymous sign-ins that are not answered yet
  std::set<Request> renewed;      // sent again because the session had ended: that happens once to each
  Request ownRefresh;             // nobody but this class hears its answer
  Routine sending;
};

}  // namespace api
