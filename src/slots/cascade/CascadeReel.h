#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "slots/reels/ReelBase.h"

namespace slots {

// The id of all tweens on such a board, so that a tap can end them.
constexpr const char* cascadeBoard = "cascade_board";

// A column of a board with cascades. When a new spin begins, the old symbols fall out of the window and new ones fall
// in. In a cascade the winning symbols have disappeared, those above them fall down, and new ones come from the top.
class CascadeReel : public Component, public ReelBase {
 public:
  CascadeReel();
  void OnCreate() override;

  int CellCount() const override { return static_cast<int>(cells.size()); }  // cells of the window come first
  SymbolContainer* CellAt(int place) const override { return cells[place]; }
  int TwinCount() const override { return static_cast<int>(twinSymbols.size()); }
  SymbolContainer* GetTwinSymbol(int index) const override;
  void SetIndexesByPosition() override {}  // not needed: each cell knows its row
  void ShowSymbols() override;             // symbols that have disappeared stay invisible

  void Fill(const std::vector<int>& symbols);  // shows these symbols without an animation
  void Feed() { isFed = true; }                // call it when the result is there: until then no new symbols fall
  void StartMoveReel() override { reelState = ReelState::Spin; }
  void MoveReel(float) override {}
  void MoveWinSymbols(float stopDuration, const Curve& stopCurve, ReelCallback callback) override {
    CoSpin(std::move(callback));
  }
  void SetStopState() override { Settle(); }
  void Settle();  // ends all falls at once

  // The symbols in the rows `gone` have disappeared. Those above them fall down, and new ones come from the top.
  // `column` is the whole new column.
  Routine CoRefill(std::vector<int> gone, std::vector<int> column, std::vector<std::string> texts);
  void SetSkipping(bool on) { isSkipping = on; }  // true: from now on symbols are in their place at once

  Event<int, int, bool> SymbolLanded;  // with reel, row, and whether the symbol is new

 protected:
  void UpdateData(SymbolContainer* symbol, const SlotIconWithMeta& data) override { symbol->UpdateData(&data); }
  virtual Routine CoSpin(ReelCallback callback);  // the old symbols fall out, and those of the result fall in
  bool TakesResult() { return std::exchange(isFed, false); }

 private:
  struct Fall {
    SymbolContainer* cell;
    int row;  // the row where it lands; -1: it leaves the window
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
  float dropDuration = field("dropDuration", 0.4f);  // the time for a fall through the whole window
  Curve dropEase = field("dropEase");
  float symbolDelay = field("symbolDelay", 0.03f);                    // the delay between a symbol and the one above it
  float spinDropInStartDelay = field("spinDropInStartDelay", 0.15f);  // before the symbols of a new spin fall in
  float fadeOut = field("fadeOut", 0.0f);  // above 0: old symbols fade out in this time, and don't fall
  // How symbols land: they fall a little too far, are pressed together, and spring back.
  struct SquashLandingEffect {
    float overshoot = field("overshoot", 8.0f);
    Vec2 squash = field("squash", Vec2{0.92f, 0.92f});
    int bounces = field("bounces", 1);
    float damping = field("damping", 1.0f);  // so much is left of each in the next
  };
  SquashLandingEffect landing = field("landing");

  std::vector<Ref<SymbolContainer>> cells;
  float pitch = 0;
  int falling = 0;
  bool isFed = false, isSkipping = false;
};

}  // namespace slots
