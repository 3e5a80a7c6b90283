#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Decimal.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "engine/ui/Pointer.h"
#include "slots/kit/round/LineRound.h"
#include "slots/kit/round/Toast.h"
#include "slots/reels/FlexReelsSpinner.h"

// Gorvessa, a witch's kitchen. A moon on the fourth reel that carries a line on brings a flask of five free spins.
// While it is drunk, each crystal ball pays what its label says.
namespace games::gorvessa {
using namespace slots;

inline constexpr int spinsInOne = 5;  // flask

struct SlotJackpotFsQueueItem {
  Decimal ActivatorPay = field("activator_pay");
  int SpinsLeft = field("fspins_left");  // below 0: the flask is empty; at 0 its last spin runs
};

struct PlaySlotJackpotOutputParam : LineOutput {
  static constexpr int activator = 9, idleActivator = 11;
  std::vector<SlotJackpotFsQueueItem> FsQueue = field("fs_queue");
  std::vector<int> LinesWithScatter = field("SCATTER_win_lines_nums");
  std::vector<int> ActivatorsPositions;
  int ActivatorsCount = field("ACTIVATOR_count", -1);  // that pay
  Decimal CurrentActivatorPay = 0;
  PlaySlotJackpotOutputParam();
  bool IsFreeSpin() const { return Mode == "FG"; }
  bool PaysBalls() const { return IsFreeSpin() && ActivatorsCount > 0; }
  bool HasScatterWin() const { return !LinesWithScatter.empty(); }
  std::vector<int> LinesOf(int matches) const;  // or more
  Decimal SpinWin() const;
};

// Flasks of free spins: the one that is drunk, those that wait after it, and the last that is empty. A finger draws all
// others into sight for a moment.
class GorvessaFreeSpinsCounter : public Component, public IDrag {
 public:
  using Flasks = std::vector<SlotJackpotFsQueueItem>;
  void OnCreate() override;
  void OnBeginDrag(PointerEvent&) override { glide.Stop(); }
  void OnDrag(PointerEvent& event) override;
  void OnEndDrag(PointerEvent&) override { glide = CoGlideBack(); }
  void Add(const Flasks& all, Decimal lineWin, Vec2 from);  // the next one, out of its moon
  void Update(const Flasks& all);                           // what is left in those that stand there
  void Complete(const Flasks& all, bool recovered);         // those that didn't come by themselves
  void EndSpin() { Write(false); }                          // a spin counts until it is over
  void Clear();
  void PlayPrize();

 private:
  struct Flask {
    Ref<Object> object;
    int left;
  };
  int Active() const;
  void Write(bool isSpinning);
  Object* Make(const SlotJackpotFsQueueItem& flask);
  void Arrange(float seconds);
  float WayTo(size_t flask) const;  // from the place of the one that is drunk
  Routine CoGlideBack();

  Template flaskTemplate = field("flask");  // "Left" and "Pay" are its texts, "prize" its motion
  float step = field("step", 84.0f), besideActive = field("besideActive", 22.0f),
        waitingScale = field("waitingScale", 0.8f);
  Ref<Object> touch = field("touch");  // where a finger moves them
  std::vector<Flask> flasks;
  float drawn = 0;
  Routine glide;
};

// While a line may still grow, all is dark but the way that it takes.
class GorvessaHitPositions : public Component {
 public:
  void Light(std::vector<int> cells, bool marked);  // places in the window; marked ones beckon
  void PlayHit(int cell);
  void Hide();

 private:
  void Make();
  Template shade = field("shade"), mark = field("mark");  // "beckon" and "hit" are the mark's motions
  std::vector<Ref<Object>> shades, marks;
  bool isShown = false;
};

// A spark runs along each line that shows.
class GorvessaWinLines : public SlotWinLines {
 public:
  void OnFrame() override;

 private:
  Template spark = field("spark");
  std::map<int, Ref<Object>> sparks;
  float speed = field("speed", 900.0f);  // units in a second
};

// She watches, cheers, and throws a star at each moon that brings a flask.
class GorvessaCat : public Component {
 public:
  void OnCreate() override;
  Routine CoThrow(Vec2 to);

