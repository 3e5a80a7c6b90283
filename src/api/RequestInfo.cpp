#include "api/RequestInfo.h"

#include "core/market/InfoMQContainer.h"

namespace api {

std::string_view Route::Here() const {
  return InfoMQContainer::Instance().GetCurrentCountry() == Country::Nigeria ? nigeria : path;
}

std::string RequestInfo::ToString() const { return "type " + NameOf(type) + " key " + route; }

}  // namespace api
