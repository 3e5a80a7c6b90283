#pragma once
#include <functional>
#include <vector>

#include "api/INetworkTransportSystem.h"
#include "core/Manager.h"

namespace shell {

// Signs the player out: deletes everything that was stored for him, and starts an anonymous session.
class LogoutManager : public Manager {
 public:
  // `callback` gets the answer to the anonymous sign-in. If that fails, the player can try again. A second call while a
  // logout runs only adds its callback.
  void Logout(AnswerHandler callback = {});
  bool IsRunning() const { return running; }

  // Asks the player before it signs him out. `stay`: the term of the button that doesn't.
  static void AskToLeave(const char* stay, std::function<void()> confirmed = {});
  Event<std::string&> Asked;  // subscribers may add a sentence about what the player would lose
  static std::string WhatHeWouldLose();
  Event<> Leaving;     // raised while the session still exists: end here what must not go on without the player
  Event<bool&> Waits;  // subscribers say whether some of it still has to end: the session stays for a minute at most
  void Leave();        // signs out behind the loading screen, and opens the lobby

  static const char* WhyOver(const ReqEvtArgs& refusal);  // what the player reads once the casino has ended his session

  void OnStart() override;

 private:
  Routine Run();
  void OnSignedIn(const ReqEvtArgs& answer);
  void OnSessionLost(const ReqEvtArgs& refusal);
  Routine TellOver(const char* why);

  float minLoaderTime = field("minLoaderTime", 1.5f);  // seconds
  Ref<INetworkTransportSystem> networkManager;
  std::vector<AnswerHandler> callbacks;
  bool running = false;
};

}  // namespace shell
