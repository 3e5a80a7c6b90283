/*
 * Turns one RaffleData into a tile of the marketplace list. Set stores a copy, then derives which
 * parts are visible and what they say from a few facts: finished, open, raffle or product, how
 * many the player has, and the status it is for. ShowDate closes the work and runs again by itself
 * when the timer ends, so it relies on the stored copy and not on an argument. A click passes the
 * same copy to the page above, and does nothing before the first Set.
 */
#include "features/marketplace/SmallRaffleView.h"

#include "engine/base/Format.h"
#include "engine/base/Lists.h"
#include "engine/data/Localization.h"
#include "features/marketplace/MarketPlaceGamePage.h"
#include "features/vip/VipDoor.h"
#include "features/vip/VipLooks.h"
#include "services/text/TimeLib.h"

namespace features::marketplace {
namespace {
const Component::Known<SmallRaffleView> known;
const Component::Known<PriceItem> price;
}  // namespace

void PriceItem::Set(const Price& price) { ShowRates(prices, price); }

void SmallRaffleView::OnCreate() {
  Ref(Get<Button>())->Clicked.Subscribe(this, &SmallRaffleView::OnClickMainButton);
  timer->TimerCompleted.Subscribe(this, &SmallRaffleView::ShowDate);  // now it is on sale
}

void SmallRaffleView::OnClickMainButton() {
  if (auto* page = GetInParents<MarketPlaceGamePage>(); page && raffleData) page->OnClickRaffle(*raffleData);
}

void SmallRaffleView::Set(const RaffleData& item) {
  raffleData = item;
  // What is finished counts as open too, so that neither the closed mark nor the promise of a
  // status appears on it.
  bool isRaffle = item.itemType == ItemType::Raffle, isOpen = item.finished || item.IsOpen();
  int has = isRaffle ? item.countUserTickets : item.countPurchased;
  VipStatus status = ShownStatus(item.vipStatuses);
  picture->Show(item.prizeSmallImage);
  title->SetText(InLanguage(item.prizeShortTitle, item.prizeShortTitleEng));
  Price costs = FirstOf(item.purchaseRates);
  bool isFree = IsFree(costs);
  price->Set(costs);
  // Must be settled before ShowDate, which words the date by whether the price is visible.
  price->Host()->SetActive(!item.finished && isOpen && has < 1 && !isFree);
  ShowDate();
  bool opensWithStatus = !isOpen && status != VipStatus::None;
  // An open raffle with 3 tickets says "MarketTickets" with 3; a free one with none says
  // "MarketFree".
  mine->Host()->SetActive(!item.finished && (opensWithStatus || (isOpen && (has > 0 || isFree))));
  mine->SetTerm(opensWithStatus ? "trialSpin_lobbyTile_text_1"
                : has < 1       ? "MarketFree"
                : isRaffle      ? "MarketTickets"
                                : "MarketBought");
  mine->SetParameters({opensWithStatus ? FormatValue(NameOf(status)) : FormatValue(has)});
  closed->SetActive(!isOpen);
  emblem->Host()->SetActive(status != VipStatus::None);
  if (status != VipStatus::None) emblem->SetPictureName(EmblemOf(status));
  isNew->SetActive(isOpen && !item.finished && Contains(item.audiences, "NEW"));
  finished->SetActive(item.finished);
  finished->NeedBelow<Text>(Inactive::Include)->SetTerm(isRaffle ? "MarketFinished" : "MarketSaleOver");
  faded->SetAlpha(item.finished ? 0.55f : isOpen ? 1 : 0.8f);
}

void SmallRaffleView::ShowDate() {
  bool isRaffle = raffleData->itemType == ItemType::Raffle;
  DateTime start = raffleData->startDate;
  bool isAwaited = !isRaffle && start > ServerNowLocal() && !raffleData->finished;
  until->SetActive(isAwaited);
  date->Host()->SetActive(!isAwaited);
  if (isAwaited) return timer->SetDigitalTimer(start);
  bool namesPrice = price->Host()->IsActive();  // below it
  date->SetTerm(isRaffle ? namesPrice ? "MarketDrawOn" : "MarketDrawDay" : namesPrice ? "MarketBuyIt" : "");
  // A start today is told as a time, on other days as day and month.
  date->SetParameters({start.Date() == ServerNowLocal().Date() ? Format(Term("MarketDrawToday"), start.Text("HH:mm"))
                                                               : DayAndMonth(start, "Cut_DateOfMonth")});
}

}  // namespace features::marketplace
