#pragma once
#include <array>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "slots/cascade/CascadeBoardRunner.h"
#include "slots/cascade/CascadeSlotView.h"
#include "slots/cascade/CascadeWinAmountView.h"
#include "slots/kit/round/Toast.h"
#include "slots/kit/wheels/WheelPrizes.h"

// Kavrenna, a magpie in her tower: no reels, but two strings of ten beads each that wind through the window to its
// middle. What matches vanishes, the rest moves up, and a key on each string opens the locks of a wheel.
namespace games::kavrenna {
using namespace slots;

constexpr int stringLength = 10;

// One turn of the wheel.
struct KavrennaWheelResult {
  int WheelStop = field("wheel_stop", -1);
  std::string textType = field("type");  // "FG" or "Mult"
  int Value = field("value");
  Decimal CumulWin = field("cumul_win");
  Decimal SpinWin = field("spin");  // what a multiplier multiplies
  bool Multiplies() const { return textType == "Mult" && Value > 1; }
  Decimal Brings() const { return Multiplies() ? SpinWin * (Value - 1) : 0; }
};

// What a cascade moves besides what every one does. Places are those of the window.
struct Slide {
  std::vector<int> keys, wilds;  // that fly to their locks; that come in place of what burst
  // By place: where on its string the symbol was; from `stringLength` on it is new.
  std::array<int, 2 * stringLength> from{};
};

struct PlayKavrennaOutputParam : CascadeOutput {
  std::vector<KavrennaWheelResult> WheelResult = field("wheel_result");
  std::vector<Slide> Slides;  // one for each of the cascades
  PlayKavrennaOutputParam();

 private:
  void Follow(const std::vector<int>& window, CascadeStep& step, Slide& slide) const;
};

// The line through what has matched: a spark runs along it, and its prize stands beside it.
class KavrennaMatch : public Component, public ICascadeModule {
 public:
  // The prize stands beside its middle, and flies to the counter if there is one.
  Routine CoShowLine(Vec2 start, Vec2 end, int count, Decimal prize, Object* counter);
  void Finish(CascadeOutputPtr) override { Reset(); }
  void Reset();

 private:
  void Clear();
  Template label = field("label");
  float timeWinLine = field("timeWinLine", 0.35f), timeText = field("timeText", 0.25f);
  float width = field("width", 26.0f), aside = field("aside", 66.0f);  // of the line; the prize from it
};

// What the free spin that runs has won so far. The base game counts in the panel alone.
class KavrennaFreeSpinCounter : public CascadeWinAmountView {
 public:
  void OnCreate() override;
  void Add(Decimal amount);
  Routine CoShowWins(CascadeStep) override { return {}; }
  Routine CoAfterCascades(CascadeOutputPtr) override { return {}; }
  void Finish(CascadeOutputPtr spin) override;
};

class KavrennaSlotView : public CascadeSlotView {
 public:
  void Init(SlotDataStorage* storage, GameName name) override;
  Routine CoShowWins(CascadeStep step) override;

 private:
  Routine CoMatch(std::vector<int> cells, SlotWinLineAnimationType how, std::string sound);
  Ref<KavrennaMatch> matchLine = field("matchLine");
  Ref<KavrennaFreeSpinCounter> freeSpinWinCounter = field("freeSpinWinCounter");
  Ref<Toast> toast = field("toast");  // of the first win after the game has opened: what matches
};

class KavrennaKeySwitcher : public Component {
 public:
  void SetLock();
  void SetUnlock();
  void PutBack();  // as it was before it was locked
  void FadeOut();
  bool IsUnlocked() const { return isUnlocked; }

 private:
  Ref<Image> icon = field("icon");
  Ref<CanvasGroup> canvasGroup = field("canvasGroup");
  Ref<Particles> shine = field("shine");
  std::string lockSprite = field("lockSprite"), unlockSprite = field("unlockSprite");
  bool isUnlocked = false;
  std::pair<bool, float> before = {false, 1};
};

// It turns once both of its locks are open. For that it comes forward; beside the board it only waits.
class KavrennaWheel : public SpinFeature {
 public:
  KavrennaWheel() : SpinFeature(When::WithBonus) {}
  void OnCreate() override;
  void OnOpen() override;
  void OnSpin() override;
  void OnSpinCancelled() override;
  void OnRecover(const LineOutput& result) override;  // it stands at what was won
  Decimal WinAmount(const LineOutput& result) const override;
  bool IsDue(const LineOutput& result) const override;
  Routine CoPlay(LineOutputPtr result) override;
  void Stop() override;
  KavrennaKeySwitcher* Lock(int path) const { return lockSwitcher.at(static_cast<size_t>(path)); }
  bool IsOpen() const;
  void OnLockChanged();  // a light burns while both are open

 private:
  Routine CoMultiply(KavrennaWheelResult won);
  int SectorOf(const KavrennaWheelResult& won) const;
  void OnPeg();
  void Rest();

  std::vector<Ref<KavrennaKeySwitcher>> lockSwitcher = field("lockSwitcher");
  Ref<shell::PrizeWheel> wheel = field("wheel");
  Ref<Object> round = field("round"), board = field("board");
  Ref<CanvasGroup> lightFX = field("lightFX");
  Ref<KavrennaFreeSpinCounter> counter = field("counter");
  Ref<Object> hudWinSection = field("hudWinSection"), trailParent = field("trailParent"), multiplier;  // on its way
  Template prize = field("prize"), burst = field("burst");  // a multiplier, and what it strikes
  float large = field("large", 2.4f);                       // in front of the board
  double lastPeg = 0;
};

// The strings. Each symbol travels along its own to its place, the innermost first, and lands with a note of its own.
class KavrennaReelsSpinner : public CascadeBoardRunner {
 public:
  void OnStart() override;
  void OnSpin() override;
  void Stop() override;
  const Slide& Now() const;  // that is under way, or comes next
  bool HasShownAll() const;  // else the player has stopped the spin
  void Enter(int column);    // its new symbols come from outside
  bool IsMoving(int column) const { return moving.at(static_cast<size_t>(column)) > 0; }

 protected:
  Routine CoRemove(CascadeStep step) override;
  Routine CoRefill(CascadeStep step) override;

 private:
  void Send(int cell, int from);
  void Land(int cell);
  void Rest(int cell);
  Object* Twin(int cell) const;
  Vec2 PlaceOn(int path, float index) const;
  Routine CoTakeKeys(std::vector<int> keys);

  Ref<KavrennaWheel> wheel = field("wheel");
  Ref<Toast> toast = field("toast");  // tells the player that the wheel will turn soon
  Ref<Object> trailParent = field("trailParent");
  Template key = field("key");
  float travelTime = field("travelTime", 1.0f);  // along a whole string
  float offsetCel = field("offsetCel", 0.08f);   // from one departure to the next
  float timeKeyFlight = field("timeKeyFlight", 1.0f);
  std::vector<Vec2> homes;
  std::array<int, 5> moving{};
  size_t slide = 0;
  uint64_t heardIn = 0;  // one note a frame
};

}  // namespace games::kavrenna
