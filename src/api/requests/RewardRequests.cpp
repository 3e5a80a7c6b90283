/*
 * Builds the album request and keeps the server id on it besides the path step.
 */
#include "api/requests/RewardRequests.h"

#include "core/names/RequestKey.h"

namespace api {
Request RewardRequests::GetAlbumsById(const std::string& serverId) {
  Request request = Make(GET, Key::GetAlbumsById, {serverId});
  request->serverId = serverId;
  return request;
}

}  // namespace api
