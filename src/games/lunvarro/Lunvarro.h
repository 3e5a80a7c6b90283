#pragma once
#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "slots/cascade/CascadeSlotView.h"
#include "slots/cascade/CascadeWinAmountView.h"
#include "slots/kit/prizes/IPickGameImplementing.h"
#include "slots/kit/prizes/PrizeSymbol.h"
#include "slots/kit/round/FreeSpinAward.h"

// Lunvarro, an arcade on the moon: jewels burst, the multipliers they carry fly to the win, and a coin opens a machine
// full of free spins.
namespace games::lunvarro {
using namespace slots;

struct PlayLunvarroOutputParam : CascadeOutput {
  std::vector<int> Multipliers = field("multipliers");  // combinations name them by their places: "mult0"
  int SumMultiplier = field("sum_mult"), ScatterCount = field("scatter_count");
  std::vector<int> WinScatterPicks = field("win_scatter_picks"), ShowScatterPicks = field("show_scatter_picks");
  PlayLunvarroOutputParam();
};

class LunvarroCascadeSlotView : public CascadeSlotView {
 public:
  void SpinReels() override;
  Routine CoShowWins(CascadeStep step) override;
  size_t Wins() const { return wins; }

 protected:
  void EndFreeSpins() override;
  void OnTotalRead() override { place->ChangeBackground(IsFreeSpins(), true); }

 private:
  Ref<SlotBackgroundController> place = field("place");
  size_t wins = 0;  // steps of this spin that have won
};

class LunvarroRules : public CascadeRules {
 public:
  std::string SoundFor(const std::string& sound, int reel) const override;
};

// The number on a jewel. During free spins, where there are many, it stands large in the middle.
class LunvarroMultiplierLabel : public PrizeLabel {
 public:
  void Show(const PrizeLook& look) override;

 private:
  Vec2 usualSize = field("usualSize"), freeSize = field("freeSize");
  std::string wildStyle = field("wildStyle", "win blue");  // of bombs
};

class LunvarroWinCounter : public CascadeWinAmountView {
 public:
  Routine CoBeforeRemove(CascadeStep step) override;

 protected:
  Routine CoMultiply(CascadeOutputPtr spin) override;
};

// Three machines, and a coin for each scatter from the third on. Where it goes is up to the player, not what comes out.
class LunvarroPickGame : public Component, public IPickGameImplementing {
 public:
  void OnCreate() override;
  Routine CoPlay(std::shared_ptr<const PlayLunvarroOutputParam> result);  // over at once without enough scatters
  void Close();
  static int PicksFor(int scatters) { return scatters < 3 ? 0 : std::min(scatters - 2, 3); }
  int ItemsCount() const override { return static_cast<int>(cards.size() - taken); }  // machines without a coin
  void PickItem(int index) override;                                                  // of those

 private:
  struct Card {
    Ref<Button> button = field("button");
    Ref<TweenAnimation> motion = field("motion");  // "rest", "beckon" while it may be taken, "idle", "open", "missed"
    Ref<Particles> burst = field("burst");
    Ref<Text> value = field("value");
    bool isTaken = false;
  };
  void Tap(size_t card);
  Routine CoOpen(size_t card, int value);
  Routine CoIdle();
  void Show(bool on);

  Asset<GameSounds> game = field("game");
  Ref<CanvasGroup> screen = field("screen");
  std::vector<Card> cards = field("cards");
  Ref<Text> words = field("words"), left = field("left");  // coins
  Ref<Object> purse = field("purse");                      // where they come from, and fly below
  Template coin = field("coin");
  float flight = field("flight", 0.45f),
        idleTimeout = field("idleTimeout", 8.0f);                 // then a coin finds its machine by itself
  float showDelay = field("showDelay", 1.0f);                     // the scatters are seen first
  float fade = field("fade", 0.3f), bang = field("bang", 0.42f);  // from a coin to the moment its machine bursts open
  float missedDelay = field("missedDelay", 1.0f), missedTime = field("missedTime", 2.0f);

  std::vector<int> inside;
  size_t taken = 0, opened = 0, picks = 0;
};

class LunvarroFreeSpinAward : public FreeSpinAward {
 public:
  void DestroyGame() override;

 protected:
  Routine CoFirstAward() override;
  Routine CoAdditionalAward() override;

 private:
  Ref<LunvarroPickGame> pickGame = field("pickGame");
};

}  // namespace games::lunvarro
