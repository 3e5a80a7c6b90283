#pragma once
#include "play/panel/SlotGameSpinCounter.h"
#include "slots/kit/prizes/Prizes.h"
#include "slots/kit/respins/RespinReels.h"
#include "slots/kit/round/SpinFeature.h"
#include "slots/popups/SlotGameGrandPopup.h"
#include "slots/popups/SlotGamePopup.h"

namespace slots {

// A window of cells, row by row, and the prizes beside them.
struct PrizeWindow {
  std::vector<int> symbols;
  std::vector<std::string> prizes;
};

struct PrizePay {
  int cell = 0;
  double amount = 0;
};

struct Respin {
  std::vector<int> turning;  // cells; the others are held
  PrizeWindow landed;
  int left = 0;  // after it
  std::vector<PrizePay> pays;  // where prizes pay at once
};

// A whole feature as the casino has decided it.
struct RespinRound {
  PrizeWindow start;  // what the reels stand on
  int left = 0;
  std::vector<Respin> respins;
  std::vector<PrizePay> pays;  // in the end
  double win = 0;              // all of it
  double grand = 0;            // the part of it that a full board pays
};

// Respins of single cells that hold their prizes, on a board in front of the reels. A game says how its result is read,
// and overrides the steps that are its own.
class HoldAndWin : public SpinFeature {
 public:
  HoldAndWin() : SpinFeature(When::WithBonus) {}
  void OnCreate() override;
  Routine CoPlay(LineOutputPtr output) override;  // over at once when it holds no respins
  void Stop() override;
  double WinOf(const LineOutput& result) const override { return RoundOf(result).win; }
  bool IsDue(const LineOutput& result) const override { return IsPlayed(RoundOf(result)); }

 protected:
  virtual RespinRound RoundOf(const LineOutput&) const { return {}; }
  virtual Routine CoWelcome();            // the prizes that have won it, and the popup that says so
  virtual Routine CoRespin(Respin respin);
  virtual Routine CoLanded(Respin respin, std::vector<int> fresh);  // cells whose prizes came with it
  virtual Routine CoPay(std::vector<PrizePay> pays);  // one prize after the other, into the win that the player sees
  virtual void ShowPaid(const PrizePay& one);         // the place that pays now
  virtual Routine CoTotal();
  virtual void OnClose() {}

  void Open(const PrizeWindow& window);
  void Leave();  // the reels take the board over
  void Hold(int cell);
  void ShowLeft(int left);
  void ShowWin(double amount);  // of these respins, with what was won before them
  bool HoldsPrize(int cell) const { return game->prizes.Has(reels->SymbolOf(cell)); }
  std::vector<int> PrizeCells() const;  // reel by reel, from the top

  Asset<PrizeGame> game = field("game");
  Ref<RespinReels> reels = field("reels");
  Ref<Component> canvas = field("canvas");
  Ref<play::SlotGameSpinCounter> counter = field("counter");
  Ref<SlotGamePopup> welcome = field("welcome"), total = field("total");
  Ref<SlotGameGrandPopup> grand = field("grand");
  std::string strip = field("strip", "Respin_default");  // what passes by
  Color holdColor = field("holdColor", Color::Parse("#FFD25E"));
  float spinTime = field("spinTime", 0.6f);
  float lastCellTime = field("lastCellTime", 1.8f);  // when one more prize fills the board
  float payPause = field("payPause", 0.5f), mostPayTime = field("mostPayTime", 5.0f);  // from one prize to the next; for all

  Ref<LineSlotView> view;
  RespinRound round;

 private:
  static bool IsPlayed(const RespinRound& round) { return !round.respins.empty() || round.win > 0; }
  void OnCellStopped(int cell);
  std::vector<int> fresh;
  double before = 0, counted = 0;
};

}  // namespace slots
