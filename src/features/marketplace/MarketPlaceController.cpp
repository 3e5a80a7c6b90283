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
#include "engine/base/Text.h"
#include "features/marketplace/MarketplaceRequests.h"
#include "shell/network/ErrorReaction.h"
#include "shell/popups/ReadyPopups.h"

namespace features::marketplace {
namespace {
const Component::Known<MarketPlaceController> known;
constexpr float maxWaitingTime = 15, longest = 45;  // seconds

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

void MarketPlaceController::OnStart() {
  IPlayer::Changed.Subscribe(this, &MarketPlaceController::Forget);
  messages.Follow([](const std::string& target) {
    auto id = ParseWhole(target);
    if (id) OpenPage(PageId::Marketplace, MarketplaceParamData{*id, ItemType::Raffle});
    return id.has_value();
  });
}

void MarketPlaceController::Forget() {
  ++number;
  timeout.Kill();
  current.reset();
}

// ---- buying

void MarketPlaceController::BuyTicket(const RaffleDetaileData& raffle, long long count) {
  Send({ItemType::Raffle, raffle.id, count, raffle.countUserTickets, FirstOf(raffle.ticketPurchaseRates), -1,
        raffle.userTickets},
       MarketplaceRequests::BuyRaffleTickets(raffle.id, count, 0), MarketplaceRequests::GetRafflesID(raffle.id),
       "countUserTickets");
}

void MarketPlaceController::BuyProduct(const ProductDetaileData& product, int pickUpPoint) {
  PurchaseProductData data{pickUpPoint, 1, 0, product.id};
  Send({ItemType::Product, product.id, 1, product.countPurchased, FirstOf(product.purchaseRates), pickUpPoint},
       product.type == ProductType::DIGITAL ? MarketplaceRequests::BuyMarketplaceDigitalProduct(data)
                                            : MarketplaceRequests::BuyMarketplaceProduct(data),
       MarketplaceRequests::GetProductID(product.id), "countPurchased");
}

void MarketPlaceController::ShowPopupDemo() {
  OpenPage(PageId::GameSelector);
  ShowSignInPopup();
}

// `count`: where the item tells how many the player has. That shows what became of a purchase whose answer got lost.
void MarketPlaceController::Send(Purchase purchase, Request request, Request lookUp, const char* count) {
  if (IsDemo()) return ShowPopupDemo();
  if (IsBuying() || order.IsUnderway())
    return void(ShowPopup(PopupData::Universal, "MarketStillProcessed", "MarketOneAtATime", {"Close"}));
  lookUp->isQuiet = true;  // the marketplace tells what became of it
  ++number;
  current = std::move(purchase);
  timeout.Kill();
  timeout = CallLater(this, longest, [this] { End(ItemBackendStatus::Timeout); }, TweenClock::Real);
  Started.Raise(*current);
  auto found = [this, count](const ReqEvtArgs& item) {
    bool isThere =
        current && item.IsSuccessResponse() && item.parsedContent[count].Int() >= current->had + current->amount;
    End(isThere ? ItemBackendStatus::Success : ItemBackendStatus::Timeout, item.parsedContent);
  };
  order.Send(request, [this](const ReqEvtArgs& answer) { OnAnswer(answer, true); }, lookUp, found);
}

// Where purchases take their time, the first answer to a product's only says by which number to ask for it.
void MarketPlaceController::OnAnswer(const ReqEvtArgs& answer, bool isFirst) {
  const Json& success = answer.parsedContent["success"];
  auto requestId = std::strtoull(answer.parsedContent["requestId"].Text().c_str(), nullptr, 10);
  if (!answer.IsDecided()) return End(ItemBackendStatus::Timeout);  // a casino in trouble has refused nothing
  if (!answer.IsSuccessResponse()) {
    if (current) current->wasExplained = isFirst && shell::ErrorReaction::Find(answer);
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
    if (mine == number) OnAnswer(answer, false);
  };
  auto ended = [this, mine = number] {
    if (mine == number) End(ItemBackendStatus::Timeout);
  };
  Request request = Quietly(current->type == ItemType::Product ? MarketplaceRequests::CheckProductRequests(requestId)
                                                               : MarketplaceRequests::CheckTicketRequests(requestId));
  request->callback = WhileAlive(this, told);
  polls->SendRecurringRequestsByTimer(request, WhileAlive(this, ended), maxWaitingTime);
}

void MarketPlaceController::End(ItemBackendStatus status, const Json& answer) {
  if (!current) return;
  Purchase ended = *std::exchange(current, {});
  ++number;
  timeout.Kill();
  if (status == ItemBackendStatus::Success) Report(ended);
  if (status == ItemBackendStatus::Timeout) SyncBalance();  // whatever it cost is gone from his balance
  Ended.Raise(ended, status, answer);
}

}  // namespace features::marketplace
