#pragma once
#include <string>

#include "api/requests/Make.h"
#include "features/albums/Albums.h"

namespace features::albums {

// The albums of games.
struct AlbumRequests {
  static Request GetAlbums() { return Make(GET, {"GetAlbums", "/api/v2/slots/collections"}); }
  static Request GetAlbumsById(const std::string& serverId);
};

}  // namespace features::albums
