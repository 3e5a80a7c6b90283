#pragma once
#include <string>
#include <vector>

#include "core/IActivatable.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Particles.h"
#include "shell/widgets/PrizeWheel.h"
#include "slots/kit/prizes/IPickGameImplementing.h"
#include "slots/kit/round/SlotSounds.h"
#include "slots/kit/wheels/WheelPrizes.h"

namespace slots {

// The wheel of a slot: it takes the place of the reels, waits for a tap, turns, and gives the reels back. Without a tap
// it turns by itself after a while, so that automatic spins go on.
class WheelScreen : public Component, public core::IActivatable, public IPickGameImplementing {
 public:
  void OnCreate() override;

  // All of it: with these of its prizes the wheel stops on this one. Where no sector has it, nor `usual` says which, it
  // doesn't open.
  Routine CoDraw(std::string sectors, std::string prize, int usual = -1, Decimal money = 0);

  // Each ends by itself, also when there is no wheel to show. `values` stand on wheels that don't know their prizes.
  Routine CoOpen(std::vector<std::string> values = {});
  Routine CoSpin(int sector, bool isFirst = true);      // further ones don't wait for the player
  Routine CoClose(Decimal money = 0);                   // that it has won: it flies to the panel
  void Change(const std::vector<std::string>& values);  // between two turns
  void CloseFast();

  bool IsActive() const override { return isOpen; }
  void Activate(const Param&) override {}
  void Deactivate() override { CloseFast(); }
  int ItemsCount() const override { return 1; }
  void PickItem(int) override { OnTap(); }
  shell::PrizeWheel* Wheel() const { return wheel; }
  WheelPrizes* Prizes() const { return wheel->Get<WheelPrizes>(); }

 private:
  void OnTap() { isTapped = true; }
  void OnPeg();
  void OnLanded();
  void Clear(bool on, float seconds);
  void SetOpen(bool on);
  void Wait(bool on);
  static void Sparkle(const Ref<Particles>& what);

  Asset<GameSounds> game = field("game");
  Ref<shell::PrizeWheel> wheel = field("wheel");
  Ref<CanvasGroup> screen = field("screen");
  Ref<Button> button = field("button");
  Ref<ClipPlayer> character = field("character");  // a figure that watches: plays "laugh" when the wheel has stopped
  Ref<TweenAnimation> motion = field("motion");    // "open", "close"; "wait" while the player may tap; "turn"; "won"
  // When it has come or grown; at the sector that has won.
  Ref<Particles> glitter = field("glitter"), burst = field("burst");
  std::string readySound = field("readySound");           // when it has come
  std::vector<Ref<Object>> givesWay = field("givesWay");  // what makes room for the wheel
  Ref<Object> panel = field("panel");
  bool isQuiet = field("quiet", false);             // its coming and going isn't heard
  bool byPlayer = field("byPlayer", true);          // the player taps it; otherwise it turns by itself
  float idleTimeout = field("idleTimeout", 10.0f);  // seconds until it turns without a tap
  float swap = field("swap", 0.3f);
  bool isOpen = false, isClear = false, isTapped = false;
};

}  // namespace slots
