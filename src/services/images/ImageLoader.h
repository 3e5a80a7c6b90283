#pragma once
#include <functional>
#include <string>

#include "engine/draw/Picture.h"
#include "engine/scene/World.h"

namespace engine {
class Image;
}

namespace services {

// Pictures that servers name by their address. Each is downloaded once and kept as a file; whoever asks meanwhile waits
// for the same download. Only what could be read as a picture is kept.
class ImageLoader {
 public:
  // `done` comes on a later frame, unless the owner is gone by then: with the picture, or with nothing after a failure.
  static void Load(Owner* owner, const std::string& imageUrl, std::function<void(PicturePtr)> done);

  // Straight into an image, which keeps what it shows when nothing comes. Without one the picture is only kept.
  static void GetSpriteForImage(Owner* owner, const std::string& imageUrl, Image* imageResult,
                                std::function<void()> onFinishLoad = {},
                                std::function<void()> onIconDownloadError = {});

  // For lists: the picture comes with the index it was asked under.
  static void GetSprite(Owner* owner, const std::string& imageUrl, int index,
                        std::function<void(PicturePtr, int)> onFinishLoad,
                        std::function<void()> onIconDownloadError = {});
};

}  // namespace services
