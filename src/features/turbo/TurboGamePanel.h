#pragma once
#include <functional>
#include <vector>

#include "core/names/VipStatus.h"
#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "features/turbo/Turbo.h"
#include "play/interfaces/ITurboGamePlayStopController.h"
#include "play/panel/HudPopups.h"
#include "slots/kit/round/Toast.h"

namespace features::turbo {

class TurboGameManager;
class TurboGameTooltip;

// One speed to choose, or the text mode. "lock": for a status that the player hasn't.
class TurboGamePopupBtn : public Component {
 public:
  void Set(float multiplier, VipStatus needed, bool isUnlocked, bool isChosen);
  // Plays the set "day" or "night" of its TweenAnimation once, after so many real seconds.
  Routine CoMove(float delay);
  Event<> Clicked;

  void OnCreate() override {
    Ref(Get<Button>())->Clicked.Subscribe(this, [this] { Clicked.Raise(); });
  }

 private:
  Ref<Text> text = field("text");
  Ref<Image> ring = field("ring");
  Ref<Object> lock = field("lock"), chosen = field("chosen");
};

// Above the play button: every speed there is, and the text mode. A speed of a higher status shows the way to it.
class TurboGamePanel : public play::HudPopup {
 public:
  void Open();
  void Refresh();   // the casino allows something else
  void ShowHint();  // of how to open it

  void OnStart() override;
  void OnFrame() override;

 private:
  void Choose(float multiplier, VipStatus needed, bool isUnlocked);
  void ChooseText();
  void ShowChangeVipPopup(VipStatus status);

  std::vector<Ref<Object>> rows = field("rows");  // the second shows once there are more buttons than `inRow`
  size_t inRow = field("inRow", size_t(6));
  Ref<Object> line = field("line");  // between the speeds and the text mode
  Template speedButton = field("speedButton"), textButton = field("textButton");
  Ref<TurboGameTooltip> hint = field("hint");
  float hintDelay = field("hintDelay", 1.0f);
  float delayStart = field("delayStart", 0.05f), delayNext = field("delayNext", 0.05f),
        durationShow = field("durationShow", 0.25f);  // of the buttons
  Ref<Button> text;
  std::vector<Ref<Object>> buttons;
  Ref<TurboGameManager> turbo;
};

// How to open the panel: words near the button, which go by themselves.
class TurboGameTooltip : public Component {
 public:
  void ShowPanel(float seconds);  // from now, and not before the player can read it
  void HidePanel();               // also if it is still to come
  void HideWhatShows() { words->Hide(); }

 private:
  Routine CoShow(float seconds);
  Ref<slots::Toast> words = field("words");
  Ref<Object> button = field("button");
  Routine showing;
};

// Stands between "play" and the spin: who holds "play" or "stop" wants the panel, and no spin. Where there is none for him,
// as without a status or during a contest, he reads so.
class TurboGamePlayStopController : public Component, public play::ITurboGamePlayStopController {
 public:
  void PlayTurboGame(std::function<void()> play) override;
  void OnStart() override;

 private:
  void OnPressed(bool isPressed);
  Routine CoHold(bool hasSpeeds);

  std::vector<Ref<Button>> buttons = field("buttons");
  Ref<TurboGamePanel> panel = field("panel");
  Ref<TurboGameTooltip> hint = field("hint");
  float delayShowPopup = field("delayShowPopup", 1.0f), firmTap = field("firmTap", 1.0f);  // real seconds
  Ref<slots::Toast> noSpeeds = field("noSpeeds");
  Routine hold;
  bool isVain = false;  // he holds it, or has just let go, and there is no panel
  Ref<TurboGameManager> turbo;
};

// The chosen speed on the button that plays and stops, also in the text mode: it widens for it. Data besides:
// "place" (of the button), "widths" (its own, and with the speed), "asides" (what moves aside on it).
class TurboGameSpeedIcon : public Component {
 public:
  void OnStart() override;
  void OnFrame() override;

 private:
  void UpdateContent();
  void Widen(bool on);
  Ref<Object> place = field("place");
  Vec2 widths = field("widths");
  std::vector<Ref<Object>> asides = field("asides");
  Ref<CanvasGroup> group = field("group");
  Ref<Text> speed = field("speed");
  std::vector<Ref<Button>> buttons = field("buttons");  // it pales while none of them can be tapped
  Ref<TurboGameManager> turbo;
  bool isShown = false;
};

}  // namespace features::turbo
