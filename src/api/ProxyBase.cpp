#include "api/ProxyBase.h"

#include "api/DuplicateRequestsManager.h"

namespace api {

void ProxyBase::SendJoined(Request request) const {
  if (auto* joined = GetController<DuplicateRequestsManager>())
    joined->SendRequestWithToken(request);
  else
    Send(std::move(request));
}

}  // namespace api
