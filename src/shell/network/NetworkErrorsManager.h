#pragma once
#include "api/INetworkTransportSystem.h"
#include "core/Manager.h"

namespace shell {

// Turns the error words of the casino into what the player sees, or into an event for the feature concerned.
class NetworkErrorsManager : public Manager {
 public:
  Event<> TrialBetsEnded;
  Event<> GameLocked;
  Event<bool> JackpotChanged;  // false: it isn't set up

  void OnStart() override;

 private:
  void OnResponse(const ReqEvtArgs& answer, const Request& request);
  void React(const struct ErrorReaction& reaction, const ReqEvtArgs& answer, const Request& request);
  void LogOut();
};

}  // namespace shell
