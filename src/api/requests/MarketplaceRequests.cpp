/*
 * Builds the requests for raffles and marketplace products. Lists and single items are plain
 * reads, while the three purchases are posts wrapped in Once. Purchases and the checks on them
 * reuse the key of the single item and differ from it by the steps they add, so changing the
 * raffle or product key moves all of these together.
 */
#include "api/requests/MarketplaceRequests.h"

#include "api/requests/Make.h"

namespace api {

Request MarketplaceRequests::GetRaffles(const std::string& token, AnswerHandler callback) {
  return Make(GET, Key::GetRaffles, token, callback);
}

Request MarketplaceRequests::GetRafflesID(const std::string& token, long long idRaffle, AnswerHandler callback) {
  return MakePart(GET, Key::GetRaffleID, {idRaffle}, token, callback);
}

Request MarketplaceRequests::GetProductID(const std::string& token, long long idProduct, AnswerHandler callback) {
  return MakePart(GET, Key::GetProductID, {idProduct}, token, callback);
}

Request MarketplaceRequests::GetNearestMarketplaceItem(const std::string& token, AnswerHandler callback) {
  return Make(GET, Key::GetNearestMarketplaceItem, token, callback);
}

Request MarketplaceRequests::GetHistoryMarketplace(const std::string& token, AnswerHandler callback) {
  return Make(GET, Key::GetHistoryProductMarketplace, token, callback);
}

// The product id goes into the path and not into the body: product 42 gives the steps 42 and
// "purchase".
Request MarketplaceRequests::BuyMarketplaceProduct(const std::string& token, const PurchaseProductData& data,
                                                   AnswerHandler callback) {
  return Once(Make(POST, Key::GetProductID, {data.idProduct, "purchase"}, token, callback,
                   Json::Object({{"pickUpPointId", data.pickUpPointId},
                                 {"amount", data.amount},
                                 {"ticketPurchaseRatesIndex", data.ticketPurchaseRatesIndex}})));
}

// Same key and steps as the other product purchase, but the body has no pick-up point, so
// data.pickUpPointId is ignored here.
Request MarketplaceRequests::BuyMarketplaceDigitalProduct(const std::string& token, const PurchaseProductData& data,
                                                          AnswerHandler callback) {
  return Once(
      Make(POST, Key::GetProductID, {data.idProduct, "purchase"}, token, callback,
           Json::Object({{"amount", data.amount}, {"ticketPurchaseRatesIndex", data.ticketPurchaseRatesIndex}})));
}

// The raffle id and two fixed words form the steps; only the count and the rate index are in the
// body.
Request MarketplaceRequests::BuyRaffleTickets(const std::string& token, long long idRaffle, long long countTickets,
                                              int ticketPurchaseRatesIndex, AnswerHandler callback) {
  return Once(
      Make(POST, Key::GetRaffleID, {idRaffle, "tickets", "purchase"}, token, callback,
           Json::Object({{"countTickets", countTickets}, {"ticketPurchaseRatesIndex", ticketPurchaseRatesIndex}})));
}

// The number is the id of a ticket request, not of a raffle, even though it goes with the raffle
// key. The last step, "request", tells the two apart.
Request MarketplaceRequests::CheckTicketRequests(const std::string& token, unsigned long long requestId,
                                                 AnswerHandler callback) {
  return Make(GET, Key::GetRaffleID, {requestId, "request"}, token, callback);
}

Request MarketplaceRequests::CheckProductRequests(const std::string& token, unsigned long long requestId,
                                                  AnswerHandler callback) {
  return Make(GET, Key::GetProductID, {requestId, "request"}, token, callback);
}

}  // namespace api
