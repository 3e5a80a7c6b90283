#pragma once
#include "engine/ui/Image.h"

namespace shell {

// A popup whose picture is set by the code that shows it.
class IPicturePopup {
 public:
  virtual ~IPicturePopup() = default;
  virtual void SetSprite(const PicturePtr& picture) = 0;
};

}  // namespace shell
