#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Decimal.h"
#include "engine/motion/TweenAnimation.h"
#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "engine/ui/Image.h"
#include "engine/ui/Particles.h"
#include "slots/kit/cells/CellStep.h"
#include "slots/kit/cells/ReelOverlay.h"
#include "slots/kit/prizes/PrizeSymbol.h"
#include "slots/kit/round/FreeSpinAward.h"
#include "slots/kit/wheels/WheelPrizes.h"

// Norvelline, a graveyard of ships at low tide, and a parrot who knows what lies below their planks. Three saws turn a
// stack of wheels: money, a jackpot, free games, or the next wheel. In free games crosses say where to dig; their
// places are framed, and in the end a chest comes up in each frame.
namespace games::norvelline {
using namespace slots;

using Board = std::vector<std::string>;  // for each cell its frame, "prize0" to "prize3", or an empty text
constexpr int width = 5, cells = 15, saw = 8, cross = 9, hole = 20, grades = 4;

struct PlayNorvellineOutputParam : LineOutput {
  std::vector<Board> Frames = field("frames");  // frames spread from board to board; the last board stays
  // The cells from which frames have spread, and the cells that got a new frame.
  std::vector<int> TriggeredPoses = field("triggered_poses"), RandomPoses = field("random_poses");
  // What each wheel brings: "Advance|", "Credit|2.50", "Jackpot|Mini", "FG2|8".
  std::vector<std::string> Wheel = field("wheel");
  std::string FgType = field("fg_type");
  Decimal ScatterWin = field("scatter_win"), SumCredits = field("sum_credits");
  PlayNorvellineOutputParam();

  int GradeOn(size_t board, int cell) const;  // of the frame on this cell; -1 if there is none
  bool IsByCrosses() const {                  // whether crosses have begun the free spins, and not a wheel
    return FgType != "FG1" && FgType != "FG2" && FgType != "FG3" && FgType != "FG4";
  }
};
using Result = PlayNorvellineOutputParam;
using Play = std::shared_ptr<const Result>;

// The frame on one cell, which becomes a chest after the last free spin. Before a chest of a high grade opens, possible
// prizes run through on it.
class NorvellineFrame : public Component {
 public:
  bool Show(int newGrade, bool isNew);  // returns false if it has this grade already
  int Grade() const { return grade; }
  void Flash();
  void BecomeChest();
  bool IsChest() const { return isChest; }
  void Shake(float seconds, Decimal bet);
  void Open(const std::string& prize, Decimal bet);

 private:
  Routine CoGuess(float seconds, Decimal bet);
  void Write(const std::string& prize, Decimal bet);
  std::string PictureOf(const char* what) const {
    return std::string("games/norvelline/") + what + "_" + std::to_string(grade);
  }

  Asset<PrizeGame> game = field("game");
  Ref<Image> picture = field("picture");
  Ref<Object> place = field("place");  // where the prize in the chest is written
  Ref<TweenAnimation> motion = field("motion");
  Ref<Particles> burst = field("burst");
  void Surround(const std::vector<Template>& byGrade);
  std::vector<Template> waiting = field("waiting"), opening = field("opening");  // sparks of a chest, by its grade
  Ref<Object> sparks;
  Ref<PrizeLabel> label;
  float changes = field("changes", 5.0f);  // so many possible prizes a second are shown
  int grade = -1;
  bool isChest = false;
};

// A hook on a rope, one for each row. It comes from the right, grabs a saw and pulls it back through the planks.
class NorvellineHook : public Component {
 public:
  void Reach(Vec2 symbol, float seconds);
  void Grab();
  void Pull(float seconds);
  void Reset();

