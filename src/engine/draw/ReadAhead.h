#pragma once

namespace engine {

bool PicturesAreComing();  // some are being read beside the frames: what opens now would wait for them

}  // namespace engine
