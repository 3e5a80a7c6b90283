#pragma once
#include <string>

#include "core/IActivatable.h"
#include "core/Names.h"
#include "engine/base/Ref.h"

namespace shell {

// The page behind the loading screen, as `NavigationButtonPreloader` uses it.
class ILoadingGame {
 public:
  virtual ~ILoadingGame() = default;
  virtual bool IsInstantiate() const = 0;  // whether the game is built and loading has ended
  virtual bool IsRecovery() const = 0;     // whether an interrupted play is being recovered
  // `popupShown`: the player is being asked whether he wants to leave. `leaves`: he has said yes.
  virtual void SetBackToLobbyStateChange(bool popupShown, bool leaves) = 0;
};

struct GameLoaderData {
  bool IsRemote = false;  // whether the game is downloaded, so that the screen shows the progress
  std::string GameName;   // the name of its root template
  Ref<ILoadingGame> GamePage;
  std::string GameServerId;
  float StartPreloaderTime = 0;  // the real time at which loading has begun
  PageId Look{};                 // that he has opened, where several are one game; nothing: the game's own
};

// The loading screen. `Activate` takes a GameLoaderData, a bool (whether to show the progress) or nothing.
class IGameLoader : public IActivatable {
 public:
  virtual void ChangeProgress(float part) = 0;  // 0 to 1
  virtual void HideIn(float seconds) = 0;       // does nothing if the screen was shown again meanwhile
};

}  // namespace shell
