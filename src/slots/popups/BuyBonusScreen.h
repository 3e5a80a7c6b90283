#pragma once
#include <optional>
#include <string>
#include <vector>

#include "core/Analytic.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "slots/kit/round/Toast.h"
#include "slots/popups/BuyButtonController.h"
#include "slots/rules/FreeSpinTable.h"

namespace play {
class BetView;
class RulesBetCounter;
struct Bet;
}  // namespace play
namespace slots {

class SlotView;

// Which bet with a bonus is offered if the panel's own has none: the next lower one, the next higher one or the first.
enum class BonusBetChoice { Lower, Higher, First };
constexpr EnumName<BonusBetChoice> bonusBetChoices[] = {
    {BonusBetChoice::Lower, "lower"}, {BonusBetChoice::Higher, "higher"}, {BonusBetChoice::First, "first"}};
constexpr std::span<const EnumName<BonusBetChoice>> NamesOf(BonusBetChoice) { return bonusBetChoices; }

// The screen on which the player buys a bonus, and the button beside the reels that opens it. The casino sends a price
// for each kind of bonus at each bet. Each kind has a number, the input of the spin: to buy it, the client plays a
// single spin with this input.
class BuyBonusScreen : public BuyButtonController {
 public:
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

  bool IsBuyBonusPopupOpen() const override { return isOpen; }
  void ShowPopup() override;
  void ShowPopupAt(Decimal bet) override;
  void SyncBetForVoice() override;
  void ClosePopupForVoice() override;
  bool Sells() const override { return !offered.empty(); }
  Decimal PriceNow(int input) const override;
  // The hint beside the button appears as the game opens, and goes with the first spin. A game that has "showsTooltip"
  // set to false chooses these moments itself.
  void ShowTooltip();
  void HideTooltip();

 private:
  struct Price {
    int input = field("input");
    Ref<Object> root = field("root");
    Ref<Button> button = field("button");
    Ref<Text> text = field("text");
    Ref<Button> rules = field("rules");   // of this one, where there are several
    int fgType = field("fgType", input);  // the kind of free games that these rules explain, as analytics know it
  };
  static constexpr int ordinary = 1;  // the input of a spin that buys nothing

  void OnPanelActive(bool isActive);
  void OnRound();                          // called when the result of a spin is there
  void OnTotal(Decimal) { ResetInput(); }  // called when a game is over, with all its free spins
  void OnRules(int fgType);
  void OnNoMoney() { BuyNothing(); }
  void Close();
  void Hide();
  Routine CoLeave();
  void Offer(Decimal bet);  // finds the bets that have a bonus, and chooses this one or its `substitute`
  void Turn(int by);
  void OnNext() { Turn(1); }
  void OnPrevious() { Turn(-1); }
  void ShowPrices();
  void Buy(const Price& price);
  Decimal PriceAt(const play::Bet& bet, int input) const;  // 0 if it isn't for sale
  Decimal PriceOf(int input) const;                        // the price at the chosen bet
  bool CanPlay() const;
  bool CanBuy() const;
  bool HasFreeSpins() const;  // whether the next spin is a free spin
  void BuyNothing();
  void ResetInput();
  bool AsksForBonus() const;  // whether the next spin buys a bonus
  void Report(const std::string& event, AnalyticEvent::Data data = {}) const;

  Ref<play::BetView> betView = field("betView");
  Ref<play::RulesBetCounter> betCounter = field("betCounter");
  Ref<CanvasGroup> screen = field("screen"), offer = field("offer");
  Ref<Toast> tooltip = field("tooltip");
  Ref<Button> openButton = field("openButton"), closeButton = field("closeButton"), playButton = field("playButton");
  Ref<Button> rulesButton = field("rulesButton");
  std::vector<Price> prices = field("prices");
  float boughtTime = field("boughtTime", 1.0f);
  bool showsTooltip = field("showsTooltip", true);
  BonusBetChoice substitute = field("substitute", BonusBetChoice::Lower);
  bool hasOnePrice = field("hasOnePrice", false);  // every kind of bonus costs the bet's "price"
  Asset<ScatterGame> game = field("game");  // of a bonus that begins with the fewest scatters: `what` names its spins
  Ref<Text> what = field("what");

  Ref<SlotView> slotView;
  std::vector<int> offered;  // the bets with a bonus, as places in the panel's list
  size_t chosen = 0;
  bool isOpen = false, isBuying = false;
};

}  // namespace slots
