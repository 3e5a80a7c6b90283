#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "slots/kit/respins/HoldAndWin.h"
#include "slots/kit/round/LineSlotView.h"
#include "slots/kit/round/Toast.h"
#include "slots/view/SlotGameSecretsAnalytic.h"

// Ivrelline, a funfair: tickets stay while the rest respins, and each new one makes all of them pay.
namespace games::ivrelline {
using namespace slots;

class IvrellineSlotView;

struct IvrellineMeta {
  std::vector<std::string> Initial = field("initial");  // by cell: bets, or the name of a jackpot
};

struct IvrellinePayPrize {
  int SymbolId = field("symbol_id");  // its cell
  std::string WinValue = field("value");
};

struct IvrellineRespinStep {
  std::vector<int> NewActivePrizeSymbols = field("new_active_prize_symbols");
  std::vector<int> GameField = field("game_field");  // -1: nothing there
  IvrellineMeta FieldMeta = field("field_meta");
  int RespinsLeft = field("respins_left");
  // Of the respins, after it; some casinos begin with the spin's win.
  Decimal CumulRespinWin = field("cumul_respin_win");
  std::vector<IvrellinePayPrize> PayPrize = field("win_sequence");
};

struct IvrellineActivation {
  int Symbol = field("symbol");  // the tickets that land from now on: bronze, silver or gold
  int StartAmountOfRespins = field("start_amount_of_respins");
  std::vector<int> ActivatorPositions = field("activator_positions");
  IvrellineMeta FieldMeta = field("field_meta");
};

struct IvrellineRespinWins {
  std::vector<IvrellineRespinStep> RespinSteps = field("respin_steps");  // the last is not spun: it only pays
  Decimal RespinTotalWin = field("respin_total_win");
  Decimal GrandWin = field("grand");
};

struct IvrellineFeature {
  IvrellineRespinWins Respins2 = field("respins");
  std::optional<IvrellineActivation> ActivationInfo = maybe("activation_info");
};
struct IvrellineActivator {
  IvrellineFeature Respins = field("respins");
};

struct PlayIvrellineOutputParam : LineOutput {
  std::vector<int> GameField = field("game_field");
  Decimal BaseGameWin = field("base_game_win");
  std::vector<IvrellineActivator> Features = field("additional_features");

  PlayIvrellineOutputParam();
  const IvrellineFeature* Respins() const;  // nothing when there are none
};

// A little radio behind the stalls, with three tracks of its own. While it plays, the game's music is silent.
class IvrellineSecret : public Component {
 public:
  void OnStart() override;
  bool IsActive() const { return isActive; }
  void Activate();
  void Deactivate();
  void Reset();      // the game closes
  void PlayAgain();  // goes on, as loud as ever: nobody has chosen that

 private:
  void Toggle() {
    if (isActive) Deactivate();
    else Activate();
  }
  void PlayTrack(int track);
  void Show(int track);

  Ref<IvrellineSlotView> view = field("view");
  Ref<Button> button = field("button");
  std::vector<Ref<Button>> tracks = field("tracks");
  Ref<TweenAnimation> motion = field("motion");  // "open" and "close"
  Ref<SlotGameSecretsAnalytic> report = field("report");
  bool isActive = false;
  int track = 0;
};

class IvrellineRespins;

// While something is waited for, its sound has the fairground for itself.
class IvrellineSlotView : public LineSlotView {
 public:
  void OnFrame() override;
  void DestroyGame() override;

 private:
  Ref<IvrellineSecret> secret = field("secret");
  Ref<IvrellineRespins> respins = field("respins");
  bool isSilent = false;
};

class IvrellineRespins : public HoldAndWin {
 public:
  bool IsAnticipating() const { return isAnticipating; }  // one more ticket fills the board

 protected:
  RespinRound RoundOf(const LineOutput& output) const override;
  Routine CoWelcome() override;
  Routine CoRespin(Respin respin) override;
  void OnClose() override {
    isAnticipating = false;
    if (lastPay) lastPay->Hide();
  }
  bool PaysEachTime() const override { return true; }
  Routine CoLanded(Respin respin, std::vector<int> fresh) override;
  Routine CoPay(std::vector<PrizePay> pays) override;

 private:
  std::vector<PrizePay> PaysOf(const IvrellineRespinStep& step, Decimal bet) const;
  void Turn(SymbolContainer* ticket, float width) const;
  Routine CoTurnAll(int into);                // of the tickets that have begun them
  Ref<Toast> lastPay = field("lastPay");      // in the end they pay without a new one
  float turnTime = field("turnTime", 0.16f);  // a ticket shows its edge, then what it says
  Template shine = field("shine");            // over a ticket that turns
  Ref<Object> trailParent = field("trailParent");
  bool isAnticipating = false;
};

}  // namespace games::ivrelline
