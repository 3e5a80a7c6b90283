#include "features/albums/AlbumRequests.h"

namespace features::albums {

Request AlbumRequests::GetAlbumsById(const std::string& serverId) {
  return Make(GET, {"GetAlbumsById", "/api/v2/slots/collections/{0}"}, {serverId});
}

}  // namespace features::albums