 private:
  Ref<Object> claw = field("claw"), blade = field("blade");
  Ref<Image> jaws = field("jaws");
  Ref<Particles> splinters = field("splinters");
  float home = field("home"), grip = field("grip");  // where it waits; how far right of a symbol's middle it takes hold
};

// Lays the frames of the free spins, lets them spread, and opens them as chests after the last spin.
class NorvellineFrames : public ReelOverlay {
 public:
  NorvellineFrames() : ReelOverlay(When::AfterLines) {}
  void OnReelStop(int reel) override;  // the crosses on it move
  Decimal WinAmount(const LineOutput& result) const override;
  Routine CoPlay(LineOutputPtr result) override;
  void Stop() override;
  void OnFreeSpins(bool runs) override;
  void OnLateFrame() override;

  Routine CoBegin(Play play, Vec2 from);  // `from`: the wheel's sector that has won the free spins
  void OnRecover(const LineOutput& result) override {
    if (View()->IsFreeSpins()) Restore(Of<Result>(result));
  }
  void Restore(const Result& result);
  void Measure();  // notes where the cells stand, before the reels zoom away

 private:
  NorvellineFrame* FrameAt(int cell);
  NorvellineFrame* Frame(int cell, int grade, bool isNew = true);  // returns null if the cell has this frame already
  void Lay(const Result& result, size_t board, bool isNew = true);
  void Send(const std::string& trail, Vec2 from, Vec2 to, float seconds, float arc);
  Routine CoLay(Play play, size_t first);
  Routine CoSpread(Play play, size_t board);
  Routine CoSaw(Play play, Vec2 from);
  Routine CoOpenPlanks(int cell, float reach, float seconds);
  Routine CoChests(Play play);
  Routine CoOpen(Play play, std::vector<int> chests, int grade);
  float FullTime() const { return View()->Config()->GetWinTime(SlotWinLineAnimationType::Full); }

  Asset<PrizeGame> game = field("game");
  std::map<std::string, Template> trails = field("trails");
  Ref<Object> trailParent = field("trailParent");
  std::vector<Ref<NorvellineHook>> hooks = field("hooks");
  float shown = field("shown", 2.0f), flight = field("flight", 2.0f), fastFlight = field("fastFlight", 0.6f);
  float chestTime = field("chestTime", 1.0f), openTime = field("openTime", 2.5f),
        openLonger = field("openLonger", 1.0f);  // so many seconds more for each grade
  float hookStart = field("hookStart", 1.0f), hookStep = field("hookStep", 0.9f), grabTime = field("grabTime", 0.2f),
        sawStep = field("sawStep", 0.5f);
  float zoomTime = field("zoomTime", 2.0f);
  std::vector<Vec2> places;
  std::map<int, Worth> chestPays;  // by cell
};

// A stack of wheels behind the reels. Each may lead to the next one, which is inside it.
class NorvellineWheels : public CellStep {
 public:
  NorvellineWheels() : CellStep(When::AfterLines) {}
  void OnCreate() override;
  Decimal WinAmount(const LineOutput& result) const override;
  Routine CoPlay(LineOutputPtr result) override;
  void Stop() override;
  Vec2 WinSector() const { return sector->WorldCenter(); }

 private:
  Routine CoGoIn();
  Routine CoGoBack();
  Routine CoTurn(size_t wheel, std::string won);
  void Arrange(int active, float seconds);
  void Zoom(float to);
  void OnLanded();
  std::string SectorOf(const std::string& won) const;

  Ref<CanvasGroup> screen = field("screen"), reels = field("reels"), frame = field("frame"), marquee = field("marquee");
  Ref<Object> stage = field("stage"), sector = field("sector");
  std::vector<Ref<shell::PrizeWheel>> wheels = field("wheels");
  Ref<Particles> sparks = field("sparks"), dust = field("dust");
  Ref<NorvellineFrames> frames = field("frames");
  float zoomTime = field("zoomTime", 2.0f), nearest = field("nearest", 1.7f), farthest = field("farthest", 0.3f),
        fadeTime = field("fadeTime", 0.5f), frameTime = field("frameTime", 0.4f), wait = field("wait", 1.0f);
  struct Zoomed {
    Ref<Object> object;
    Vec2 usual, now;
  };
  std::vector<Zoomed> zoomed;
  float zoom = 1;
};

}  // namespace games::norvelline
