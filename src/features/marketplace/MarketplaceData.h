#pragma once
#include <optional>
#include <string>
#include <vector>

#include "core/time/DateTimeExtensions.h"
#include "core/time/ServerClock.h"
#include "features/marketplace/Marketplace.h"
#include "models/balance/MetaMoneyBalanceData.h"

// What the casino says about raffles and products.
namespace features::marketplace {

NAMED_ENUM(ItemType, None = 0, Raffle = 10, Product = 20)
NAMED_ENUM(Visibility, SECRET = 0, ALL = 1, LOCK = 2, HIDDEN = 3)  // HIDDEN: only those whom it is for know of it
NAMED_ENUM(ProductType, None = 0, PHYSICAL = 1, DIGITAL = 2)       // to be fetched somewhere, or a link
NAMED_ENUM(AvailabilityProduct, AVAILABLE = 0, SOLD_OUT = 1)
NAMED_ENUM(StatusHistory, None = 0, IN_DELIVERY = 1, READY_FOR_PICK_UP = 2, RECEIVED = 3, OVERDUE = 4)

std::string StatusTerm(StatusHistory status);   // how a delivery stands; nothing for `None`
ItemType GetItemType(const std::string& word);  // "RAFFLE", "PRODUCT"; a raffle for any other, which is logged
std::optional<Visibility> GetVisibility(const std::string& word);  // nothing for an empty word

// The casino writes in Russian, and mostly in English too.
const std::string& InLanguage(const std::string& russian, const std::string& english);

// All entries are paid together.
using Price = std::vector<ExchangeRate>;
bool IsFree(const Price& price);  // unlike what has no price: that can't be bought
// The one that is offered, with one amount for each currency. Without any, nothing can be bought.
Price FirstOf(const std::vector<Price>& prices);

// Raffles and products, as the list shows them.
struct RaffleData {
  long long id = field("id");
  ItemType itemType = GetItemType(field("itemType"));
  DateTime startDate = DateOf(field("startDate"));  // of the draw, or the sale
  std::vector<std::string> vipStatuses = field("vipStatuses"), audiences = field("audiences");
  std::optional<Visibility> visibility = GetVisibility(field("visibility"));
  std::string prizeShortTitle = field("prizeShortTitle"), prizeShortTitleEng = field("prizeShortTitleEng");
  std::string prizeSmallImage = field("prizeImage");
  std::vector<Price> purchaseRates = field("purchaseRates");
  bool finished = field("finished");
  int countUserTickets = field("countUserTickets"), countPurchased = field("countPurchased");

  bool IsForSale() const;  // to this player
  bool IsOpen() const;     // to him: also what he has a share in, though his status ended since
  bool IsHidden() const;   // from him
};

struct RaffleDetaileData {
  long long id = field("id");
  std::string broadcastUrl = field("broadcastUrl"), prizeImage = field("prizeImage");
  int countParticipants = field("countParticipants"), countTickets = field("countTickets"),
      countUserTickets = field("countUserTickets");
  bool finished = field("finished");
  std::string prizeLongTitle = field("prizeLongTitle"), prizeLongTitleEng = field("prizeLongTitleEng");
  std::string buttonTitle = field("buttonTitle"), buttonTitleEng = field("buttonTitleEng");
  DateTime purchaseTicketEndDate = DateOf(field("purchaseTicketEndDate")),
           startRaffleDate = DateOf(field("startRaffleDate"));
  std::vector<Price> ticketPurchaseRates = field("ticketPurchaseRates");
  int userPurchaseTicketsLimit = field("userPurchaseTicketsLimit", -1);  // below 1: none
  std::vector<int> userTickets = field("userTickets");
  std::vector<std::string> vipStatuses = field("vipStatuses");
  std::string winCode = field("winTicket"), winUserId = field("winUserId");  // empty until it was drawn
  int pollingInterval = field("pollingInterval");                            // seconds; 0: it doesn't change by itself

  std::optional<int> WinTicket() const;  // once it is known
  bool IsWon() const;                    // by this player
  bool SellsTickets() const { return purchaseTicketEndDate > ServerNowLocal(); }
};

struct PickUpPoint {
  int Id = field("id");
  std::string Address = field("address"), AddressEng = field("addressEng"), Schedule = field("schedule"),
              ScheduleEng = field("scheduleEng");
  std::string Map = field("map"), MapDark = field("mapDark"), MapBright = field("mapBright");
  std::string MapYandex = field("mapYandex"), MapGoogle = field("mapGoogle");  // ends of links

  const std::string& Where() const { return InLanguage(Address, AddressEng); }
  const std::string& When() const { return InLanguage(Schedule, ScheduleEng); }
};

struct ProductDetaileData {
  long long id = field("id");
  DateTime purchaseStartDate = DateOf(field("purchaseStartDate"));
  std::string longTitle = field("longTitle"), longTitleEng = field("longTitleEng");
  std::vector<std::string> images = field("images");
  std::vector<Price> purchaseRates = field("purchaseRates");
  long long remainAvailableQuantity = field("remainAvailableQuantity"), totalQuantity = field("totalQuantity");
  long long countPurchased = field("countPurchased"), countReadyForPickUp = field("countReadyForPickUp");
  int pollingInterval = field("pollingInterval");
  std::vector<PickUpPoint> PickUpPoints = field("pickUpPoints");
  AvailabilityProduct availability = field("availability", AvailabilityProduct::AVAILABLE);
  ProductType type = field("type", ProductType::None);

  bool IsSoldOut() const { return availability == AvailabilityProduct::SOLD_OUT; }
};

// What can be had instead of something that is sold out.
struct ShortNextMarketplace {
  long long ID = field("id");
  std::string PrizeImage = field("prizeImage"), PrizeShortTitle = field("prizeShortTitle"),
              PrizeShortTitleEng = field("prizeShortTitleEng");
};

struct HistoryProduct {
  long long Id = field("id");
  std::string ProductName = field("productName"), ProductNameEng = field("productNameEng"),
              IconPrize = field("productImage"), link = field("link");
  int Quantity = field("quantity");
  DateTime PurchaseDate = DateOf(field("purchaseDate"));
  std::optional<DateTime> StorageEndDate = FindTimeSince1970(std::string(field("storageEndDate")));
  std::optional<PickUpPoint> pickUpPoint = maybe("pickUpPoint");
  StatusHistory Status = field("status", StatusHistory::None);
  ProductType productType = field("productType", ProductType::None);
};

// An item that a link or message opens.
struct MarketplaceParamData {
  long long Id = 0;
  ItemType Type = ItemType::Raffle;
  bool ShowsPurchases = false;  // of a product: opens with what the player has bought
};

}  // namespace features::marketplace
