#pragma once
#include <optional>
#include <string>
#include <vector>

#include "core/Analytic.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "slots/popups/BuyButtonController.h"

namespace play {
class BetView;
class RulesBetCounter;
struct Bet;
}  // namespace play
namespace slots {

class SlotView;

// The screen where a bonus is bought, and the button beside the reels that opens it. It offers what the casino sells: a
// price for each kind of bonus (the input of its spin), at each bet that has one. A purchase is a spin with that input,
// which belongs to this one round.
class BuyBonusScreen : public BuyButtonController {
 public:
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

  bool IsBuyBonusPopupOpen() const override { return isOpen; }
  void ShowPopup() override;
  void SyncBetForVoice() override;
  void ClosePopupForVoice() override;
  bool Sells() const override { return !offered.empty(); }
  Decimal PriceNow(int input) const override;
  void Expect(int input) override;

 private:
  struct Price {
    int input = field("input");
    Ref<Object> root = field("root");
    Ref<Button> button = field("button");
    Ref<Text> text = field("text");
  };
  static constexpr int ordinary = 1;  // the input of a spin that buys nothing

  void OnPanelActive(bool isActive);
  void OnRound();                          // its result is here
  void OnTotal(Decimal) { ResetInput(); }  // a game is over, with all its free spins
  void OnRules();
  void OnNoMoney() { ResetInput(); }
  void Close();
  void Hide();
  Routine CoLeave();
  void ShowTooltip();
  Routine CoTooltip();
  void Offer();  // the bets that have a bonus; the panel's own is chosen, else the next below it
  void Turn(int by);
  void OnNext() { Turn(1); }
  void OnPrevious() { Turn(-1); }
  void ShowPrices();
  void Buy(const Price& price);
  Decimal PriceAt(const play::Bet& bet, int input) const;  // 0: not for sale
  Decimal PriceOf(int input) const;                        // at the chosen bet
  bool CanPlay() const;
  bool CanBuy() const;
  bool HasFreeSpins() const;  // the next spin is one of them
  void ResetInput();
  bool AsksForBonus() const;  // the next spin
  void Report(const std::string& event, AnalyticEvent::Data data = {}) const;

  Ref<play::BetView> betView = field("betView");
  Ref<play::RulesBetCounter> betCounter = field("betCounter");
  Ref<CanvasGroup> screen = field("screen"), offer = field("offer"), tooltip = field("tooltip");
  Ref<Button> openButton = field("openButton"), closeButton = field("closeButton"), playButton = field("playButton");
  Ref<Button> rulesButton = field("rulesButton");  // it opens the rules by itself
  std::vector<Price> prices = field("prices");
  float tooltipTime = field("tooltipTime", 4.0f), boughtTime = field("boughtTime", 1.0f);
  bool offersMore = field("offersMore", false);    // the next above it
  bool hasOnePrice = field("hasOnePrice", false);  // whatever is bought costs the bet's "price"

  Ref<SlotView> slotView;
  std::vector<int> offered;  // places in the panel's list of bets
  size_t chosen = 0;
  bool isOpen = false, isBuying = false;
  std::optional<Decimal> ownBet;  // of the panel, until the casino has taken a purchase at another one
};

}  // namespace slots
