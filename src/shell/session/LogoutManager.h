#pragma once
#include "api/INetworkTransportSystem.h"
#include "core/Manager.h"

namespace shell {

// Signs the player out: everything that was stored for him goes, and an anonymous session begins.
class LogoutManager : public Manager {
 public:
  // `callback` hears the answer of the new sign-in. While one logout runs, others join it.
  void Logout(AnswerHandler callback = {});
  bool IsRunning() const { return running; }

  static void AskToLeave(std::function<void()> confirmed = {});  // the question first
  void Leave();  // behind the loading screen, which ends in the lobby; without an answer he can try again

  void OnStart() override;

 private:
  Routine Run();
  void OnSignedIn(const ReqEvtArgs& answer);
  void OnSessionLost(const ReqEvtArgs& refusal);
  void OnLeft(const ReqEvtArgs& answer);

  float minLoaderTime = field("minLoaderTime", 1.5f);  // seconds
  Ref<INetworkTransportSystem> networkManager;
  std::vector<AnswerHandler> callbacks;
  bool running = false;
};

}  // namespace shell
