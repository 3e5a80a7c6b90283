#pragma once
#include <functional>
#include <span>
#include <string>
#include <vector>

#include "core/IActivatable.h"
#include "engine/motion/Curve.h"
#include "slots/reels/IReelsSpinner.h"
#include "slots/symbols/MaskAndFrame.h"
#include "slots/symbols/SymbolContainer.h"

namespace slots {

using ReelCallback = std::function<void(int)>;  // with the reel's index

// The position of an object's upper edge, in its middle. Cells and the objects over them are aligned by it.
Vec2 HangsAt(const Object& object);
void HangAt(Object& object, Vec2 place);

// The base of all reels. It keeps the strip and the final symbols, is moved by the spinner, and shows wins row by row.
// Row 0 is at the top of the window. A cell belongs to a row while it shows a final symbol. The twin of a row is a copy
// of its symbol that is drawn above the slot's shadow; wins are animated on twins. Calls for a row without a symbol do
// nothing.
class ReelBase {
 public:
  virtual ~ReelBase() = default;

  Object* Body() const { return self->Host(); }  // the object that this reel stands on
  int ReelIndex() const { return reelIndex; }
  ReelState State() const { return reelState; }
  float AnticipationDuration() const { return anticipationDuration; }
  SlotGameConfig& Config() const { return *config; }
  void SetGameConfig(Asset<SlotGameConfig> value) { config = std::move(value); }
  int NewlyAddedSymbolId() const { return newlyAddedSymbolId; }
  const std::vector<int>& FinalSymbols() const { return finalSymbols; }

  // ---- cells, from the top, including those outside the window
  virtual int CellCount() const = 0;
  virtual SymbolContainer* CellAt(int place) const = 0;
  virtual int RowCount() const { return rows > 0 ? rows : config->symbolsPerReel; }
  virtual int TwinCount() const = 0;
  virtual SymbolContainer* GetTwinSymbol(int index) const = 0;  // of a row
  SymbolContainer* GetSymbolOnReel(int index) const;            // of a row
  std::vector<SymbolContainer*> GetAllSymbols() const;
  std::vector<SymbolContainer*> GetAllTwinSymbols() const;
  const SlotIcon* GetSymbolInfo(int index) const;
  virtual void SetIndexesByPosition();  // numbers the rows anew by where the cells stand

  // ---- what it shows next
  static constexpr int randomStart = -1000;
  virtual void SetReelSequence(std::vector<int> sequence, int startSymbolIndex);  // the strip; empty: random symbols
  void MoveInSequence(int index);
  virtual void SetupReel(int startIndex);  // all cells from the strip, upwards; -1: from its end; or `randomStart`
  void SetFinalSymbols(std::vector<int> symbols);  // from the top
  void SetSymbolMeta(std::vector<std::string> meta) { finalSymbolsMeta = std::move(meta); }
  virtual SlotIconWithMeta UpdateSymbolData(int index, int symbolId, const std::string& meta = {},
                                            bool updateTwinSymbol = true);
  virtual SlotIconWithMeta UpdateTwinSymbolData(int index, int symbolId, const std::string& meta = {});
  SlotIconWithMeta GenerateSlotIconDataWithMeta(int symbolId, const std::string& meta = {}) const;

  void AddIdenticalSymbols(std::vector<int>& engagedSymbolIds) const;  // whatever counts as one of them

  // ---- movement, for the spinner
  virtual void StartMoveReel() = 0;
  virtual void MoveReel(float offset) = 0;  // moves the reel down, for one frame
  virtual void StopReel() { reelState = ReelState::Stopping; }
  // Stops the reel on its final symbols.
  virtual void MoveWinSymbols(float stopDuration, const Curve& stopCurve, ReelCallback callback) = 0;
  virtual void SetStopState() = 0;
  // Moves a stopped reel down by some rows, or up if `down` is negative. Afterwards it shows `window`.
  void NudgeReel(int down, std::vector<int> window, std::vector<std::string> texts, float seconds, const Curve& curve,
                 ReelCallback callback);
  // Makes the reel stop on the window that it shows now, unless it gets another.
  void LandAgain() { pickedSymbol = static_cast<int>(finalSymbols.size()) - 1; }

  // ---- the light on a reel that spins longer than the others
  void ShowReelAnticipationAnimation();
  void HideReelAnticipationAnimation();
  void ChangeReelMaskVisibility(bool isShown);

  // ---- symbols
  void ShowSymbol(int index);
  void HideSymbol(int index);
  virtual void ShowSymbols();
  void ShowWinAnimation(int index, SlotWinLineAnimationType animationType);
  void ShowWinAnimation(int index, SlotWinLineAnimationType animationType, Color color, Decimal score);
  void ApplyVisualEffectOnSymbol(int index, bool isOn);
  void PlayBurst(int index);
  void PlayLandAnimation(int index);  // animates a symbol that has just landed in this row

