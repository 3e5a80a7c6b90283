#pragma once
#include <functional>
#include <optional>
#include <vector>

#include "engine/motion/Tween.h"
#include "slots/reels/ReelBase.h"
#include "slots/reels/ScrollExtension.h"

namespace slots {

// A reel of a classic slot. Each row is one cell. Each cell of a taller symbol shows a part of it.
class Reel : public ScrollExtension, public ReelBase {
 public:
  Reel() : ReelBase(this) {}
  void OnCreate() override;

  int CellCount() const override { return elements.Length(); }
  SymbolContainer* CellAt(int place) const override;
  int TwinCount() const override { return static_cast<int>(twinSymbols.size()); }
  SymbolContainer* GetTwinSymbol(int index) const override;

  // Fills the window with random symbols that can stand there together. With a list, even an empty one, there are no
  // wilds among them.
  virtual void RandomlySetupReel(const std::optional<std::vector<int>>& additiveExceptionSymbols = {});
  // The symbols that it has used, and those that count as the same.
  const std::vector<int>& RandomlyEngagedSymbols() const { return randomlyEngagedSymbols; }
  void FirstSetupReel(std::vector<int>& usedExceptionSymbols);  // from the strip; all reels share the list

  void StartMoveReel() override;
  void MoveReel(float offset) override;
  virtual void MoveReel(float stopDuration, const Curve& stopCurve, ReelCallback callback, float offset);
  void MoveWinSymbols(float stopDuration, const Curve& stopCurve, ReelCallback callback) override;
  void MoveWinSymbolsWithOffset(float stopDuration, const Curve& stopCurve, ReelCallback callback, float offset);
  void SetReelUpdateType(TweenClock clock) { moveTween.SetClock(clock); }
  void SetStopState() override;
  void ResetReel();

  void ResetPositions() override;
  void OnScrolled(Vec2 position) override;
  void OnElementIndexChanged(SymbolContainer* moved) override;

 protected:
  void UpdateData(SymbolContainer* symbol, const SlotIconWithMeta& data) override;
  void PrepareNudge() override;
  void MoveRows(int down, float seconds, const Curve& curve, ReelCallback callback) override;
  virtual bool HasMisplacedSymbols() const;
  virtual void EnsureProperSymbols();  // corrects symbols in the window after a spin

 private:
  int HeightOf(int symbolId) const;          // the height of the symbol in cells
  bool GoesOn(int place, bool above) const;  // whether a tall symbol's picture continues in the next cell
  void LandFinalSymbol(SymbolContainer* moved);
  void MakeRoomForBottom(const SlotIconWithMeta& bottom, int below);
  Routine CoFinish(ReelCallback callback);
  void MoveContent(float target, float duration, const Curve& curve, std::function<void()> done);

  std::vector<Ref<SymbolContainer>> twinSymbols = field("twinSymbols");
  float winSymbolsOffset = 0;  // the height of the window
  Tween moveTween;
  std::vector<int> randomlyEngagedSymbols;
  float lastPlace = 0;
};

}  // namespace slots
