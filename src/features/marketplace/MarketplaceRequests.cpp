#include "features/marketplace/MarketplaceRequests.h"

namespace features::marketplace {

Request MarketplaceRequests::BuyMarketplaceProduct(const PurchaseProductData& data) {
  return Once(Make(POST, Key::GetProductID, {data.idProduct, "purchase"},
                   Json::Object({{"pickUpPointId", data.pickUpPointId},
                                 {"amount", data.amount},
                                 {"ticketPurchaseRatesIndex", data.ticketPurchaseRatesIndex}})));
}

Request MarketplaceRequests::BuyMarketplaceDigitalProduct(const PurchaseProductData& data) {
  return Once(
      Make(POST, Key::GetProductID, {data.idProduct, "purchase"},
           Json::Object({{"amount", data.amount}, {"ticketPurchaseRatesIndex", data.ticketPurchaseRatesIndex}})));
}

Request MarketplaceRequests::BuyRaffleTickets(long long idRaffle, long long countTickets,
                                              int ticketPurchaseRatesIndex) {
  return Once(
      Make(POST, Key::GetRaffleID, {idRaffle, "tickets", "purchase"},
           Json::Object({{"countTickets", countTickets}, {"ticketPurchaseRatesIndex", ticketPurchaseRatesIndex}})));
}

Request MarketplaceRequests::CheckTicketRequests(unsigned long long requestId) {
  return Make(GET, Key::GetRaffleID, {requestId, "request"});
}

Request MarketplaceRequests::CheckProductRequests(unsigned long long requestId) {
  return Make(GET, Key::GetProductID, {requestId, "request"});
}

}  // namespace features::marketplace
