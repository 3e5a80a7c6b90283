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

// The base of all spinners: it starts, moves and stops the reels, one after the other.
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

  // Joins several reels until the next call: they start and stop together. If the grid has a giant reel, it fades in,
  // spins in their place, and stops on the symbol of the reel in their middle. An empty list separates them.
  void Join(std::vector<int> reels, float fadeTime = 0);
  bool IsJoined(int reel) const;
  // The leftmost of the reels that are joined with this one, or the reel itself.
  int FirstOf(int reel) const { return IsJoined(reel) ? joined.front() : reel; }
  // The reel in the middle of the joined ones: the giant reel stops with it.
  int Lead() const { return joined.empty() ? -1 : joined[(joined.size() - 1) / 2]; }
  ReelBase* Giant() const { return joined.empty() ? nullptr : giant.Get(); }
  // The reel that the player sees at this place: the giant reel covers the joined ones.
  ReelBase* ShownReel(int index, int row = 0) const;
  void LandGiant();  // stops the giant reel, if it waits for this call ("giantLandsLast")
  void ShowGiant();  // shows the giant reel over the joined ones, with their symbol

  // What a game may call or override.
  void ForceStopFirstReel();
  void ForceStopReelById(int reelId);
  void ForceStopReelByIdWithStateChanging(int reelId, float delay);

 protected:
  virtual void OnUpdate();
  virtual float StartTime(int reel) const { return startReelDelay * static_cast<float>(StepOf(reel)); }
  int StepOf(int reel) const;                            // its place in the order of stops; joined reels share one
  virtual void PlanStops();                              // fills `stopTimeDelays` for a new spin
  virtual bool IsHeld(int reel) const { return false; }  // a held reel neither spins nor stops
  // Reports the stop of a reel that was held after the spin had begun.
  virtual void ReportHeldReel(int reel) {}
  virtual bool MayStop(int reel) { return true; }  // asked in each frame once the reel's time to stop has come

  // How a reel stops. A game may return something else for each reel.
  struct StopMovement {
    float seconds;
    const Curve& curve;
  };
  virtual StopMovement GetStopMovement(int reel) const { return {decelerationTime, spinStopCurve}; }
  virtual void OnReelStop(int index) { ReelStopped.Raise(index); }
  virtual void OnReelStopping(int index) { ReelStopping.Raise(index); }
  virtual void OnAllReelsAreStarted() { AllReelsAreStarted.Raise(); }
  virtual void ResetReel(ReelBase& reel) = 0;  // resets a reel when the game closes

  void Land(int index) {
    ++landedReels;
    OnReelStop(index);
  }
  void StartUpdates() { isUpdated = true; }
  void TellGiant(const std::vector<int>& symbols);
  void TellGiant(const std::vector<std::string>& texts);
  void SetDefaultFinalSymbols();  // reels stop on the present window unless they get another

  Asset<SlotGameConfig> config = field("config");
  std::vector<Ref<ReelBase>> reels = field("reels");
  float reelSpeed = field("reelSpeed", 3000.0f);  // in units a second
  float anticipationSpeed = field("anticipationSpeed", 4500.0f);
  float accelerationTime = field("accelerationTime", 0.35f);
  float decelerationTime = field("decelerationTime", 0.45f);
  float startReelDelay = field("startReelDelay", 0.08f);  // from the start of one reel to that of the next
  float stopReelDelay = field("stopReelDelay", 0.2f);
  Ref<Reel> giant = field("giant");
  // By how much the giant reel is larger than the others.
  float giantScale = field("giantScale", 1.0f);
  int giantRow = field("giantRow");                      // the row of the cell whose symbol the giant shows
  std::vector<int> giantRows = field("giantRows");       // the first and the last row that it covers; if empty, all
  bool giantLandsLast = field("giantLandsLast", false);  // it stops only when the game calls `LandGiant`
  Curve spinStartCurve;                                  // the part of the full speed, over the time of acceleration
  Curve spinStopCurve;  // the part of the way to the stop. Past 1 the reel swings, by less than a cell

  ReelState reelState = ReelState::Stop;
  float spinTime = 0, stopTime = 0;
  std::vector<float> reelAbsoluteSpeeds, stopTimeDelays;
  std::vector<bool> arePositionsReset;  // whether the stop of each reel has begun in this spin
  float currentStopDelay = 0;
  bool firstReelKeepsItsSpeed = true;  // the first reel never spins faster for anticipation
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
