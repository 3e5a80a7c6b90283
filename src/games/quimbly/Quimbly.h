#pragma once
#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Particles.h"
#include "play/records/SmallRecords.h"
#include "slots/kit/round/LineRound.h"
#include "slots/kit/round/Toast.h"

// Quimbly, a wall of lamps: every win sends a light round the ring of symbols outside, and where it stops on a lit one,
// more of that symbol fly onto the reels.
namespace games::quimbly {
using namespace slots;

// A line names its places in the window.
struct QuimblyWinningLine {
  std::vector<int> Line = field("line");
  int Symbol = field("winning_symbol"), Degree = field("combination_degree");
  Decimal Win = field("win");
  std::vector<int> Cells() const {
    return {Line.begin(), Line.begin() + std::min<ptrdiff_t>(Degree, std::ssize(Line))};
  }
};

struct PlayQuimblyOutputParam : LineOutput {
  Decimal InitialWin = field("initial_win"), SecondaryWin = field("secondary_win");
  std::vector<int> GlowingPositions = field("secondary_window_initial_glowing_positions");
  std::vector<int> OuterGlowingPositions = field("secondary_outer_glowing_positions");  // of the ring
  // Steps of the light; whole rounds are counted on.
  int CursorInitial = field("secondary_cursor_initial_position"),
      CursorSlowStart = field("secondary_cursor_slow_start_position"),
      CursorStop = field("secondary_cursor_stop_position");
  int WinningSymbol = field("secondary_winning_symbol");
  int Containers = field("secondary_additional_symbol_containters_count");
  std::vector<int> AfterstopGlowing = field("secondary_window_afterstop_glowing_positions"),
                   SecondaryGlowing = field("secondary_window_secondary_glowing_positions");
  std::vector<FromTo> Additions = field("additions");  // from a filler to a place in the window
  bool FastAdditions = field("fast_additions");
  std::vector<QuimblyWinningLine> SecondaryWinningLines = field("secondary_winning_lines");
  PlayQuimblyOutputParam();
};

// Two columns of lamps. A light runs along them, quicker the more happens.
class QuimblyBulbSystem : public SpinFeature {
 public:
  enum class State { Idle, Spin, SecondStrike, Win };
  void OnCreate() override;
  void OnSpin() override { state = State::Spin; }
  void OnRest() override { state = State::Idle; }
  void Stop() override { state = State::Idle; }
  void OnFrame() override;
  void ChangeState(State value) { state = value; }

 private:
  Template bulb = field("bulb");
  int bulbsAmount = field("bulbsAmount", 9);
  Vec2 apart = field("apart", Vec2{900, 50});  // the columns; the lamps in them
  std::vector<Ref<Image>> lights;
  State state = State::Idle;
  double nextChange = 0;
};

// A line that has won already keeps the player waiting for one more of it, whether it comes or not.
struct QuimblyRules : LineRules {
  bool HasAnticipation(const LineOutput& result, int reel, bool) const override {
    return std::ranges::any_of(result.LineWins, [=](const LineWin& line) { return line.Pc >= reel; });
  }
  std::string SoundFor(const std::string& sound, int reel) const override {
    return sound == "Anticipation" ? SoundOf(reel) : sound;
  }
  // While it is waited for.
  static std::string SoundOf(int reel) { return "Anticipation_Stop_" + std::to_string(reel + 1); }
};

enum class QuimblyBonusGameSymbolState { Default, Highlighted, Active, Hidden };

class BonusGameSymbolItem : public Component {
 public:
  void Show(const std::string& picture) { icon->SetPictureName(picture); }
  void SetSize(Vec2 size);
  const PicturePtr& Picture() const { return icon->GetPicture(); }
  void ChangeState(QuimblyBonusGameSymbolState value);
  void CoolDown();  // the light has gone on