 private:
  void Act(const std::string& clip);
  Ref<ClipPlayer> body = field("body");  // "idle", "cheer", "throw"
  Ref<Object> paw = field("paw"), trailParent = field("trailParent");
  Template star = field("star");
};

// A moon beside the place where it would have won gives the fourth reel a nudge.
class GorvessaFlexReelSpinner : public FlexReelsSpinner {
 public:
  enum class Nudge { None, Up, Down, Any };
  float Plan(Nudge nudge);  // of this spin; says how long the fourth reel will take
  void SpinReels() override;
  void SetReelAbsoluteSpeed(int index) override;

 protected:
  StopMovement GetStopMovement(int reel) const override;

 private:
  struct DecelerationCurveWithTime {
    std::string nudge = field("nudge");
    float seconds = field("seconds");
    Curve curve = field("curve");
  };
  std::vector<DecelerationCurveWithTime> stops = field("stops");  // the plain one first
  // The last reel, once it was waited for. No speed: that of any such reel.
  DecelerationCurveWithTime lastStop = field("lastStop");
  float lastSpeed = field("lastSpeed", 0.0f);
  size_t planned = 0;
  bool isAwaited = false, isLastAwaited = false;
};

class GorvessaRules : public LineRules {
 public:
  bool HasAnticipation(const LineOutput& output, int reel, bool) const override;
  std::vector<float> Stops(const LineOutput& output, std::vector<float>) const override;
  void ChangeStrip(std::vector<int>& strip, int reel, const LineOutput* result) const override;
  std::vector<std::string> Texts(const LineOutput& output, std::vector<std::string>) const override;
};

class GorvessaSlotView : public LineSlotView {
 public:
  static constexpr int scatterReel = 3;
  float NudgeTime() const { return nudgeTime; }
  std::shared_ptr<const PlaySlotJackpotOutputParam> Answer() { return Of<PlaySlotJackpotOutputParam>(Output()); }
  void ShowActivators(std::function<void()> done);  // after the lines of a free spin
  bool HasHitAtOnce() const { return isAwaited && reelsSpinner->State() == ReelState::ForceStopping; }

  void DestroyGame() override;
  void UpdateDataOnRecover() override;
  void UpdateFsCounter(int value) override;
  void SpinReels() override;
  using LineSlotView::SetFinalSymbols;
  void SetFinalSymbols(const Param& output, std::function<void(int)> reelStopCallback) override;
  void Anticipate(int reel) override;
  void OnReelStop(int index) override;
  void ShowWinLines(const std::vector<LineWin>& wins, SlotWinLineAnimationType type,
                    std::function<void()> callback) override;
  void PlayBonusGame(const Param& output, std::function<void()> callback) override;

 protected:
  Decimal LinesWin(const LineOutput& result) const override;
  void EndFreeSpins() override;
  Routine CoShowLines(SlotWinLineAnimationType type) override;

 private:
  void PlanNudge(const PlaySlotJackpotOutputParam& result);
  Routine CoBringFlask(int cell, Decimal lineWin);
  Routine CoActivators(std::function<void()> done);
  std::vector<int> CellsOn(int reel, const std::vector<int>& lines) const;

  Ref<GorvessaFreeSpinsCounter> freeSpinsCounter = field("freeSpinsCounter");
  Ref<GorvessaHitPositions> hitPositions = field("hitPositions");
  Ref<GorvessaCat> cat = field("cat");
  Ref<Toast> toast = field("toast");         // why a flask comes
  Ref<Object> panel = field("panel");        // that counts the win
  float ballTime = field("ballTime", 2.0f);  // crystal balls pay
  struct MoonWin {
    WinLinePresenter::Win line;
    int moon;  // its cell: a flask comes out of it
  };
  MoonWin WithMoon(const LineWin& win) const;
  std::vector<WinLinePresenter::Win> ballWins;  // each shows alone
  std::vector<MoonWin> scatterWins;             // and each of these
  Decimal plainWin;                             // of the lines that show together
  Routine activators;
  bool isAwaited = false;                                    // the fourth reel, in this spin
  float nudgeTime = 0;                                       // so long it takes to stop
  std::shared_ptr<const PlaySlotJackpotOutputParam> played;  // the last spin
};

class GorvessaRound : public LineRound {
 protected:
  Routine CoBeforeStop() override;
  bool HasLines(const LineOutput& result) const override;  // crystal balls pay where they do
  void ShowLines(Call shown) override;
};

}  // namespace games::gorvessa
