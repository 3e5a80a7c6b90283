#pragma once
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "services/popups/IPopup.h"
#include "shell/buttons/NavigationButton.h"
#include "shell/loading/IGameLoader.h"

namespace shell {

class GameLoader;

// The button that leaves a game while it is loading. The player is asked first. If the game is ready before he has
// answered, it opens.
class NavigationButtonPreloader : public NavigationButton {
 public:
  void SetupCancelButton(const GameLoaderData& data, bool isCustom);
  void OnStart() override;

 protected:
  void OnClickHandler() override;

 private:
  Routine Watch();
  void OnPopupHide(services::IPopup* hidden);
  void CloseQuestion();
  void Leave();
  void Stay();
  void Settle(bool leaves);  // called when the player has answered
  bool IsBuilt() const { return loaderData.GamePage && loaderData.GamePage->IsInstantiate(); }

  Ref<Canvas> canvas = field("canvas");
  Ref<CanvasGroup> defCanvasGroup = field("defCanvasGroup"), customCanvasGroup = field("customCanvasGroup");
  Ref<GameLoader> gameLoader;
  GameLoaderData loaderData;
  Ref<services::IPopup> popup;
  Routine watching;
  bool yesClicked = false;
};

}  // namespace shell
