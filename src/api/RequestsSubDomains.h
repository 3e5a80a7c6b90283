#pragma once
#include "core/names/Country.h"
#include "core/Names.h"

namespace api {

// The path of each request below the servers' address. Some differ by market. A key without a path gives an empty text
// and an error line.
class RequestsSubDomains {
 public:
  static std::string GetSubDomain(RequestKey key);
  static bool Has(RequestKey key);                                         // not every market has everything
  static void UseMarket(Country country);                                  // the build's own until then
};

}  // namespace api
