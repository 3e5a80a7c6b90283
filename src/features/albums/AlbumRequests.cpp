#include "features/albums/AlbumRequests.h"

namespace features::albums {

Request AlbumRequests::GetAlbumsById(const std::string& serverId) {
  Request request = Make(GET, Key::GetAlbumsById, {serverId});
  request->serverId = serverId;
  return request;
}

}  // namespace features::albums