 private:
  Ref<Image> icon = field("icon"), plate = field("plate"), trail = field("trail");
  Ref<CanvasGroup> group = field("group");
};

// The ring and what it brings.
class QuimblyBonusGame : public SpinFeature {
 public:
  QuimblyBonusGame() : SpinFeature(When::WithBonus) {}
  void OnCreate() override;
  Decimal WinAmount(const LineOutput& result) const override;
  BigWinGroup BigWinGroupOf(const LineOutput& result) const override;
  bool IsDue(const LineOutput& result) const override;
  std::vector<LineWin> AtRest(const LineOutput& result) const override { return SecondaryLines(result); }
  Routine CoPlay(LineOutputPtr result) override;
  void OnSpin() override {
    Reset();
    isWaiting = true;
  }
  void OnResult(const LineOutput& result) override;
  void OnAnticipate(int reel) override;
  void OnReelStop(int reel) override { View()->Sounds().Stop(QuimblyRules::SoundOf(reel)); }
  void OnRest() override { isWaiting = false; }
  bool StaysLit() const override { return isWaiting; }  // until the ring takes over what has won
  void Stop() override;

 private:
  using Play = std::shared_ptr<const PlayQuimblyOutputParam>;
  BonusGameSymbolItem& ItemAt(int step) const { return *symbols[static_cast<size_t>(step) % symbols.size()]; }
  std::vector<LineWin> SecondaryLines(const LineOutput& result) const;
  void Reset();
  void Arrange();                // an upright phone has room for larger lamps
  Routine CoRun(Play play);      // the light, to where the casino wants it
  Routine CoSend(Play play);     // the symbol that it has hit comes to where the holders will be
  Routine CoWalk(bool appears);  // the ring goes, or comes back, from one place both ways
  Routine CoFill(Play play);     // the holders above the reels
  Routine CoFly(int filler, int cell, int symbol, bool isFast, float pause);

  bool isWaiting = false;
  Template item = field("item"), filler = field("filler");
  struct Ring {
    std::vector<int> ring = field("ring");  // symbols, from the upper left corner on
  };
  Asset<Ring> around = field("game");
  struct Shape {
    int columns = field("columns");
    Vec2 step = field("step"), whole = field("whole", Vec2{930, 700});  // what the screen shall hold
  };
  // Hardly twice as high as wide.
  Shape landscape = field("landscape"), portrait = field("portrait"), portraitShort = field("portraitShort");
  int ringColumns = 0;
  Ref<Image> hit = field("hit");
  Vec2 hitPlace = field("hitPlace");  // over the words of the popup
  Ref<Object> cursor = field("cursor"), ringRoot = field("ringRoot"), fillerRoot = field("fillerRoot");
  Ref<QuimblyBulbSystem> bulbs = field("bulbs");
  Ref<TweenAnimation> popup = field("popup");
  Ref<Toast> hint = field("hint");
  Ref<CanvasGroup> words = field("words");  // about the ring, as long as it is there; in portrait only
  float timeBeforeCursor = field("timeBeforeCursor", 0.5f), timeBeforeSlowDown = field("timeBeforeSlowDown", 1.5f),
        slowDownTime = field("slowDownTime", 2.4f);
  float smallWinPace = field("smallWinPace", 0.25f);  // how much of these times the light takes after a small win
  float delayBetweenDisappearingIcons = field("delayBetweenDisappearingIcons", 0.025f),
        fillerAnimationTime = field("fillerAnimationTime", 0.35f);
  float delayBetweenFlyingSymbols = field("delayBetweenFlyingSymbols", 0.25f),
        waitCenterDelayDefault = field("waitCenterDelayDefault", 0.1f),
        waitCenterDelayMultiplier = field("waitCenterDelayMultiplier", 0.3f);
  std::vector<Ref<BonusGameSymbolItem>> symbols;
  std::vector<Ref<Image>> fillers;  // two over each reel
  int symbolsFinishedFlight = 0;
};

}  // namespace games::quimbly
