#pragma once
#include <string>
#include <vector>

#include "engine/motion/Tween.h"
#include "slots/reels/FlexFakeReelsGrid.h"
#include "slots/reels/ReelBase.h"
#include "slots/reels/ScrollFlexExtension.h"

namespace slots {

// A reel of a flex slot. Its number of rows may change, and a symbol covers one or several cells. The uppermost of
// these is its head. Final symbols and rows count heads, from the top.
class ReelFlex : public ScrollFlexExtension, public ReelBase {
 public:
  ReelFlex() : ReelBase(this) {}
  void OnCreate() override;

  int CellCount() const override { return symbols.Length(); }
  SymbolContainer* CellAt(int place) const override { return symbols[place]; }
  int RowCount() const override { return Rows(); }
  int TwinCount() const override { return static_cast<int>(TwinSymbols().size()); }
  SymbolContainer* GetTwinSymbol(int index) const override;
  const std::vector<Ref<SymbolFlex>>& TwinSymbols() const;

  // Fills the reel with random symbols. Returns these, and the symbols that count as the same.
  std::vector<int> RandomlySetupReel(const std::vector<int>& additionalExceptionSymbols = {});
  void SetupReel(int startIndex) override;
  // If the new symbol is taller, it covers the symbols below it.
  SlotIconWithMeta UpdateSymbolData(int index, int symbolId, const std::string& meta = {},
                                    bool updateTwinSymbol = true) override;
  void UpdateAllSymbols(int symbolId, const std::string& meta = {});

  void StartMoveReel() override;
  void MoveReel(float offset) override { OnScrolled({0, offset}); }
  virtual void MoveReel(float stopDuration, const Curve& stopCurve, ReelCallback callback, float offset);
  void MoveWinSymbols(float stopDuration, const Curve& stopCurve, ReelCallback callback) override;
  void MoveWinSymbolsWithOffset(float stopDuration, const Curve& stopCurve, ReelCallback callback, float distance);
  void SetReelUpdateType(TweenClock clock) { moveTween.SetClock(clock); }
  void SetStopState() override;
  virtual void ResetReel(bool disableChangeCountElements);

  void OnScrolled(Vec2 direction) override;
  void OnElementIndexChanged(SymbolFlex* movedElement) override;

  Event<ReelFlex*> MovementStarted;
  Event<ReelFlex*, float> Travelled;  // with the distance that it has moved down, in cells

 protected:
  void UpdateData(SymbolContainer* symbol, const SlotIconWithMeta& data) override;
  bool IsOnTop(SymbolFlex* symbol) const override;
  void PrepareNudge() override { PutSpareBelow(); }
  void MoveRows(int down, float seconds, const Curve& curve, ReelCallback callback) override {
    MoveWinSymbolsWithOffset(seconds, curve, std::move(callback), Pitch() * static_cast<float>(down));
  }
  virtual float StopDistance() const;  // how far it has to move until its final symbols are in the window

 private:
  Routine CoMoveWinSymbols(float stopDuration, Curve stopCurve, ReelCallback callback, float distance);

  Ref<FlexFakeReelsGrid> reelsGrid = field("reelsGrid");
  Tween moveTween;
};

}  // namespace slots
