#pragma once
#include "api/requests/Make.h"
#include "core/names/RequestKey.h"
#include "features/albums/Albums.h"

namespace features::albums {

// The albums of games.
struct AlbumRequests : Builders {
  static Request GetAlbums() { return Make(GET, Key::GetAlbums); }
  static Request GetAlbumsById(const std::string& serverId);
};

}  // namespace features::albums
