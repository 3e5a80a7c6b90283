#pragma once
#include <string>
#include <vector>

#include "engine/motion/Curve.h"
#include "engine/scene/Component.h"
#include "slots/reels/Reel.h"

namespace services {
class VibrationManager;
}

namespace slots {

// What all spinners have in common: every frame it starts, moves and stops the reels, one after the other.
class ReelsSpinner : public Component, public IReelsSpinner {
 public:
  ReelsSpinner();
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

  ReelState State() const override { return reelState; }
  std::vector<float>& StopTimeDelays() override { return stopTimeDelays; }
  int ReelsCount() const override { return static_cast<int>(reels.size()); }
  ReelBase* ReelAt(int index) const override;
  int SpinningReels() override;
  int LandedReels() const override { return landedReels; }

  void SpinReels() override;
  void ForcedStopReels(bool needForceStoppingCheck) override;
  virtual void StoppingReels();
  void SetReelsStopping() override;
  void SetReelsStopped() override;
  void SetFinalSymbols(const std::vector<int>& symbols) override;
  void SetSymbolMeta(const std::vector<std::string>& meta) override;
  void SetReelAbsoluteSpeed(int index) override;
  void HideTwins() override;
  void Destroy() override;
  void UpdateSpinDelays(float startDelay, float stopDelay) override;

  // Several reels as one, until the next call: they start and land together. Where the grid has a giant it fades in,
  // turns in their place, and lands on the symbol of the one in their middle. An empty list: each for itself.
  void Join(std::vector<int> reels, float fadeTime = 0);
  bool IsJoined(int reel) const;
  // The leftmost of the reels that turn joined with this one.
  int FirstOf(int reel) const { return IsJoined(reel) ? joined.front() : reel; }
  // The one in their middle: the giant lands with it.
  int Lead() const { return joined.empty() ? -1 : joined[(joined.size() - 1) / 2]; }
  ReelBase* Giant() const { return joined.empty() ? nullptr : giant.Get(); }
  // The reel that the player sees there: the giant covers those it is joined from.
  ReelBase* ShownReel(int index, int row = 0) const;
  void LandGiant();  // lets a giant land that waits for the game ("giantLandsLast")
  void ShowGiant();  // puts the giant over its reels, with the symbol they show

  // What a game may call or override.
  void ForceStopFirstReel();
  void ForceStopReelById(int reelId);
  void ForceStopReelByIdWithStateChanging(int reelId, float delay);

 protected:
  virtual void OnUpdate();
  virtual float StartTime(int reel) const { return startReelDelay * static_cast<float>(StepOf(reel)); }
  int StepOf(int reel) const;                            // its place in the order of stops; joined reels share one
  virtual void PlanStops();                              // fills `stopTimeDelays` for a new spin
  virtual bool IsHeld(int reel) const { return false; }  // neither turns nor stops in this spin
  // Reports the stop of a reel that was held after the spin had begun.
  virtual void ReportHeldReel(int reel) {}
  virtual bool MayStop(int reel) { return true; }  // asked each frame once its time has come

  // How a reel comes to rest: a game may give each its own way.
  struct StopMovement {
    float seconds;
    const Curve& curve;
  };
  virtual StopMovement GetStopMovement(int reel) const { return {decelerationTime, spinStopCurve}; }
  virtual void OnReelStop(int index) { ReelStopped.Raise(index); }
  virtual void OnReelStopping(int index) { ReelStopping.Raise(index); }
  virtual void OnAllReelsAreStarted() { AllReelsAreStarted.Raise(); }
  virtual void ResetReel(ReelBase& reel) = 0;  // puts a reel back as it was, because the game closes

  void Land(int index) {
    ++landedReels;
    OnReelStop(index);
  }
  void StartUpdates() { isUpdated = true; }
  void TellGiant(const std::vector<int>& symbols);
  void TellGiant(const std::vector<std::string>& texts);
  void SetDefaultFinalSymbols();  // the window that stands there lands again if no other comes

  Asset<SlotGameConfig> config = field("config");
  std::vector<Ref<ReelBase>> reels = field("reels");
  float reelSpeed = field("reelSpeed", 3000.0f);  // units a second
  float anticipationSpeed = field("anticipationSpeed", 4500.0f);
  float accelerationTime = field("accelerationTime", 0.35f);
  float decelerationTime = field("decelerationTime", 0.45f);
  float startReelDelay = field("startReelDelay", 0.08f);  // between neighbours
  float stopReelDelay = field("stopReelDelay", 0.2f);
  Ref<Reel> giant = field("giant");
  // So much larger than the others: at the same speed it takes fewer symbols.
  float giantScale = field("giantScale", 1.0f);
  int giantRow = field("giantRow");                      // the row of the cell whose symbol the giant shows
  std::vector<int> giantRows = field("giantRows");       // the first and the last that it covers; nothing: all
  bool giantLandsLast = field("giantLandsLast", false);  // only when the game says so
  Curve spinStartCurve;                                  // the part of the full speed, over the time of acceleration
  Curve spinStopCurve;  // the part of the way to the stop. Past 1 the reel swings, by less than a cell

  ReelState reelState = ReelState::Stop;
  float spinTime = 0, stopTime = 0;
  std::vector<float> reelAbsoluteSpeeds, stopTimeDelays;
  std::vector<bool> areResetedPositions;  // their stop has been seen to in this spin
  float currentStopDelay = 0;
  bool firstReelKeepsItsSpeed = true;  // it never turns at the speed of an anticipation
  Ref<services::VibrationManager> vibrationManager;

 private:
  void Turn(int reel);
  void TurnGiant();
  void Stop(int reel);
  size_t GiantCell() const { return static_cast<size_t>(Lead() + giantRow * config->reelsAmount); }
  float defaultStartReelDelay = 0, defaultStopReelDelay = 0;
  bool isUpdated = false, areAllStarted = false;
  int landedReels = 0;
  std::vector<int> joined;  // the joined reels, from the left
};

}  // namespace slots
