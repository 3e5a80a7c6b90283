#pragma once
#include <functional>
#include <optional>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Particles.h"
#include "engine/ui/Text.h"
#include "features/battles/BattleData.h"
#include "shell/avatar/ProfileWidget.h"

namespace features::battles {

NAMED_ENUM(TypeBattlePanel, None = 0, MyPanel = 1, OpponentPanel = 2)

// One of the two players: face, name and score so far. Built from `features/battles/Player`. "star": pulses with each
// new score; "glow": runs while this one leads; "timer": a ring, the time left for the step, in "endingColor" once
// it is nearly over.
class BattlePanel : public Component {
 public:
  TypeBattlePanel Type() const { return type; }
  void SetPanel(const BattleLoadData::Side& side);
  void SetPanel(const AvatarSettingsData& avatar, long long newScore);
  void SetScore(long long newScore);  // with a pulse
  long long Score() const { return score; }
  void ShowLead(bool leads);
  void ShowTime(float part, bool isEnding);
  Object* Star() const { return star; }

 private:
  TypeBattlePanel type = field("type", TypeBattlePanel::None);
  Ref<ProfileWidget> profile = field("profile");
  Ref<Text> scoreText = field("scoreText");
  Ref<Object> star = field("star");
  Ref<Particles> glow = field("glow");
  Ref<Image> timer = field("timer");
  Color endingColor = field("endingColor", Color{1, 0.25f, 0.3f, 1});
  std::optional<Color> usualColor;
  long long score = 0;
};

// What a spin has won: appears over the reels and flies to its player.
class BattleScoreFlyer : public Component {
 public:
  void ShowAnimation(long long amountScore, Object* target, std::function<void()> landed);
  bool IsFlying() const { return landing && flight.IsPlaying(); }
  void OnCreate() override { Rest(); }

  // Parts of that motion by themselves, for designers who try it out: data calls them as actions.
  void ShowFlyer();
  void FlyToMe() { FlyTo(me); }
  void FlyToOpponent() { FlyTo(opponent); }

 private:
  void Rest();
  Tween Come();
  Tween Fly(const Object* target);
  void FlyTo(const Object* target);
  Ref<Object> me = field("me"), opponent = field("opponent");
  Ref<Text> amountLabel = field("amountLabel");
  Ref<CanvasGroup> group = field("group");
  Ref<Object> star = field("star");
  Ref<Particles> particles = field("particles");
  float showDuration = field("showDuration", 0.25f), maxScale = field("maxScale", 1.2f),
        flyDuration = field("flyDuration", 0.8f);
  Sequence flight;
  std::function<void()> landing;
};

// Plays the player's steps by itself. Its button opens a small panel with the switch. "ring": how many are left, while
// it is on.
class BattleAutoSpins : public Component {
 public:
  bool IsAutoSpin() const { return isAutoSpin; }
  void UpdateSlider(int spins, int max);
  void OnEndBattle();
  Event<bool> AutoSpinChanged;

  void OnCreate() override;

 private:
  void ShowPanel(bool on);
  void OnPanelButton() { ShowPanel(true); }
  void OnMissClick() { ShowPanel(false); }
  void OnClickStartAutoSpinButton();
  void Show();
  Ref<Button> panelButton = field("panelButton"), startAutoSpinButton = field("startAutoSpinButton"),
              missClickButton = field("missClickButton");
  Ref<CanvasGroup> panel = field("panel");
  Ref<Text> labelButton = field("labelButton"), amountSpinsText = field("amountSpinsText");
  Ref<Image> ring = field("ring");
  int spins = 0, maxSpins = 0;
  bool isAutoSpin = false;
};

}  // namespace features::battles
