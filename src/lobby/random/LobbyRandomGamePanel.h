#pragma once
#include <string>

#include "engine/motion/TweenAnimation.h"
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "lobby/random/LobbyRandomGameManager.h"
#include "lobby/tiles/LinkPanel.h"
#include "shell/pages/IPageNavigator.h"

namespace lobby {

// The tile that chooses a game for the player: its pictures run past and stop at the casino's choice, which then opens.
// "reel": in which the pictures run; "hand": its tweens "tap" hint at the button.
class LobbyRandomGamePanel : public LinkPanel {
 public:
  void OnCreate() override;
  void OnStart() override { Hint(); }
  void OnDestroy() override;
  void Initialize(const LobbyGamePanelData& data, int index) override;
  void UpdateStatus() override { UpdateDisplay(); }

  void MovePanelToCenter(bool thenSpin);
  void OnSpinClick();
  bool IsPanelOutOfScreen() const;

 protected:
  void OnClick() override { OnSpinClick(); }

 private:
  void SelectRandom();
  void UpdateDisplay();
  void OnGameLoaded(PageId page);
  void EndSelection();
  void ResetPanel();
  void ShowWaiting(bool on);
  Routine Spin(PageId page);
  Routine Hint();
  Object* Cell(const std::string& picture, float place);
  Ref<Object> reel = field("reel");
  Ref<CanvasGroup> questionMark = field("questionMark");
  Ref<Object> waiting = field("waiting");  // shows until the casino has chosen
  Ref<TweenAnimation> hand = field("hand");
  float spinDuration = field("spinDuration", 2.4f), winAnimDuration = field("winAnimDuration", 3.0f);
  int minSymbolsRound = field("minSymbolsRound", 15), maxSymbolsRound = field("maxSymbolsRound", 22);
  Ref<LobbyRandomGameManager> manager;
  bool isMine = false;  // this tile began the choice
};

// Reminds of that tile while it is out of sight. A tap leads there and spins; a swipe sends it away for a while.
// "panel": the group that slides in.
class LobbyRandomGameWidget : public Component, public IDrag {
 public:
  void OnStart() override;
  void OnDrag(PointerEvent& event) override;
  void OnEndDrag(PointerEvent&) override {}

 private:
  Routine Remind();
  void Restart();
  void OnPage(shell::IPage*) { Restart(); }
  bool MayShow() const;
  void Show(bool on);
  void OnReminderClick();
  int showDuration = field("showDuration", 10);
  Ref<CanvasGroup> panel = field("panel");
  Ref<Button> button = field("button");
  Ref<LobbyRandomGameManager> manager;
  bool isShowing = false;
  Tween slide, fade;
  Routine cycle;
};

}  // namespace lobby
