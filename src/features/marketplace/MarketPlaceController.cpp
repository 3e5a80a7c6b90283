#include "features/marketplace/MarketPlaceController.h"

#include <cstdlib>

#include "api/BalanceSync.h"
#include "api/RecurringRequestsManager.h"
#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "core/RemoteConfig.h"
#include "core/names/PageId.h"
#include "core/names/RemoteConfigParam.h"
#include "core/time/ServerClock.h"
#include "engine/base/Text.h"
#include "features/marketplace/MarketplaceRequests.h"
#include "shell/network/ErrorReaction.h"
#include "shell/network/TellRefusal.h"
#include "shell/popups/ReadyPopups.h"

namespace features::marketplace {
namespace {
const Component::Known<MarketPlaceController> known;
constexpr float maxWaitingTime = 15, longest = 45;   // seconds
constexpr double firstPause = 5, longestPause = 60;  // between two questions about an open purchase
constexpr int mostQuestions = 30;                    // half an hour
constexpr int manyLooks = 4;                         // over a minute, for one that the casino may never have got

Request Details(ItemType type, long long id) {
  return Quietly(type == ItemType::Product ? MarketplaceRequests::GetProductID(id)
                                           : MarketplaceRequests::GetRafflesID(id));
}
Request Decision(ItemType type, unsigned long long requestId) {
  return Quietly(type == ItemType::Product ? MarketplaceRequests::CheckProductRequests(requestId)
                                           : MarketplaceRequests::CheckTicketRequests(requestId));
}
// How many the player has, as the item tells it.
long long CountOf(ItemType type, const Json& item) {
  return item[type == ItemType::Product ? "countPurchased" : "countUserTickets"].Int();
}

void Report(const Purchase& bought) {
  if (bought.type == ItemType::Product && bought.pickUpPoint < 0) return;  // nothing to fetch
  if (bought.type == ItemType::Product)
    return Analytic::Send(
        {"mq_marketplace_buy_product", {{{"ID_Product", bought.id}, {"ID_PickUpPoint", bought.pickUpPoint}}}});
  ExchangeRate first = bought.price.empty() ? Default<ExchangeRate>() : bought.price.front();
  Analytic::Send({"mq_marketplace_buy_raffle_tickets",
                  {{{"ID_Raffle", bought.id},
                    {"amount_ticket", bought.amount},
                    {"amount_metaMoney", first.amount * bought.amount},
                    {"type_metaMoney", first.moneyType},
                    {"first_buy", bought.had == 0}}}});
}

}  // namespace

Json Purchase::Write() const {
  Json rates = Json::List(), numbers = Json::Object();
  for (const ExchangeRate& one : price)
    rates.Add(Json::Object({{"amount", one.amount}, {"type", NameOf(one.moneyType)}}));
  for (const auto& [number, count] : requests) numbers.Set(std::to_string(number), count);
  return Json::Object({{"type", NameOf(type)},
                       {"id", id},
                       {"amount", amount},
                       {"had", had},
                       {"price", rates},
                       {"pickUpPoint", pickUpPoint},
                       {"tickets", tickets},
                       {"requests", numbers},
                       {"since", since},
                       {"counted", counted}});
}

void MarketPlaceController::OnStart() {
  IPlayer::Changed.Subscribe(this, &MarketPlaceController::OnPlayerChanged);
  IPlayer::Current->DemoUpdated.Subscribe(this, [this](bool) { OnPlayer(); });
  messages.Follow([](const std::string& target) {
    auto id = ParseWhole(target);
    if (id) OpenPage(PageId::Marketplace, MarketplaceParamData{*id, ItemType::Raffle});
    return id.has_value();
  });
  OnPlayer();
}

// Nobody else hears what became of his purchases.
void MarketPlaceController::OnPlayerChanged() {
  ++number;
  timeout.Kill();
  current.reset();
  following.Stop();
  asking.LetGo();
  open.clear();
  owned.clear();
}

// He is back, or the client has begun anew.
void MarketPlaceController::OnPlayer() {
  if (IsDemo()) return;
  open.clear();
  for (const Purchase& one : unheard.Left()) Follow(one);
}

// ---- buying

void MarketPlaceController::BuyTicket(const RaffleDetaileData& raffle, long long count) {
  Send({ItemType::Raffle, raffle.id, count, raffle.countUserTickets, FirstOf(raffle.ticketPurchaseRates), -1,
        raffle.userTickets},
       MarketplaceRequests::BuyRaffleTickets(raffle.id, count, 0));
}

void MarketPlaceController::BuyProduct(const ProductDetaileData& product, int pickUpPoint) {
  PurchaseProductData data{pickUpPoint, 1, 0, product.id};
  Send({ItemType::Product, product.id, 1, product.countPurchased, FirstOf(product.purchaseRates), pickUpPoint},
       product.type == ProductType::DIGITAL ? MarketplaceRequests::BuyMarketplaceDigitalProduct(data)
                                            : MarketplaceRequests::BuyMarketplaceProduct(data));
}

void MarketPlaceController::ShowPopupDemo() {
  OpenPage(PageId::GameSelector);
  ShowSignInPopup();
}

// How many the player has of the item shows what became of a purchase whose answer got lost.
void MarketPlaceController::Send(Purchase purchase, Request request) {
  if (IsDemo()) return ShowPopupDemo();
  if (IsBuying() || order.IsUnderway())
    return void(ShowPopup(PopupData::Universal, "MarketStillProcessed", "MarketOneAtATime", {"Close"}));
  Request lookUp = Details(purchase.type, purchase.id);  // quietly: the marketplace tells what became of it
  ++number;
  purchase.had = std::max(purchase.had, owned[{purchase.type, purchase.id}]);
  current = std::move(purchase);
  current->since = ServerNow().ToUnixMs();
  unheard.Keep(*current);
  timeout.Kill();
  timeout = CallLater(this, longest, [this] { End(ItemBackendStatus::Timeout); }, TweenClock::Real);
  Started.Raise(*current);
  auto found = [this](const ReqEvtArgs& item) {
    bool isThere = current && item.IsSuccessResponse() &&
                   CountOf(current->type, item.parsedContent) >= WithOpen(*current) + current->amount;
    End(isThere ? ItemBackendStatus::Success : ItemBackendStatus::Timeout, item.parsedContent);
  };
  order.Send(Quietly(request), [this](const ReqEvtArgs& answer) { OnAnswer(answer, true); }, lookUp, found);
}

// Where purchases take their time, the first answer to a product's only says by which number to ask for it.
void MarketPlaceController::OnAnswer(const ReqEvtArgs& answer, bool isFirst) {
  const Json& success = answer.parsedContent["success"];
  auto requestId = std::strtoull(answer.parsedContent["requestId"].Text().c_str(), nullptr, 10);
  if (!answer.IsDecided()) return End(ItemBackendStatus::Timeout);  // a casino in trouble has refused nothing
  if (!answer.IsSuccessResponse()) {
    if (isFirst && current && ErrorReaction::Find(answer)) current->refusal = answer;
    return End(ItemBackendStatus::Error, answer.parsedContent);
  }
  bool isDecidedLater = isFirst && requestId && current && current->type == ItemType::Product &&
                        Remote<bool>(RemoteConfigParam::AsyncMarketplace);
  if (!success.IsNull() && !isDecidedLater)
    return End(success.Bool() ? ItemBackendStatus::Success : ItemBackendStatus::Error, answer.parsedContent);
  if (requestId) Watch(requestId);
  else End(ItemBackendStatus::Timeout);
}

// The casino decides it later.
void MarketPlaceController::Watch(unsigned long long requestId) {
  auto* polls = GetController<RecurringRequestsManager>();
  if (!polls || !current) return End(ItemBackendStatus::Timeout);
  auto told = [this, mine = number](const ReqEvtArgs& answer) {
    if (mine != number) return;
    OnAnswer(answer, false);
    if (mine != number) SyncBalance();  // decided, and what it costs is paid only now
  };
  auto ended = [this, mine = number] {
    if (mine == number) End(ItemBackendStatus::Timeout);
  };
  unheard.Change(*current, [=](Purchase& one) { one.requests = {{requestId, one.amount}}; });
  Request request = Decision(current->type, requestId);
  request->callback = WhileAlive(this, told);
  polls->SendRecurringRequestsByTimer(request, WhileAlive(this, ended), maxWaitingTime);
}

void MarketPlaceController::End(ItemBackendStatus status, const Json& answer) {
  if (!current) return;
  Purchase ended = *std::exchange(current, {});
  ++number;
  timeout.Kill();
  auto same = FindOpen(ended.type, ended.id);
  if (status == ItemBackendStatus::Success) {
    OnBought(ended);
    if (same != open.end()) unheard.Change(*same, [&](Purchase& one) { one.had += ended.amount; });
  } else if (status == ItemBackendStatus::Timeout) {
    SyncBalance();  // whatever it cost is gone from his balance
    Follow(ended);
  }
  Tell(ended, status, answer);
}

// As long as nobody knows how it ended the phone keeps it.
void MarketPlaceController::Tell(const Purchase& purchase, ItemBackendStatus status, const Json& answer) {
  auto tell = [&] {
    if (purchase.refusal) TellQuietRefusal(*purchase.refusal);
    Ended.Raise(purchase, status, answer);
  };
  if (status == ItemBackendStatus::Timeout) tell();
  else unheard.Tell(purchase, tell);
}

// The phone keeps the purchase until the player has read about it, and tells it again when the client begins anew.
void MarketPlaceController::OnBought(Purchase& purchase) {
  auto& count = owned[{purchase.type, purchase.id}];
  count = std::max(count, purchase.had + purchase.amount);
  if (purchase.counted >= purchase.amount) return;
  Purchase fresh = purchase;
  fresh.amount -= purchase.counted;
  Report(fresh);
  unheard.Change(purchase, [](Purchase& one) { one.counted = one.amount; });
}

// ---- what is open

std::vector<Purchase>::iterator MarketPlaceController::FindOpen(ItemType type, long long id) {
  return std::ranges::find_if(open, [&](const Purchase& one) { return one.type == type && one.id == id; });
}

void MarketPlaceController::Follow(const Purchase& purchase) {
  auto same = FindOpen(purchase.type, purchase.id);
  if (same == open.end()) {
    open.push_back(purchase);
  } else {
    unheard.Change(*same, [&](Purchase& one) {
      one.had = std::min(one.had, purchase.had);
      one.amount += purchase.amount;
      one.counted += purchase.counted;
      one.looks = 0;
      one.requests.insert(purchase.requests.begin(), purchase.requests.end());
    });
    unheard.Forget(purchase);
  }
  following.Stop();
  following = CoFollowOpen();
}

// What he has before a purchase, and all that may still come of earlier ones:
// only more than that shows that it was done.
long long MarketPlaceController::WithOpen(const Purchase& purchase) {
  auto same = FindOpen(purchase.type, purchase.id);
  return same == open.end() ? purchase.had : std::max(purchase.had, same->had + same->amount);
}

// The casino's word for one purchase, which may have come to nothing.
void MarketPlaceController::Decide(ItemType type, long long id, unsigned long long requestId,
                                   const ReqEvtArgs& answer) {
  const Json& success = answer.parsedContent["success"];
  auto found = FindOpen(type, id);
  if (found == open.end() || IsBuying() || !answer.IsDecided() || success.IsNull()) return;
  auto asked = found->requests.find(requestId);
  if (asked == found->requests.end()) return;
  Purchase purchase = *found;
  purchase.amount = asked->second;
  purchase.counted = std::min(purchase.counted, purchase.amount);
  purchase.requests = {*asked};
  unheard.Change(*found, [&](Purchase& rest) {
    rest.requests.erase(requestId);
    rest.amount -= purchase.amount;
    rest.counted -= purchase.counted;
    rest.came = 0;
    if (success.Bool()) rest.had += purchase.amount;
  });
  unheard.Keep(purchase);
  if (success.Bool()) OnBought(purchase);
  if (found->amount <= 0) {
    unheard.Forget(*found);
    open.erase(found);
  }
  SyncBalance();
  Tell(purchase, success.Bool() ? ItemBackendStatus::Success : ItemBackendStatus::Error, answer.parsedContent);
}

void MarketPlaceController::Settle(ItemType type, long long id, const Json& item) {
  auto found = FindOpen(type, id);
  if (found == open.end() || IsBuying()) return;  // another purchase of it would count for this one
  long long came = CountOf(type, item) - found->had;
  if (came <= found->came) return;
  found->came = came;
  found->looks = 0;
  Purchase purchase = *found;
  bool isWhole = came >= purchase.amount;
  if (isWhole) {
    open.erase(found);
    OnBought(purchase);
  }
  SyncBalance();
  Tell(purchase, isWhole ? ItemBackendStatus::Success : ItemBackendStatus::Timeout, item);
}

Routine MarketPlaceController::CoFollowOpen() {
  double pause = firstPause;
  for (int left = mostQuestions; left > 0 && !open.empty(); --left) {
    co_await RealSeconds(pause);
    pause = std::min(longestPause, pause * 2);
    for (const Purchase& one : std::vector(open)) {
      for (const auto& [requestId, amount] : one.requests) {
        asking.Ask(Decision(one.type, requestId),
                   [this, type = one.type, id = one.id, requestId](const ReqEvtArgs& answer) {
                     Decide(type, id, requestId, answer);
                   });
        co_await Until([this] { return !asking.IsUnderway(); });
      }
      asking.Ask(Details(one.type, one.id),
                 [this, one, left](const ReqEvtArgs& item) { OnLook(one, item, left == 1); });
      co_await Until([this] { return !asking.IsUnderway(); });
    }
  }
}

// What has no number to ask by, and doesn't show, never got to the casino. Of the others nobody knows in the end; where
// he looks at the item himself it may still be told.
void MarketPlaceController::OnLook(const Purchase& purchase, const ReqEvtArgs& item, bool isLast) {
  if (item.IsSuccessResponse()) Settle(purchase.type, purchase.id, item.parsedContent);
  auto found = FindOpen(purchase.type, purchase.id);
  if (found == open.end() || IsBuying() || !item.IsDecided()) return;
  bool isLost = found->requests.empty() && item.IsSuccessResponse() && ++found->looks >= manyLooks;
  if (isLost && found->came) {  // of several purchases these are all
    unheard.Change(*found, [](Purchase& one) { one.amount = std::exchange(one.came, 0); });
    Settle(purchase.type, purchase.id, item.parsedContent);
  } else if (isLost) {
    Purchase ended = *found;
    open.erase(found);
    SyncBalance();
    Tell(ended, ItemBackendStatus::Error);
  } else if (isLast) {
    unheard.Tell(*found, [] { ShowPopup(PopupData::Universal, "MarketStillProcessed", "MarketUndecided", {"Close"}); });
  }
}

}  // namespace features::marketplace
