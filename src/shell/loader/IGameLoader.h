#pragma once
#include <string>

#include "core/IActivatable.h"
#include "engine/base/Ref.h"

namespace shell {

// The page behind the loading screen, as its way back to the lobby sees it.
class ILoadingGame {
 public:
  virtual ~ILoadingGame() = default;
  virtual bool IsInstantiate() const = 0;  // the game is built, and loading has ended
  virtual bool IsRecovery() const = 0;     // a play that was interrupted is being settled
  // The player is asked whether he wants to leave, did so, or stays (neither).
  virtual void SetBackToLobbyStateChange(bool popupShown, bool leaves) = 0;
};

struct GameLoaderData {
  bool IsRemote = false;  // it is downloaded: the screen shows how far
  std::string GameName;   // of its root template
  Ref<ILoadingGame> GamePage;
  std::string GameServerId;
  float StartPreloaderTime = 0;  // on the real clock
};

// The loading screen. `Activate` takes a GameLoaderData, a bool (show how far) or nothing.
class IGameLoader : public IActivatable {
 public:
  virtual void ChangeProgress(float part) = 0;  // 0 to 1
  virtual void HideIn(float seconds) = 0;       // unless somebody shows it anew until then: he hides it himself
};

}  // namespace shell
