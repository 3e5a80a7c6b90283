#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/motion/TweenAnimation.h"
#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "games/pennavor/Dice.h"
#include "slots/kit/cells/CellStep.h"
#include "slots/kit/prizes/PrizeStrip.h"
#include "slots/kit/prizes/Walker.h"
#include "slots/kit/round/LineSlotView.h"

// Pennavor, a bay full of islands. A pelican on the last reel brings dice, and sails as many steps over a chart behind
// the reels as they show. She finds money, or free games with one of three gifts. A reel full of lamps becomes a
// lighthouse.
namespace games::pennavor {
using namespace slots;

constexpr int width = 5, lastReel = width - 1, wild = 0, scatter = 10, firstGift = 20, spins = 23, money = 24;

enum class Find { Nothing, Chest, Island, Money };    // what the pelican finds
enum class Gift { None = -1, Light, Mirror, Giant };  // the gift of free games; their names end with its number: "FG1"

struct PennavorWildExpand {
  std::vector<int> From = field("poses_from"), To = field("poses_to");
};

struct PlayPennavorOutputParam : LineOutput {
  std::vector<PennavorWildExpand> WildExpand = field("wild_expand");
  std::string MapType = raw("special")["map_type"].Text(), GiftType = raw("special")["fg_type"].Text();
  Decimal MapPrize = ReadValue<Decimal>(raw("special")["prize"]);
  std::string Running;  // the free games in which this spin was played, or nothing
  std::string Series;   // the free games to which this spin belongs, or which it has won
  Find Found = Find::Nothing;
  Decimal Prize = 0;
  bool IsGiant = false;     // true if one giant symbol fills the middle reels
  std::vector<int> Towers;  // the reels that become a lighthouse
  PlayPennavorOutputParam();
  // Works out the values from `Running` on. The casino doesn't name the free games that are being played.
  void Follow(const std::string& running);

  bool IsFree() const { return !Running.empty(); }
  Gift Brings() const;
  bool Spreads() const { return IsFree() && Brings() == Gift::Light; }  // whether each lamp lights up its whole reel
  int ScatterOn(int reel) const;                                        // the cell of the lowest scatter, or -1
};
using PennavorResult = std::shared_ptr<const PlayPennavorOutputParam>;

// Shows what the pelican has found: prizes run past in small windows, and stop at the right ones.
class PennavorFind : public Component {
 public:
  Routine CoReveal(PennavorResult play);
  void Close(float seconds);

 private:
  Routine CoStop(Ref<PrizeStrip> strip, StripItem item);

  Ref<CanvasGroup> group = field("group");
  Ref<Image> board = field("board"), known = field("known");  // `known`: the gift of an island, which is seen before
  Ref<Text> title = field("title"), told = field("told");
  Ref<PrizeStrip> gift = field("gift"), count = field("count"), prize = field("prize");
  Ref<Particles> sparkles = field("sparkles");   // seen as long as this is open
  Ref<TweenAnimation> motion = field("motion");  // "open", "told"
};

// The chart over which the pelican sails when her dice have landed. Between spins the player may look at it.
class PennavorMap : public SpinFeature {
 public:
  PennavorMap() : SpinFeature(When::WithBonus) {}
  void OnCreate() override;
  void OnFrame() override;
  void OnSpin() override { Show(false); }
  void Stop() override;

  Decimal WinAmount(const LineOutput& result) const override;
  bool IsDue(const LineOutput& result) const override {
    return Of<PlayPennavorOutputParam>(result).Found != Find::Nothing;
  }
  Routine CoPlay(LineOutputPtr result) override;
  int Plan(const PlayPennavorOutputParam& play);  // chooses a place and the dice that lead there; returns their number
  void Show(bool on, bool atOnce = false);
  Routine CoHide();

 private:
  struct Place {
    std::string what = field("what");  // its picture: "chest", "island_1", "money", "sea"
    Vec2 at = field("at");
  };
  void OnButton();
  void HoldTurbo(bool on);
  void SendDice(const PlayPennavorOutputParam& play);
  void Glow(int place, bool on);
  void Sparkle(Vec2 at, Vec2 size);
  Routine CoThrow();
  Routine CoSail(Find found);
  void WriteSteps(int left);

  std::vector<Place> places = field("places");
  Template place = field("place"), flyingDie = field("flyingDie");
  Ref<Object> spots = field("spots"), trailParent = field("trailParent");
  Ref<CanvasGroup> group = field("group"), reels = field("reels");
  Ref<Dice> dice = field("dice");
  Ref<Walker> pawn = field("pawn");
  Ref<PennavorFind> find = field("find");
  Ref<Particles> sparks = field("sparks"), glitter = field("glitter");  // `glitter` is seen as long as the chart is
  Ref<Text> steps = field("steps");
  Ref<TweenAnimation> counter = field("counter"), pelican = field("pelican");  // "show", "beat", "hide"; "throw"
  Ref<Button> button = field("button"), playButton = field("playButton");
  float fadeTime = field("fadeTime", 0.5f);

  std::vector<Ref<Object>> shown;  // the object of each place
  std::vector<int> faces;
  int target = -1;
  bool isShown = false, holdsTurbo = false;
};

}  // namespace games::pennavor
