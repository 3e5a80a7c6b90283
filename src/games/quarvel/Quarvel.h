#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "games/quarvel/Ladder.h"
#include "games/quarvel/Symbols.h"
#include "slots/kit/round/LineRound.h"
#include "slots/kit/round/SpinFeature.h"
#include "slots/kit/round/Toast.h"
#include "slots/reels/ReelsSpinner.h"

namespace games::quarvel {

NAMED_ENUM(QuarvelLampFireType, Idle = 0, Bonus0 = 1, Bonus1 = 2, Bonus2 = 3, Bonus3 = 4, Bonus4 = 5, Anticipation = 6,
           FreeSpins = 7)

// A fire beside the reels. There is one for each thing that may happen on them, in a colour of its own. If it has a
// CanvasGroup, this fades in and out with the fire.
class QuarvelLampFire : public Component {
 public:
  QuarvelLampFireType FireType() const { return fireType; }
  void Burn(bool on);

 private:
  QuarvelLampFireType fireType = field("fireType", QuarvelLampFireType::Idle);
};

// Draws a rainbow that grows from one place to another, and then disappears from its start.
class QuarvelRainbow : public Component {
 public:
  void DrawRainbow(Vec2 from, Vec2 to);

 private:
  float rainbowThickness = field("rainbowThickness", 50.0f), rainbowMoveDuration = field("rainbowMoveDuration", 0.4f);
  float rainbowTailMoveDelay = field("rainbowTailMoveDelay", 0.1f),
        rainbowTailDuration = field("rainbowTailDuration", 0.4f);
};

class QuarvelBonusGame;

class QuarvelRules : public LineRules {
 public:
  bool HasAnticipation(const LineOutput& output, int reel, bool) const override;
  std::vector<float> Stops(const LineOutput& output, std::vector<float> usual) const override;
  void ChangeStrip(std::vector<int>& strip, int reel, const LineOutput* result) const override;
  std::vector<std::string> Texts(const LineOutput& output, std::vector<std::string>) const override;
  std::string LineSound(const std::vector<int>& symbols, std::string usual) const override;
  std::string SoundFor(const std::string& sound, int reel) const override;
};

class QuarvelSlotView : public LineSlotView {
 public:
  void Init(SlotDataStorage* storage, GameName name) override;
  void DestroyGame() override;
  void SpinReels() override;
  void SkipWinLineAnimation(bool isFast) override;
  using LineSlotView::SetFinalSymbols;
  void SetFinalSymbols(const Param& output, std::function<void(int)> reelStopCallback) override;
  void Anticipate(int reel) override;
  std::shared_ptr<const PlayQuarvelOutputParam> Result() const {
    return Of<PlayQuarvelOutputParam>(const_cast<QuarvelSlotView*>(this)->Output());
  }
  class ReelsSpinner& Spinner() const { return dynamic_cast<class ReelsSpinner&>(*reelsSpinner); }
  void ChangeFire(QuarvelLampFireType type);
  void ChangeFire() { ChangeFire(IsFreeSpins() ? QuarvelLampFireType::FreeSpins : QuarvelLampFireType::Idle); }
  int Filler() const;
  QuarvelProbabilitiesService* Chances() const { return chances; }

 protected:
  std::vector<int> Landing(const LineOutput& output) const override;
  Routine CoShowLines(SlotWinLineAnimationType type) override;
  Decimal LinesWin(const LineOutput& result) const override;
  WinLinePresenter::Win AsShown(const LineWin& won) const override;

 private:
  Routine CoArrive();
  Routine CoSixBonus(Decimal win);
  void HideSixBonus();  // without an animation

  Ref<QuarvelBonusGame> gods = field("gods");
  Ref<QuarvelProbabilitiesService> chances = field("chances");
  Ref<TweenAnimation> sixBonus = field("sixBonus");  // "show" and "hide"
  Ref<Text> sixBonusWin = field("sixBonusWin");
  Asset<QuarvelTimings> timings = field("game");
};

// Shows what a god does after he has landed on the first reel. The other reels turn until he has done it, and are
// stopped here.
class QuarvelBonusGame : public SpinFeature {
 public:
  bool OnForcedStop() override;
  void OnReelStop(int reel) override;
  Routine CoPlay(LineOutputPtr result) override;
  void OnSpinCancelled() override;
  void OnFreeSpins(bool runs) override;
  void Stop() override;
  void Rest();  // ends what the god has done, since the next spin begins
  void ShowWinAnimation();
  Routine CoCountPrizes();  // adds the money on the rings to WIN
  Vec2 GodPlace() const;
  void ShowRun(int reels);  // animates pictures that are on each of the first so many reels

 private:
  using Result = std::shared_ptr<const PlayQuarvelOutputParam>;
  Routine CoFeature(Result result);
  Routine CoAdd(std::vector<int> cells, bool areWilds);
  Routine CoPaste(int cell, float flight);
  Routine CoTurnRings(float seconds);
  Routine CoClimb(int multiplier);
  Routine CoStopReels(Result result);
  void LeaveHall();
  std::vector<int> RingsWith(const std::string& kind) const;
  Decimal PaidBy(int ring) const;  // includes the multiplier
  Routine CoMultiply(int from, std::vector<int> rings, int by);
  void ShowGod(SlotWinLineAnimationType type);
  void ExplainPrize();
  float Bend() const;  // how high something flies on its way: a random height
  QuarvelSlotView& North() const { return View()->As<QuarvelSlotView>(); }

  Asset<QuarvelTimings> game = field("game");
  Ref<play::BetView> hud = field("hud");
  Ref<QuarvelBonus3MultLadder> multiplierLadder = field("multiplierLadder");
  // The golden hall behind the rings, and the golden frame around them.
  Ref<CanvasGroup> prizeReelsBackground = field("prizeReelsBackground"), prizeFrame = field("prizeFrame");
  Ref<CanvasGroup> callingThor = field("callingThor");
  Template trail = field("trail"), wildTrail = field("wildTrail"), timesTrail = field("timesTrail");
  Ref<Toast> toast = field("toast");  // says which god it is, and what he does
  float jumpPowerMax = field("jumpPowerMax", 130.0f);
  Routine feature;
  bool anticipatesSix = false, hadLadder = false;
};

// Announces free spins that were won by rings: a rainbow leads to each of them.
class BridgeOfRainbows : public FreeSpinAward {
 protected:
  Routine CoScatters() override;

 private:
  Asset<QuarvelTimings> timings = field("game");
  Ref<QuarvelBonusGame> gods = field("gods");
  Template rainbow = field("rainbow");
};

class QuarvelRound : public LineRound {
 protected:
  bool HasLines(const LineOutput& result) const override;  // also true for wins that are shown together with lines
};

}  // namespace games::quarvel
