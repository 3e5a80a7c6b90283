#include "engine/ui/Mask.h"

#include "engine/ui/Image.h"

namespace engine {
namespace {
const Component::Known<RectMask> rectMask("RectMask");
const Component::Known<PictureMask> pictureMask("PictureMask");
}  // namespace

Area RectMask::Clip() const {
  Area area = Host()->LocalArea();
  area.min -= {padding.left, padding.bottom};
  area.size += {padding.left + padding.right, padding.top + padding.bottom};
  return area;
}

Image* PictureMask::Shape() const {
  Image* image = Get<Image>();
  return image && image->IsActive() && IsActive() ? image : nullptr;
}

}  // namespace engine
