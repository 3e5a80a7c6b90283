/*
 * Builds the requests that buy products and raffle tickets, and those that ask what became of a
 * purchase. The item's id goes into the path, and the rest of a purchase into its JSON body.
 * Purchases are wrapped in Once, the checks are not.
 */
#include "features/marketplace/MarketplaceRequests.h"

namespace features::marketplace {

Request MarketplaceRequests::BuyMarketplaceProduct(const PurchaseProductData& data) {
  return Once(Make(POST, {"GetProductID", "/api/v2/products/{0}/purchase"}, {data.idProduct},
                   Json::Object({{"pickUpPointId", data.pickUpPointId},
                                 {"amount", data.amount},
                                 {"ticketPurchaseRatesIndex", data.ticketPurchaseRatesIndex}})));
}

// Uses the same path as the other product purchase, but leaves out pickUpPointId, so that a point
// which was set in the data isn't sent.
Request MarketplaceRequests::BuyMarketplaceDigitalProduct(const PurchaseProductData& data) {
  return Once(
      Make(POST, {"GetProductID", "/api/v2/products/{0}/purchase"}, {data.idProduct},
           Json::Object({{"amount", data.amount}, {"ticketPurchaseRatesIndex", data.ticketPurchaseRatesIndex}})));
}

Request MarketplaceRequests::BuyRaffleTickets(long long idRaffle, long long countTickets,
                                              int ticketPurchaseRatesIndex) {
  return Once(
      Make(POST, {"GetRaffleID", "/api/v2/raffles/{0}/tickets/purchase"}, {idRaffle},
           Json::Object({{"countTickets", countTickets}, {"ticketPurchaseRatesIndex", ticketPurchaseRatesIndex}})));
}

Request MarketplaceRequests::CheckTicketRequests(unsigned long long requestId) {
  // Written out as unsigned text, so that an id beyond the signed range keeps its digits.
  return Make(GET, {"GetRaffleID", "/api/v2/raffles/{0}/request"}, {std::to_string(requestId)});
}

Request MarketplaceRequests::CheckProductRequests(unsigned long long requestId) {
  return Make(GET, {"GetProductID", "/api/v2/products/{0}/request"}, {std::to_string(requestId)});
}

}  // namespace features::marketplace
