#include "api/RequestInfo.h"

#include "api/RequestsSubDomains.h"

namespace api {

RequestInfo::RequestInfo(TypeRequest type, RequestKey key, std::string token, AnswerHandler callback, Json body)
    : RequestInfo(type, key, RequestsSubDomains::GetSubDomain(key), std::move(token), std::move(callback),
                  std::move(body)) {}

RequestInfo::RequestInfo(TypeRequest type, RequestKey key, std::string subUrl, std::string token,
                         AnswerHandler callback, Json body)
    : type(type),
      key(key),
      subUrl(std::move(subUrl)),
      token(std::move(token)),
      body(std::move(body)),
      callback(std::move(callback)) {}

std::string RequestInfo::ToString() const { return "type " + NameOf(type) + " key " + NameOf(key); }

}  // namespace api
