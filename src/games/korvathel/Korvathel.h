#pragma once
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/motion/TweenAnimation.h"
#include "games/korvathel/Effects.h"
#include "games/korvathel/Ledger.h"
#include "games/korvathel/LineOptions.h"
#include "games/korvathel/Tower.h"
#include "slots/kit/round/LineRound.h"
#include "slots/kit/round/SpinFeature.h"

// Korvathel, a keep with a dragon: free spins have a symbol that covers each reel it lands on. The covered reels gather
// on the left, where they pay. Eggs that land meanwhile may turn the tower beside the reels to the next, dearer symbol.
namespace games::korvathel {

// What the casino did to the window after the reels had stopped.
struct KorvathelFieldManipulation {
  std::string Type = field("type");
  int Position = field("position", -1), CurrentSymbol = field("current_symbol"),
      SymbolToExpand = field("symbol_to_expand"), PreviousSymbol = field("previous_symbol");
  int PreviousColumnId = field("previous_column_id", -1), CurrentColumnId = field("current_column_id", -1);
  int From = field("from", -1), To = field("to", -1);

  KorvathelFieldManipulation();
  int Symbol() const { return CurrentSymbol > 0 ? CurrentSymbol : SymbolToExpand; }
  void Apply(std::vector<int>& window) const { Change(window, Symbol()); }
  void ApplyReverse(std::vector<int>& window) const {  // what was moved over is forgotten
    if (Type != "move_symbol") Change(window, PreviousSymbol);
  }

 private:
  void Change(std::vector<int>& window, int symbol) const;  // what changes places does so either way
};

struct KorvathelFsActivationInfo {
  int StartAmountOfFreespins = field("start_amount_of_freespins");
  int SymbolToExpand = field("symbol_to_expand");
  Decimal ActivatorPay = field("activator_pay");
};

struct KorvathelRespin : LineOutput {
  std::vector<KorvathelFieldManipulation> FieldManipulations = field("field_manipulations");
  std::vector<int> NewPrizes = field("new_prize_symbols");  // the cells where they land
  std::vector<std::string> LastMisc;                        // what is written beside symbols in the end
  Decimal Win = field("respin_win");
  int Left = field("respins_left", -1);
  KorvathelRespin();  // without a window the reels don't turn for it
};

// Respins that the casino has played by itself.
struct KorvathelFeature {
  Decimal Win = field("feature_total_win");
  std::vector<KorvathelRespin> Steps = field("respin_steps");
  std::vector<int> By;  // the cells that have brought them
  int Count = 0;        // as they begin
  KorvathelFeature();
};

struct PlayKorvathelOutputParam : LineOutput {
  // After all changes, and before.
  std::vector<int> GameField = field("game_field"), InitialGameField = field("initial_game_field");
  std::vector<KorvathelFieldManipulation> FieldManipulations = field("field_manipulations");
  std::optional<KorvathelFsActivationInfo> FsActivationInfo = maybe("fs_activation_info");
  int FsAdded = field("freespins_additional");
  int SymbolToExpand = field("symbol_to_expand"), NextSymbolToExpand = field("next_symbol_to_expand");
  bool UpgradeSuccess = field("upgrade_success");
  std::vector<KorvathelFeature> Features;
  std::vector<std::string> LastMisc;  // what is written beside symbols after all changes
  size_t Early = 0;                   // so many of the line wins came before the window changed
  Decimal ScatterPay = 0;             // of eggs that bring free spins
  Decimal SpecialWin = 0;             // of special games: one win with the lines

  PlayKorvathelOutputParam();
  Decimal RespinsWin() const;
  Decimal ScattersWin() const override { return ScatterPay; }
  // The moves by which all labelled symbols of this window sink to the floor of their columns, the lowest one first. A
  // last window that is shorter than the first cuts it.
  static std::vector<KorvathelFieldManipulation> BuildManipulationsFromStringFields(
      const std::vector<std::string>& first, const std::vector<std::string>& last);
  int SpecialSymbol() const override;  // in force from now on
  int ChosenSymbol() const;            // by the spin that has won free spins
};

class KorvathelField;

class KorvathelSlotView : public LineSlotView {
 public:
  void OnCreate() override;
  void Init(SlotDataStorage* storage, GameName name) override;
  void DestroyGame() override;
  void SpinReels() override;
  void Anticipate(int reel) override;
  void OnIdleState() override;
  void UpdateDataOnRecover() override;
  void OnReelStop(int index) override;
  using LineSlotView::SetFinalSymbols;
  void SetFinalSymbols(const Param& output, std::function<void(int)> reelStopCallback) override;
  void ShowWinLines(const std::vector<LineWin>& wins, SlotWinLineAnimationType type,
                    std::function<void()> callback) override;
  void PlayBonusGame(const Param& output, std::function<void()> callback) override;
  void ShowResultPopup(Decimal value) override;
  Routine CoShowWins(bool early);  // of a free spin, with what follows lines
  std::vector<std::string> TextsAfter(std::vector<std::string> sent) const;
  WinLedger& Ledger() { return ledger; }
  void Complete(PlayKorvathelOutputParam& result) const;  // its lines are ours, in the order in which they show

