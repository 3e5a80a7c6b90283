/*
 * Gathers the requests for raffles and products: reading them, buying them and asking how a
 * purchase stands. Simple reads are built here in place, while purchases and checks are built in
 * the source file.
 */
#pragma once
#include "api/requests/Make.h"
#include "features/marketplace/Marketplace.h"

namespace features::marketplace {

// Fields that aren't set are sent as 0, so idProduct and amount must be filled before a purchase;
// pickUpPointId counts only for BuyMarketplaceProduct.
struct PurchaseProductData {
  int pickUpPointId = 0, amount = 0, ticketPurchaseRatesIndex = 0;
  long long idProduct = 0;
};

// Raffles and products.
struct MarketplaceRequests {
  static Request GetRaffles() { return Make(GET, {"GetRaffles", "/api/v2/marketplace"}); }
  static Request GetRafflesID(long long idRaffle) {
    return Make(GET, {"GetRaffleID", "/api/v2/raffles/{0}"}, {idRaffle});
  }
  static Request GetProductID(long long idProduct) {
    return Make(GET, {"GetProductID", "/api/v2/products/{0}"}, {idProduct});
  }
  static Request GetNearestMarketplaceItem() {
    return Make(GET, {"GetNearestMarketplaceItem", "/api/v2/marketplace/nearestItems"});
  }
  static Request GetHistoryMarketplace() {
    return Make(GET, {"GetHistoryProductMarketplace", "/api/v2/products/history"});
  }
  static Request BuyMarketplaceProduct(const PurchaseProductData& data);
  static Request BuyMarketplaceDigitalProduct(const PurchaseProductData& data);
  static Request BuyRaffleTickets(long long idRaffle, long long countTickets, int ticketPurchaseRatesIndex);
  static Request CheckTicketRequests(unsigned long long requestId);
  static Request CheckProductRequests(unsigned long long requestId);
};

}  // namespace features::marketplace