  // ---- twins
  void ShowTwin(int index, bool hideBaseSymbol = true);
  void ShowTwinSmoothly(int index, float duration, bool hideBaseSymbol = true);
  void HideTwin(int index, bool showSymbol);
  void HideAllTwins();  // hides twins and frames: the cells themselves show again
  void UpdateTwinMeta(int index, const SlotIconWithMeta& data);
  void FadeThroughShadow(int index);
  void ShowTwinAnimation(int index, SlotWinLineAnimationType animationType);
  virtual void ShowWinAnimationWithTwin(int index, SlotWinLineAnimationType animationType, bool hideBaseSymbol);
  virtual void ShowWinAnimationWithTwin(int index, SlotWinLineAnimationType animationType,
                                        const SlotIconWithMeta& data);
  void ShowWinAnimationWithTwin(int index, SlotWinLineAnimationType animationType, const SlotIconWithMeta& data,
                                bool changeSiblingIndex, bool hideBaseSymbol);
  void ShowWinAnimationWithTwin(int index, SlotWinLineAnimationType animationType, Color color, Decimal score,
                                bool hideBaseSymbol, bool showFrame = true, Decimal multiplier = 1);
  void ShowWinAnimationWithTwinAndCounter(int index, SlotWinLineAnimationType animationType, Color color, Decimal score,
                                          bool hideBaseSymbol);
  void StopWinAnimationWithTwin(int index);
  void StopWinAnimationsWithTwin();

  // ---- frames: below the shadow, and above it with the twins
  void ShowMaskAndFrame(int index, Color color, Decimal score, bool isFast = false, Decimal multiplier = 1);
  void ChangeSum(int index, Decimal to);  // changes the amount on the frame
  void HideMaskAndFrame(int index, bool isFast = false);
  void HideMaskAndFrameImmediately(int index);
  void HideMaskAndFrames();

  // ---- animations of a game's own; the parameter keeps its type
  void ShowSpecialAnimation(int index, const Param& param);
  void StopSpecialAnimation(int index, const Param& param);
  void ShowTwinSymbolSpecialAnimation(int index, const Param& param);
  void StopTwinSymbolSpecialAnimation(int index, const Param& param);

  // ---- no game calls these yet
  void SetReelIndex(int index) { reelIndex = index; }
  void SetFreezeState() { reelState = ReelState::Freeze; }  // holds the reel: it neither spins nor stops
  void HideAllSymbols();
  void ShowSymbolAnticipationAnimation(int index);
  void StopWinAnimation(int index, bool isFast = false);
  void StopWinAnimations();
  void ResetTwinSymbolsSiblingIndexes();
  void StopAllSpecialAnimations(const Param& param);

 protected:
  explicit ReelBase(Component* self) : self(self) {}
  void Prepare();  // creates the cells, if there are none yet

  // Sets the symbol of a cell. Reels with tall symbols also arrange the cells around it.
  virtual void UpdateData(SymbolContainer* symbol, const SlotIconWithMeta& data) = 0;
  virtual void UpdateSymbolRandomly(SymbolContainer* movedElement, std::span<const int> exceptedSymbols);
  // The data for a cell that shows this symbol.
  SlotIconWithMeta Record(int symbolId, const std::string& meta = {}) const;
  SlotIconWithMeta NextOfSequence();
  SlotIconWithMeta FinalSymbol(int place) const;
  void Travel(float distance);  // blurs the symbols by the speed of the reel
  void ShowBlur(float radius);
  void FinishStop(const ReelCallback& callback);
  virtual void PrepareNudge() {}  // called before a nudge: moves the spare cell below the window
  virtual void MoveRows(int down, float seconds, const Curve& curve, ReelCallback callback) { callback(reelIndex); }
  bool Lands() const { return reelState == ReelState::Stopping || isNudging; }
  bool LandFromBelow(SymbolContainer* moved);  // returns whether the cell shows a final symbol now

  int reelIndex = field("reelIndex");
  int rows = field("rows");  // 0: as many as the game has
  Asset<SlotGameConfig> config = field("config");
  float anticipationDuration = field("anticipationDuration", 1.0f);
  std::vector<Ref<MaskAndFrame>> masks = field("masks"), twinMasks = field("twinMasks");
  float blur = field("blur", 24.0f);              // how much symbols are blurred at full speed; 0: not at all
  float blurSpeed = field("blurSpeed", 1400.0f);  // symbols are blurred from this speed on, in units a second

  std::vector<int> finalSymbols;
  std::vector<std::string> finalSymbolsMeta;
  std::vector<int> exceptedSymbols;  // symbols that never pass by at random
  int pickedSymbol = -1;             // the final symbol that comes in next from above; -1 if all are there
  int nextBelow = -1;                // the same from below; -1: none
  bool isNudging = false;            // true during a nudge; for the spinner the reel stands still
  ReelState reelState = ReelState::Stop;
  std::vector<int> reelSequence;
  int nextSymbolIndex = 0;
  int newlyAddedSymbolId = 0;

 private:
  template <class F> void OnFrames(int index, F run);
  void Surround(MaskAndFrame& frame, int index) const;  // places the frame around the whole symbol, also a tall one
  Component* self;
  Ref<core::IActivatable> anticipationAnimation;
  Ref<Component> reelMask;
  float shownBlur = 0;
};

}  // namespace slots