 protected:
  std::shared_ptr<LineOutput> NewRecord() const override { return std::make_shared<PlayKorvathelOutputParam>(); }
  std::vector<int> Landing(const LineOutput& output) const override;
  Routine CoShowLines(SlotWinLineAnimationType type) override;
  void OnLineAlone(const std::vector<int>& cells) override { options->OnLineAlone(cells); }
  Decimal LinesWin(const LineOutput& result) const override;
  void StartFreeSpins(int spins) override;
  void EndFreeSpins() override;

 private:
  void FindLines(std::span<LineWin> wins, const std::vector<int>& window) const;
  void FillGaps(std::vector<int>& window) const;
  void OnLineButton(int line);
  void Light(KorvathelLampFireType mood);  // the lamps of this one burn

  Ref<KorvathelSymbolWheel> tower = field("tower");
  Ref<KorvathelField> changes = field("changes");
  Ref<KorvathelDebugOptions> options = field("options");
  WinLedger ledger;
  Decimal stood = 0;     // in WIN, as the reels began to turn
  bool isEarly = false;  // lines show that came before the window changed
};

struct KorvathelRules : LineRules {
  void Complete(LineOutput& result, const PlayedSpin& spin) const override;
};

// Symbols that become others, and columns that change places. A reel that one symbol covers hangs its banner out.
class KorvathelField : public SpinFeature {
 public:
  Routine CoPlay(LineOutputPtr result) override;  // free spins have their lines before it
  Routine CoChange(LineOutputPtr result);
  void OnSpinCancelled() override;
  void Stop() override;
  void Clear();
  bool HasCovered() const { return !hanging.empty(); }
  Routine CoTellLines(size_t count, Decimal pay);  // so many lines pay this together

 private:
  Routine CoChangeSymbols(LineOutputPtr result);
  Routine CoSwapColumns(LineOutputPtr result);
  int Covering(const std::vector<int>& window, size_t reel) const;
  std::vector<int> Covered(const LineOutput& result, const std::vector<size_t>& reels) const;
  std::vector<std::string> TextsAfter(const LineOutput& result) const;
  void PutBack();
  void Hang(size_t reel, bool on, bool atOnce = false);

  std::vector<Ref<TweenAnimation>> banners = field("banners");  // "out" and "in"
  Ref<Toast> told = field("told");                              // why columns change places, and what lines pay
  bool isTeaching = false;                                      // it says so now
  std::vector<size_t> hanging;
  struct Moved {
    Ref<Object> part;
    Vec2 place;  // where it belongs
    Tween slide;
  };
  std::vector<Moved> moved;
  float cellDelay = field("cellDelay", 0.1f), reelDelay = field("reelDelay", 0.3f), swapTime = field("swapTime", 0.6f);
};

// After the lines: what has brought the respins lights up, then the reels turn for new prizes, each of which stays.
class KorvathelRespins : public SpinFeature {
 public:
  KorvathelRespins() : SpinFeature(When::AfterLines) {}
  Decimal WinAmount(const LineOutput& result) const override {
    return Of<PlayKorvathelOutputParam>(result).RespinsWin();
  }
  std::vector<LineWin> AtRest(const LineOutput& result) const override;
  Routine CoPlay(LineOutputPtr result) override;

 private:
  Routine CoRespin(KorvathelFeature feature, bool isLast);
  Routine CoTurn(std::shared_ptr<const KorvathelRespin> one);
  Routine CoMove(std::shared_ptr<const KorvathelRespin> one);
  void Light();
  Ref<Toast> told = field("told");
  float turnTime = field("turnTime", 0.7f);
  std::map<int, Decimal> won;  // by cell, which stands from then on
};

// A free spin goes its own way through lines and features.
class KorvathelRound : public LineRound {
 protected:
  bool HasLines(const LineOutput& result) const override {
    return !View()->IsFreeSpins() && LineRound::HasLines(result);
  }
  bool HasBonus(const LineOutput& result) const override {
    return View()->IsFreeSpins() || LineRound::HasBonus(result);
  }
};

class KorvathelBonusGame : public FreeSpinAward {
 public:
  void DestroyGame() override;

 protected:
  Routine CoScatters() override;
  Routine CoFirstAward() override;

 private:
  Ref<KorvathelSymbolToExpandPopup> choice = field("choice");
  Ref<KorvathelSymbolWheel> tower = field("tower");
};

// A whole free spin after its reels have stopped; eggs that bring more of them have shown already.
class KorvathelFreeSpin : public SpinFeature {
 public:
  KorvathelFreeSpin() : SpinFeature(When::WithBonus) {}
  Decimal WinAmount(const LineOutput& result) const override {
    return View()->IsFreeSpins() ? SumOf(result.LineWins) : 0;
  }
  void OnSpin() override;
  Routine CoPlay(LineOutputPtr result) override;

 private:
  Ref<KorvathelSymbolWheel> tower = field("tower");
  Ref<KorvathelField> changes = field("changes");
};

}  // namespace games::korvathel
