#pragma once
#include <optional>
#include <string>
#include <vector>

#include "api/Asking.h"
#include "core/Manager.h"
#include "engine/motion/TweenAnimation.h"
#include "engine/scene/Component.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "features/jackpots/Jackpots.h"
#include "models/JackpotModel.h"
#include "play/page/GameEvents.h"

namespace features::jackpots {

// The player's way to his next code: a bar, and how many codes he has. "multiplier": how many a full bar brings, on a
// plate that is there when it is more than one; "way": how much was bet on it, of how much; "followsModel": shows every
// change by itself.
class JackpotView : public Component {
 public:
  void OnStart() override;

  void Show(bool animated, bool gotCode = false);
  bool IsMoving() const { return motion.IsAlive() && motion.IsPlaying(); }

  Event<> AnimationMaxValue;  // the bar is full: there is a new code

 private:
  void Follow() { Show(true); }
  Tween Rise(float from, float to);
  void ShowCodes(float count);
  Ref<Slider> bar = field("bar");
  Ref<Text> multiplier = field("multiplier"), codes = field("codes"), way = field("way");
  bool followsModel = field("followsModel", false);
  float pointerAnimTimePerOne = field("pointerAnimTimePerOne", 0.02f), backToZeroTime = field("backToZeroTime", 0.5f);
  float shown = 0, shownCodes = 0;
  Sequence motion;
  Tween counting;
};

// Comes up over a game when bets have earned a code, or when another step of the way is done. It goes by itself; only
// the first one, which explains the lottery, waits for the player. Data: "group", "small" and "large" (their roots),
// "views", "close", "toPage".
class JackpotGamePopup : public Manager {
 public:
  void OnCreate() override;
  void OnStart() override;

  void Hide();
  void OpenJackpot();

 private:
  void OnGameFinished(const GameFinished& finished);
  void TellNews(GameName game, const std::optional<JackpotProgressData>& before);
  Routine CoShow(bool gotCode);
  void OnModel();
  void Leave();
  bool WasFirstShown() const;

  Ref<CanvasGroup> group = field("group");
  Ref<Object> small = field("small"), large = field("large");
  std::vector<Ref<JackpotView>> views = field("views");
  std::string statusToShow = field("statusToShow", "ACTIVE");
  float openGamePopupDelay = field("openGamePopupDelay", 0.5f), openGamePopupTime = field("openGamePopupTime", 0.35f),
        openGamePopupDisableDelay = field("openGamePopupDisableDelay", 1.2f);
  Question missed{this};  // for the player's progress, when the end of a round didn't tell it
  bool isShown = false, knowsPlayer = false;
  Routine showing;
  Sequence motion;
};

}  // namespace features::jackpots
