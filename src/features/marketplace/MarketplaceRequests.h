#pragma once
#include "api/requests/Make.h"
#include "core/names/RequestKey.h"
#include "features/marketplace/Marketplace.h"

namespace features::marketplace {

struct PurchaseProductData {
  int pickUpPointId = 0, amount = 0, ticketPurchaseRatesIndex = 0;
  long long idProduct = 0;
};

// Raffles and products.
struct MarketplaceRequests : Builders {
  static Request GetRaffles() { return Make(GET, Key::GetRaffles); }
  static Request GetRafflesID(long long idRaffle) { return MakePart(GET, Key::GetRaffleID, {idRaffle}); }
  static Request GetProductID(long long idProduct) { return MakePart(GET, Key::GetProductID, {idProduct}); }
  static Request GetNearestMarketplaceItem() { return Make(GET, Key::GetNearestMarketplaceItem); }
  static Request GetHistoryMarketplace() { return Make(GET, Key::GetHistoryProductMarketplace); }
  static Request BuyMarketplaceProduct(const PurchaseProductData& data);
  static Request BuyMarketplaceDigitalProduct(const PurchaseProductData& data);
  static Request BuyRaffleTickets(long long idRaffle, long long countTickets, int ticketPurchaseRatesIndex);
  static Request CheckTicketRequests(unsigned long long requestId);
  static Request CheckProductRequests(unsigned long long requestId);
};

}  // namespace features::marketplace
