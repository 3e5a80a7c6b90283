#pragma once
#include "slots/config/SlotGameConfig.h"
#include "slots/kit/cells/SymbolExpansion.h"
#include "slots/kit/prizes/PrizeGames.h"
#include "slots/kit/respins/HoldAndWin.h"
#include "slots/kit/round/SlotSounds.h"
#include "slots/popups/SlotGamePopup.h"

namespace slots {

class LineSlotView;

// Presents what a spin has won besides its lines: free spins, whose scatters move and whose popup says how many, and the
// game's features. It ends exactly once a start.
class FreeSpinAward : public Component {
 public:
  FreeSpinAward();
  ~FreeSpinAward() override;
  void Init();                                           // for a new spin
  virtual void DestroyGame();                            // ends whatever runs, without a word
  void StartGame(LineOutputPtr output, bool isStarted);  // `isStarted`: a series runs already
  void ShowScattersAnim();
  void ShowScattersPopup();
  void ShowAdditionalFreeSpinPopup();

  Event<int, bool> BonusGameFinished;             // free spins left; always false
  Event<> ScatterPopupShown;                      // it is about to open
  Event<int> AdditionalFsAdded;                   // free spins left
  Event<int, int> ScattersFirstAnimationStarted;  // reel and row of each

 protected:
  // Its steps. A game adds what comes between them: a wheel, a choice, another win.
  virtual Routine CoScatters();
  virtual Routine CoFirstAward();       // begins a series
  virtual Routine CoAdditionalAward();  // within one
  virtual Routine CoFeatures();         // before a series begins, or after spins were added

  // For features that turn the reels again within the round: all but those that are held, for so many seconds. They land
  // on this result; then its lines show, and whether it is a big win.
  Routine CoTurnAgain(LineOutputPtr result, std::vector<int> held, float seconds);
  Routine CoShowWins(std::vector<LineWin> wins, double sum);
  LineSlotView& View() const;
  virtual int WonSpins(const LineOutput& result) const { return result.Special ? result.Special->FsWin : 0; }
  virtual int ShownSpins(bool isStarted) const {  // in the popup
    return !isStarted && output && output->FsLeft > 0 ? output->FsLeft : fsWin;
  }

  struct Game {  // what it reads of game.json
    SlotSounds sounds = field("sounds");
  };
  Asset<Game> game = field("game");
  Asset<SlotGameConfig> config = field("config");
  Ref<SlotGamePopup> scatterPopup = field("scatterPopup");
  Ref<SlotGamePopup> additionalFs = field("additionalFs");
  Ref<HoldAndWin> respins = field("respins");
  Ref<PrizeGames> prizeGames = field("prizeGames");
  Ref<SymbolExpansion> expansion = field("expansion");
  float additionalFsTime = field("additionalFsTime", 2.0f);
  std::optional<float> countingTime = maybe("countingTime");  // no scatters move: the popup comes so long after the win
  LineOutputPtr output;
  int fsWin = 0;

 private:
  Routine CoAward(bool isStarted);
  void Finish();
  void ReleaseReels();

  bool isRunning = false;
  bool isHolding = false;  // reels
  bool isShowing = false;  // wins
};

}  // namespace slots
