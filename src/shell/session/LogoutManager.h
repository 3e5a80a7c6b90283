#pragma once
#include <functional>
#include <vector>

#include "api/INetworkTransportSystem.h"
#include "core/Manager.h"

namespace shell {

// Signs the player out: everything that was stored for him goes, and an anonymous session begins.
class LogoutManager : public Manager {
 public:
  // `callback` hears the answer of the new sign-in. Where that fails, the player can try again. While one logout runs,
  // others join it.
  void Logout(AnswerHandler callback = {});
  bool IsRunning() const { return running; }

  static void AskToLeave(std::function<void()> confirmed = {});  // the question first
  Event<std::string&> Asked;                                     // it may name in a sentence what he would lose
  Event<> Leaving;  // he still has his session: what must not go on without him is ended now
  void Leave();     // behind the loading screen, which ends in the lobby

  void OnStart() override;

 private:
  Routine Run();
  void OnSignedIn(const ReqEvtArgs& answer);
  void OnSessionLost(const ReqEvtArgs& refusal);

  float minLoaderTime = field("minLoaderTime", 1.5f);  // seconds
  Ref<INetworkTransportSystem> networkManager;
  std::vector<AnswerHandler> callbacks;
  bool running = false;
};

}  // namespace shell
