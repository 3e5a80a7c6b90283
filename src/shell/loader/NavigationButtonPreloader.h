#pragma once
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "services/popups/IPopup.h"
#include "shell/buttons/NavigationButton.h"
#include "shell/loader/IGameLoader.h"

namespace shell {

class GameLoader;

// The way out of a game that is still loading. The player is asked first; meanwhile the loading screen stays, unless
// the game gets ready before he has answered.
class NavigationButtonPreloader : public NavigationButton {
 public:
  void SetupCancelButton(const GameLoaderData& data, bool isCustom);
  void OnStart() override;

 protected:
  void OnClickHandler() override;

 private:
  Routine Watch();
  void OnPopupHide(services::IPopup* hidden);
  void Leave();
  void Stay();
  void Settle(bool leaves);  // the question is answered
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
