#pragma once
#include <string>
#include <utility>
#include <vector>

#include "slots/kit/cells/CellChanger.h"
#include "slots/reels/ReelBase.h"
#include "slots/reels/ReelsSpinner.h"

namespace slots {

// The cells of a slot's window: where each of them is on the screen, which symbol covers it, and how symbols are
// changed and animated. Games ask it through `LineSlotView::Board`. A cell is a number: cells are counted row by row
// from the top left.
class ReelBoard : public Component {
 public:
  static const Color winColor;  // of the frames around wins that follow no line

  void Open(IReelsSpinner* on, Asset<SlotGameConfig> of);

  // ---- places
  // The reel and row of the symbol that covers this cell; nullptr for a cell outside the window. For a tall symbol it
  // is the row of its top, for a giant one the reel that shows it.
  std::pair<ReelBase*, int> ReelAndRow(int cell) const;
  Vec2 PlaceOf(int cell) const;   // where the symbol that covers this cell stands on the screen
  Vec2 MiddleOf(int cell) const;  // the middle of the cell itself, also below a tall symbol
  int RowsOn(int reel) const;     // the rows that this reel has now: in some games they change

  // ---- symbols
  std::vector<int> Window() const;  // the symbols that the reels show now
  // Puts symbols into the window at once; -1 leaves a cell as it is.
  void ShowWindow(std::vector<int> symbols, std::vector<std::string> texts);
  // Changes symbols one after the other (see `CellChanger`). If a tap ends the caller's routine meanwhile, all cells
  // still get their new symbols.
  Routine ChangeCells(std::vector<CellChange> changes, float between, CellChanger::Show show = {}) {
    return changer->Change(this, std::move(changes), between, std::move(show));
  }
  void FinishChanges() { changer->Finish(); }

  // ---- wins
  // Animates the symbol on this cell above the shadow of the board. `pays` is shown on it.
  void Animate(int cell, SlotWinLineAnimationType type, Decimal pays = 0) const;
  void HideTwins();    // ends all win animations: they play on twins, copies of symbols above the shadow (ReelBase.h)
  void HideFrames();   // hides the frames around symbols that have won
  void CalmSymbols();  // the same, and ends the effects on the symbols themselves
  void Close();        // when the game closes

 private:
  // Like `ReelAndRow`, but also while a giant symbol covers the cell: the reel below it.
  std::pair<ReelBase*, int> OwnReelAndRow(int cell) const;

  Ref<ReelsSpinner> reels;
  Asset<SlotGameConfig> config;
  Ref<CellChanger> changer;
};

}  // namespace slots
