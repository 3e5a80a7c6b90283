/*
 * Declares the marketplace builders and the plain data that both product purchases take. None of
 * them sends anything: each returns a request that carries the token and the optional handler.
 */
#pragma once
#include "api/RequestInfo.h"

namespace api {

// Everything starts at 0 and the builders check nothing, so a field left unset is sent as 0.
struct PurchaseProductData {
  // The pick-up point is read only by BuyMarketplaceProduct; the other two are read by both
  // product purchases.
  int pickUpPointId = 0, amount = 0, ticketPurchaseRatesIndex = 0;
  long long idProduct = 0;
};

// Raffles and products.
struct MarketplaceRequests {
  static Request GetRaffles(const std::string& token, AnswerHandler callback = {});
  static Request GetRafflesID(const std::string& token, long long idRaffle, AnswerHandler callback = {});
  static Request GetProductID(const std::string& token, long long idProduct, AnswerHandler callback = {});
  static Request GetNearestMarketplaceItem(const std::string& token, AnswerHandler callback = {});
  static Request GetHistoryMarketplace(const std::string& token, AnswerHandler callback = {});
  static Request BuyMarketplaceProduct(const std::string& token, const PurchaseProductData& data,
                                       AnswerHandler callback = {});
  static Request BuyMarketplaceDigitalProduct(const std::string& token, const PurchaseProductData& data,
                                              AnswerHandler callback = {});
  static Request BuyRaffleTickets(const std::string& token, long long idRaffle, long long countTickets,
                                  int ticketPurchaseRatesIndex, AnswerHandler callback = {});
  // Takes the id of a request, which is unsigned, unlike the signed ids of raffles and products.
  static Request CheckTicketRequests(const std::string& token, unsigned long long requestId,
                                     AnswerHandler callback = {});
  static Request CheckProductRequests(const std::string& token, unsigned long long requestId,
                                      AnswerHandler callback = {});
};

}  // namespace api
