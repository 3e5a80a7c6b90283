#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "slots/reels/ReelBase.h"

namespace slots {

constexpr const char* cascadeBoard = "cascade_board";  // the id of whatever moves on such a board: a tap ends it

// A column whose symbols fall. A new spin lets the old ones fall out of it and others in; in a cascade those that have
// won are gone, what stood above them sinks, and others come from the top.
class CascadeReel : public Component, public ReelBase {
 public:
  CascadeReel();
  void OnCreate() override;

  int CellCount() const override { return static_cast<int>(cells.size()); }  // those in the window first
  SymbolContainer* CellAt(int place) const override { return cells[place]; }
  int TwinCount() const override { return static_cast<int>(twinSymbols.size()); }
  SymbolContainer* GetTwinSymbol(int index) const override;
  void SetIndexesByPosition() override {}  // they know their rows
  void ShowSymbols() override;             // not those that have left

  void Fill(const std::vector<int>& symbols);  // at once
  void Feed() { isFed = true; }                // there is a result: without one the column stands where it stood
  void StartMoveReel() override { reelState = ReelState::Spin; }
  void MoveReel(float) override {}
  void MoveWinSymbols(float stopDuration, const Curve& stopCurve, ReelCallback callback) override {
    CoSpin(std::move(callback));
  }
  void SetStopState() override { Settle(); }
  void Settle();  // whatever falls is down

  // Others come for the symbols of the rows `gone`: those at the top of the whole new column.
  Routine CoRefill(std::vector<int> gone, std::vector<int> column, std::vector<std::string> texts);
  void SetSkipping(bool on) { isSkipping = on; }  // what falls from now on is down at once

  Event<int, int, bool> SymbolLanded;  // reel and row; whether it came from above

 protected:
  void UpdateData(SymbolContainer* symbol, const SlotIconWithMeta& data) override { symbol->UpdateData(&data); }
  virtual Routine CoSpin(ReelCallback callback);  // the old symbols go, and others come if there is a result
  bool TakesResult() { return std::exchange(isFed, false); }

 private:
  struct Fall {
    SymbolContainer* cell;
    int row;  // -1: out of the window
    bool isNew;
  };
  Routine CoDrop(std::vector<Fall> falls, float newcomersWait);
  void Land(const Fall& fall);
  float PlaceOf(int row) const { return -pitch * static_cast<float>(row); }
  float Height() const { return pitch * static_cast<float>(RowCount()); }

  Template elementTemplate = field("elementTemplate");
  Ref<Object> contentTransform = field("contentTransform");
  std::vector<Ref<SymbolContainer>> twinSymbols = field("twinSymbols");
  float padding = field("padding", 0.0f);
  float dropDuration = field("dropDuration", 0.4f);  // through the whole window
  Curve dropEase = field("dropEase");
  float symbolDelay = field("symbolDelay", 0.03f);                    // from one symbol to the one above it
  float spinDropInStartDelay = field("spinDropInStartDelay", 0.15f);  // of those that a spin brings
  float fadeOut = field("fadeOut", 0.0f);  // the old ones vanish where they stand, in so many seconds
  // A landing goes deeper, and presses them together.
  float overshoot = field("overshoot", 8.0f), squash = field("squash", 0.92f);

  std::vector<Ref<SymbolContainer>> cells;
  float pitch = 0;
  int falling = 0;
  bool isFed = false, isSkipping = false;
};

}  // namespace slots
