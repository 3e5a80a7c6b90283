#include "api/RequestInfo.h"

#include "api/RequestsSubDomains.h"

namespace api {

RequestInfo::RequestInfo(TypeRequest type, RequestKey key, Json body)
    : RequestInfo(type, key, RequestsSubDomains::GetSubDomain(key), std::move(body)) {}

RequestInfo::RequestInfo(TypeRequest type, RequestKey key, std::string subUrl, Json body)
    : type(type), key(key), subUrl(std::move(subUrl)), body(std::move(body)) {}

std::string RequestInfo::ToString() const { return "type " + NameOf(type) + " key " + NameOf(key); }

}  // namespace api
