#pragma once
#include "engine/ui/Image.h"

namespace shell {

// A popup that takes a picture from whoever shows it.
class IPicturePopup {
 public:
  virtual ~IPicturePopup() = default;
  virtual void SetSprite(const PicturePtr& picture) = 0;
};

}  // namespace shell
