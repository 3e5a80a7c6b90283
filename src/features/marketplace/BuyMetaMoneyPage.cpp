/*
 * Lets the player choose a number of raffle tickets and buy them at the price he has seen. Set
 * stores the raffle, and FindMost works out from it and the balance how many he can have and the
 * reason for that limit. Buttons go through SetAmountTicket, which refuses too many, while the
 * keypad uses ShowAmount, which shows them but keeps them from sale. BuyTicket asks for the raffle
 * again, and OnPrice hands the purchase to MarketPlaceController or shows what has changed.
 */
#include "features/marketplace/BuyMetaMoneyPage.h"

#include "api/BalanceSync.h"
#include "core/ControllersManager.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "features/marketplace/MarketPlaceController.h"
#include "features/marketplace/MarketplaceRequests.h"
#include "models/GameData.h"
#include "models/PlayerBalanceModel.h"
#include "services/text/NumberFormatHelper.h"
#include "services/text/NumeralEndingHelper.h"
#include "shell/fields/UniversalNumericPad.h"
#include "shell/network/TellRefusal.h"

namespace features::marketplace {
namespace {

const Component::Known<BuyMetaMoneyPage> known;
const Component::Known<InputHolderTweenColor> frame;

std::string TicketsLeft(long long tickets) {
  NumeralEndingHelper terms("MarketPlaceErrorLimitTickets3", "MarketPlaceErrorLimitTickets2",
                            "MarketPlaceErrorLimitTickets1");
  return Format(Term(terms.GetTicketLeftEnding(static_cast<int>(tickets))), tickets);
}

}  // namespace

// The scarcest currency decides, rounded down. At 3 of one and 10 of another, a player with 20 and
// 45 can pay for 6 and 4, so he gets 4. Amounts of 0 are skipped, which also avoids dividing by
// them; a free ticket leaves the cap of 1,000,000.
long long BuyMetaMoneyPage::GetMaxAmountTicket(const Price& price, const MetaMoneyBalanceData& money) {
  Decimal tickets = most;
  for (const ExchangeRate& one : price)
    if (one.amount > 0)
      tickets = std::min(tickets, money.GetAmountByType(one.moneyType).DividedBy(one.amount, 0, Rounding::Floor));
  return static_cast<long long>(tickets.ToDouble());
}

void BuyMetaMoneyPage::OnStart() {
  // Any of these taps ends the notice of a new price. Clearing the flag and finding the limit
  // again puts the usual reason back in its place.
  for (const auto& button :
       {addTicketButton, subtractTicketButton, maxTicketButton, activateNumericPad, buyTicketButton})
    button->Clicked.Subscribe(this, [this] {  // he has seen it by now
      if (std::exchange(isPriceNew, false)) FindMost();
    });
  addTicketButton->Clicked.Subscribe(this, &BuyMetaMoneyPage::OnClickAddTicket);
  subtractTicketButton->Clicked.Subscribe(this, &BuyMetaMoneyPage::OnClickSubtractTicket);
  maxTicketButton->Clicked.Subscribe(this, &BuyMetaMoneyPage::OnClickMaxTicket);
  activateNumericPad->Clicked.Subscribe(this, &BuyMetaMoneyPage::OnClickActivateNumericPad);
  buyTicketButton->Clicked.Subscribe(this, &BuyMetaMoneyPage::BuyTicket);
  dialog->Closed.Subscribe(this, &BuyMetaMoneyPage::CloseNumericPad);
  // With the dialog closed, a price that is still being asked for must not lead to a purchase.
  dialog->Closed.Subscribe(this, [this] { asking.LetGo(); });
  asking.waits = {buyTicketButton};
  errorMessage->SetAlpha(0);
}

// Goes through money, the player's limit and the sale itself, and each tighter bound replaces the
// reason before it. raffleDetaileData must be filled, so Set stores it first.
void BuyMetaMoneyPage::FindMost() {
  const RaffleDetaileData& raffle = *raffleDetaileData;
  Price one = FirstOf(raffle.ticketPurchaseRates);
  const auto& money = GetModel<PlayerBalanceModel>()->PlayerBalance.MetaMoneyBalanceData;
  maxTicket = GetMaxAmountTicket(one, money ? *money : Default<MetaMoneyBalanceData>());
  whyNoMore = Term("BuyChipsError");
  if (int limit = raffle.userPurchaseTicketsLimit; limit > 0) {
    long long left = std::max(0, limit - raffle.countUserTickets);
    // With money for 10, a limit of 5 and 3 bought, 2 are left and the limit is the reason. With
    // money for 1, the money stays the reason. At 0 left the limit is named even if he has no
    // money either.
    if (left < maxTicket || !left) whyNoMore = left ? TicketsLeft(left) : Term("MarketPlaceErrorLimitEnd");
    maxTicket = std::min(maxTicket, left);
  }
  if (!raffle.SellsTickets()) {
    whyNoMore = Term("MarketTicketsOver");
    maxTicket = 0;
  }
  // A fade still running would change the visibility that is set here.
  message.Kill();
  errorMessage->SetText(isPriceNew ? Term("MarketNewPrice") : whyNoMore);
  errorMessage->SetAlpha(isPriceNew || !maxTicket ? 1 : 0);  // who can't have any sees why
}

void BuyMetaMoneyPage::Set(const RaffleDetaileData& raffle, bool hasNewPrice) {
  raffleDetaileData = raffle;
  isPriceNew = hasNewPrice;
  FindMost();
  Price one = FirstOf(raffle.ticketPurchaseRates);
  price->Set(one);
  price->Host()->SetActive(!IsFree(one));
  footerMetaMoney->SetPriceImages();
  // The number starts at 0 for each raffle, and this also redraws the buttons for the new limit.
  SetAmountTicket(0);
  dialog->Show();
  SyncBalance(WhileAlive(this, [this, before = maxTicket] {  // he may have earned more on another device
    if (!dialog->IsShown()) return;
    FindMost();
    // His number is kept, even above a limit that has fallen; the redraw then takes it off sale.
    if (maxTicket != before) ShowAmount(amountTicket);
  }));
}

void BuyMetaMoneyPage::CheckPrice(const RaffleDetaileData& fresh) {
  // The test for a shown dialog comes first: before the first Set there is no stored raffle to
  // compare with.
  if (dialog->IsShown() && FirstOf(fresh.ticketPurchaseRates) != FirstOf(raffleDetaileData->ticketPurchaseRates))
    dialog->Hide();
}

void BuyMetaMoneyPage::SetAmountTicket(long long amount) {
  // The old number stays as it is, and the player is told why.
  if (amount > maxTicket) return ShowErrorMessage();
  ShowAmount(amount);
  // A button pressed while the keypad is open must change its number too, or the two would differ.
  if (isAside) UniversalNumericPad::Instance()->SetValue(std::to_string(amountTicket), true);
}

void BuyMetaMoneyPage::ShowAmount(long long amount) {
  // With a limit of 5 and 8 typed, 8 is shown but the buy button sleeps and names no sum. The
  // minus button then leads to 5 and not to 7.
  const bool isForSale = amount > 0 && amount <= maxTicket;
  amountTicket = std::max(0LL, amount);
  amountTicketText->SetText(AmountText(amountTicket));
  subtractTicketButton->SetInteractable(amountTicket > 0);
  // Asleep by its looks alone: a tap says why there can't be more.
  addTicketButton->Target()->SetColor(amountTicket < maxTicket ? Color{} : addTicketButton->GetColors().disabled);
  buyTicketButton->SetInteractable(isForSale);
  Price all = FirstOf(raffleDetaileData->ticketPurchaseRates);
  // Works on a copy, so the stored price stays that of one ticket.
  for (ExchangeRate& one : all) one.amount = one.amount * amountTicket;
  std::string sum = Format(Term("MarketBuyFor"), wallet::RatesText(all));
  buyTicketButton->NeedBelow<Text>()->SetText(!isForSale    ? Term("MarketBuy")
                                              : IsFree(all) ? Term("MarketTakeFree")
                                                            : sum);
}

void BuyMetaMoneyPage::ShowErrorMessage() {
  errorMessage->SetText(whyNoMore);
  frame->PlayTween();
  message.Kill();
  message = Sequence(this);
  message.Append(FadeTo(errorMessage, 1, 0.25f));
  // Who can't have any keeps the reason in view; otherwise it fades after two seconds.
  if (!maxTicket) return;
  message.AppendInterval(2);
  message.Append(FadeTo(errorMessage, 0, 0.6f));
}

// ---- the number's frame

void InputHolderTweenColor::PlayTween() {
  // Taps in quick succession start the flash anew instead of running several on one image.
  motion.Kill();
  motion = Sequence(this);
  motion.Append(FadeTo(inputHolder, 1, 0.4f));
  motion.AppendInterval(1);
  motion.Append(FadeTo(inputHolder, 0, 1.33f));
}

// ---- the keypad

void BuyMetaMoneyPage::OnClickActivateNumericPad() {
  if (isAside) return CloseNumericPad();
  if (!maxTicket) return ShowErrorMessage();
  Aside(true);
  auto typed = [this](const std::string& value) {
    // Goes around SetAmountTicket, which would write back into the keypad being typed on. Text
    // that isn't a whole number counts as 0.
    ShowAmount(ParseWhole(value).value_or(0));
    if (amountTicket > maxTicket) ShowErrorMessage();
  };
  UniversalNumericPad::Instance()->Open(this, {.type = NumericPadInputType::Integer,
                                               .title = Term("NumericPadSetSum"),
                                               .value = std::to_string(amountTicket),
                                               .min = 1,
                                               .max = maxTicket,
                                               .onChange = typed,
                                               .onContinue = [this] { CloseNumericPad(); },
                                               .onClose = [this] { Aside(false); }});
}

void BuyMetaMoneyPage::CloseNumericPad() {
  // Reached from the dialog's closing, the keypad and its button alike. Aside(false) clears the
  // flag before Close, so a call that comes back from there ends here.
  if (!isAside) return;
  Aside(false);
  UniversalNumericPad::Instance()->Close();
}

void BuyMetaMoneyPage::Aside(bool aside) {
  isAside = aside;
  Vec2 room = Host()->Size();
  // In a tall room the plate goes up, 24 below the edge: a room 1920 high and a plate of 800 give
  // 960 - 400 - 24 = 536. In a wide one it moves sideways.
  Vec2 place = room.y > room.x ? Vec2{0, room.y / 2 - dialog->Plate()->Size().y / 2 - 24} : Vec2{206, 0};
  MoveTo(dialog->Plate(), aside ? place : Vec2{}, 0.25f).SetEase(Ease::OutCubic);
}

// The price may have changed while the page stood open: he pays only what he has read on the button.
void BuyMetaMoneyPage::BuyTicket() {
  // The number is kept as it was at the tap, whatever is changed before the answer.
  asking.Ask(Quietly(MarketplaceRequests::GetRafflesID(raffleDetaileData->id)),
             [this, amount = amountTicket](const ReqEvtArgs& answer) { OnPrice(answer, amount); });
}

void BuyMetaMoneyPage::OnPrice(const ReqEvtArgs& answer, long long amount) {
  if (!answer.IsSuccessResponse()) return TellQuietRefusal(answer);
  auto fresh = ReadRecord<RaffleDetaileData>(answer.parsedContent);
  // Sold out meanwhile: the page is set anew, with a limit of 0 and that as the reason.
  if (!fresh.SellsTickets()) return Set(fresh);
  if (FirstOf(fresh.ticketPurchaseRates) == FirstOf(raffleDetaileData->ticketPurchaseRates)) {
    dialog->Hide();
    return NeedController<MarketPlaceController>()->BuyTicket(fresh, amount);
  }
  Set(fresh, true);
  // Set has put the number back to 0 and found the new limit, so it must come first. Of 5 chosen,
  // 3 remain if the new price allows no more, and he has to tap again to buy.
  SetAmountTicket(std::min(amount, maxTicket));
}

}  // namespace features::marketplace
