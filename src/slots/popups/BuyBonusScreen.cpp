#include "slots/popups/BuyBonusScreen.h"

#include "core/games/Game.h"
#include "engine/base/Format.h"
#include "engine/data/Localization.h"
#include "engine/motion/Tween.h"
#include "engine/ui/UIExtensions.h"
#include "play/panel/BetView.h"
#include "play/rules/RulesPages.h"
#include "services/text/MoneyText.h"
#include "slots/game/SlotDataStorage.h"
#include "slots/view/SlotView.h"

namespace slots {
namespace {
const Component::Known<BuyBonusScreen> known;
}  // namespace

void BuyBonusScreen::OnCreate() {
  slotView = GetInParents<SlotView>();
  SetActive(screen, false);
  SetActive(offer, false);
}

void BuyBonusScreen::OnStart() {
  betView->ActiveStatusChanged.Subscribe(this, &BuyBonusScreen::OnPanelActive);
  betView->EnoughMoney.Subscribe(this, &BuyBonusScreen::OnNoMoney);
  slotView->FinalSymbolsSet.Subscribe(this, &BuyBonusScreen::OnRound);
  slotView->ResultPopupValueChanged.Subscribe(this, &BuyBonusScreen::OnTotal);
  betCounter->BetIncreased.Subscribe(this, &BuyBonusScreen::OnNext);
  betCounter->BetDecreased.Subscribe(this, &BuyBonusScreen::OnPrevious);
  openButton->Clicked.Subscribe(this, &BuyBonusScreen::ShowPopup);
  closeButton->Clicked.Subscribe(this, &BuyBonusScreen::Close);
  if (game && what) what->SetParameters({game->Spins().front().second.Text()});
  const int first = prices.empty() ? 0 : prices.front().fgType;
  if (rulesButton) rulesButton->Clicked.Subscribe(this, [this, first] { OnRules(first); });
  for (const Price& one : prices) {
    one.button->Clicked.Subscribe(this, [this, one] { Buy(one); });
    if (one.rules) one.rules->Clicked.Subscribe(this, [this, one] { OnRules(one.fgType); });
  }
}

// A bonus can be bought whenever a spin can be played. The next spin is an ordinary one again after a purchase that was
// refused or never sent, and after a bonus that the player had left and came back to, whose answer still names the
// purchase. A free spin that was refused waits for the next tap with the input it was won with; nothing is sold until
// it has been played.
void BuyBonusScreen::OnFrame() {
  if (openButton->IsSwitchedOn() != CanBuy()) openButton->SetInteractable(CanBuy());
  if (isOpen && betView->IsTextGame()) Close();  // its price would be played as an ordinary bet
  if (CanPlay() && !HasFreeSpins() && (isBuying || AsksForBonus())) BuyNothing();
}

bool BuyBonusScreen::CanPlay() const { return playButton && playButton->IsSwitchedOn(); }
bool BuyBonusScreen::CanBuy() const { return CanPlay() && !HasFreeSpins() && !betView->IsTextGame(); }
bool BuyBonusScreen::HasFreeSpins() const { return slotView->DataStorage() && slotView->DataStorage()->FsAmount() > 0; }

bool BuyBonusScreen::AsksForBonus() const {
  const SlotDataStorage* storage = slotView->DataStorage();
  int input = storage ? SlotDataStorage::ToIntOrDefault(storage->Input()) : ordinary;
  return std::ranges::any_of(prices, [=](const Price& one) { return one.input == input; });
}

void BuyBonusScreen::OnPanelActive(bool isActive) {
  Hide();
  ResetInput();
  Offer(betView->Bet());
  if (!isActive) offered.clear();
  SetActive(offer, Sells());
  if (showsTooltip) ShowTooltip();
}

// The answer to a bought bonus has come. Its free spins are still played with the same input; after the last one the
// next spin is an ordinary one again, at the player's own bet.
void BuyBonusScreen::OnRound() {
  if (!isBuying) return;
  World::Current().Later(WhileAlive(this, [this] {
    isBuying = false;
    if (slotView->DataStorage() && slotView->DataStorage()->FsAmount() < 1) ResetInput();
  }));
}

// The next spin is an ordinary one, at the player's own bet.
void BuyBonusScreen::BuyNothing() {
  ResetInput();
  betView->ReturnToOwnBet();
}

void BuyBonusScreen::ResetInput() {
  isBuying = false;
  if (slotView->DataStorage()) slotView->SetInput(ordinary);
}

void BuyBonusScreen::Report(const std::string& event, AnalyticEvent::Data data) const {
  std::string name = "mq_game_bonus_" + event + "_" + GameOf(slotView->Name()).server;
  Analytic::Send(AnalyticEvent(name, data.empty() ? std::nullopt : std::optional(std::move(data))));
}

// ---- the hint beside the button

void BuyBonusScreen::ShowTooltip() {
  if (tooltip && Sells()) tooltip->SayWhenQuiet([] { Analytic::Send({"mq_slot_bonus_button_tooltip_show"}); });
}

void BuyBonusScreen::HideTooltip() {
  if (tooltip) tooltip->Hide();
}

// ---- open and closed

void BuyBonusScreen::ShowPopup() { ShowPopupAt(betView->Bet()); }

void BuyBonusScreen::ShowPopupAt(Decimal bet) {
  StopRoutines();
  HideTooltip();
  Offer(bet);
  if (offered.empty()) return;
  isOpen = true;
  SetActive(screen, true);
  ShowPrices();
  slotView->PlaySound("Buy_Screen");
  Report("show");
}

void BuyBonusScreen::Hide() {
  isOpen = false;
  SetActive(screen, false);
}

void BuyBonusScreen::Close() {
  if (!isOpen) return;
  Hide();
  Report("hide");
}

void BuyBonusScreen::SyncBetForVoice() {
  if (isOpen) ShowPopup();
}

void BuyBonusScreen::ClosePopupForVoice() { Close(); }

void BuyBonusScreen::OnRules(int fgType) {
  if (!isOpen) return;
  Report("rules_open", {{"fgType", fgType}});
  Hide();
  CoAfterRules([this] {
    isOpen = true;
    SetActive(screen, true);
    ShowPrices();
    Report("rules_close");
  });
}

// ---- what is for sale

Decimal BuyBonusScreen::PriceAt(const play::Bet& bet, int input) const {
  if (!bet.bonusBet) return 0;
  auto price = bet.bonusBet->prices.find(input);
  auto enabled = bet.bonusBet->enabled.find(input);
  if (enabled == bet.bonusBet->enabled.end() || !enabled->second) return 0;
  if (hasOnePrice && bet.bonusBet->price >= 0) return bet.bonusBet->price;
  return price != bet.bonusBet->prices.end() ? price->second : 0;
}

void BuyBonusScreen::Offer(Decimal bet) {
  const auto& bets = betView->Choice().GetBets();
  offered.clear();
  for (size_t i = 0; i < bets.size(); ++i)
    if (std::ranges::any_of(prices, [&](const Price& one) { return PriceAt(bets[i], one.input) > 0; }))
      offered.push_back(static_cast<int>(i));
  chosen = 0;
  const bool isHigher = substitute == BonusBetChoice::Higher;
  auto at = [&](size_t place) { return bets[offered[place]].amount; };
  while (chosen + 1 < offered.size() && (isHigher ? at(chosen) < bet : at(chosen + 1) <= bet)) ++chosen;
  if (substitute != BonusBetChoice::First || offered.empty()) return;
  Decimal nearest;  // his bet, or the next lower one if the list lacks it
  for (const play::Bet& one : bets)
    if (one.amount <= bet) nearest = std::max(nearest, one.amount);
  if (at(chosen) != nearest) chosen = 0;
}

void BuyBonusScreen::Turn(int by) {
  if (!isOpen || offered.empty()) return;
  chosen = static_cast<size_t>(std::clamp(static_cast<int>(chosen) + by, 0, static_cast<int>(offered.size()) - 1));
  ShowPrices();
  Report("select_bet", {{"bet", betView->Choice().GetBets()[offered[chosen]].amount}});
}

Decimal BuyBonusScreen::PriceOf(int input) const {
  return chosen < offered.size() ? PriceAt(betView->Choice().GetBets()[offered[chosen]], input) : 0;
}

Decimal BuyBonusScreen::PriceNow(int input) const {
  const auto& bets = betView->Choice().GetBets();
  size_t own = static_cast<size_t>(betView->Choice().CurrentBetIndex());
  bool isOurs = std::ranges::any_of(prices, [=](const Price& one) { return one.input == input; });
  return isOurs && own < bets.size() ? PriceAt(bets[own], input) : 0;
}

void BuyBonusScreen::ShowPrices() {
  betCounter->ChangeBet(betView->Choice().GetBets()[offered[chosen]].amount);
  betCounter->EnablePrevButton(chosen > 0);
  betCounter->EnableNextButton(chosen + 1 < offered.size());
  const auto& words = Localization::Instance();
  for (const Price& one : prices) {
    Decimal price = PriceOf(one.input);
    one.root->SetActive(price > 0);
    if (one.text) one.text->SetText(Format(words.GetTranslation("Buy_Bonus_Button"), MoneyText(price)));
  }
}

void BuyBonusScreen::Buy(const Price& one) {
  Decimal price = PriceOf(one.input);
  if (!isOpen || isBuying || !CanBuy() || price <= 0) return;  // a spin may have begun behind the screen
  int place = offered[chosen];
  const auto& bets = betView->Choice().GetBets();
  Report("buy", {{"bet", bets[place].amount}, {"input", one.input}, {"price", price}});
  betView->Choice().ComeBackTo(betView->Choice().Own());
  slotView->PlaySound("Buy_Feature");
  isBuying = true;
  slotView->SetInput(one.input);
  CoLeave();
  betView->EmulateOnPlayClicked(place, price);
}

// The screen stays for a moment, so that the player sees what he has bought. He can't buy it a second time meanwhile.
Routine BuyBonusScreen::CoLeave() {
  isOpen = false;
  co_await Seconds(boughtTime);
  Hide();
}

}  // namespace slots
