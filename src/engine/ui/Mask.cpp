/*
 * Works out what masks cut to: either a rectangle widened by its padding, or a picture taken from
 * the Image on the same object. An image that is more than a plain rectangle is painted into a
 * target, which is kept until its look or its size in pixels changes. Call Cut only while Shape
 * returns an image.
 */
#include "engine/ui/Mask.h"

#include "engine/draw/Target.h"
#include "engine/ui/Image.h"

namespace engine {
namespace {
const Component::Known<RectMask> rectMask;
const Component::Known<PictureMask> pictureMask;
}  // namespace

Area RectMask::Clip() const {
  Area area = Host()->LocalArea();
  // With 10 left and 5 right, a width of 100 becomes 115 and begins 10 further left.
  area.min -= {padding.left, padding.bottom};
  area.size += {padding.left + padding.right, padding.top + padding.bottom};
  return area;
}

Image* PictureMask::Shape() const {
  Image* image = Get<Image>();
  return image && image->IsActive() && IsActive() ? image : nullptr;
}

PicturePtr PictureMask::Cut(Painter& painter, Area area, float pixelsPerUnit) {
  Image* shape = Shape();
  bool plain = shape->GetKind() == Image::Kind::Plain && shape->GetRadius() <= 0;
  if (plain) return shape->GetPicture();
  Vec2 size = area.size * pixelsPerUnit;
  std::tuple wanted{shape->GetPicture(), static_cast<int>(shape->GetKind()), shape->GetRadius(), shape->GetFill(),
                    size};
  if (!drawn || drawnAs != wanted) {
    drawnAs = wanted;
    drawn = std::make_shared<Target>(static_cast<int>(std::ceil(size.x)), static_cast<int>(std::ceil(size.y)),
                                     1 / pixelsPerUnit);
    painter.Begin(*drawn);
    // The move comes first and brings the area's corner to zero.
    painter.matrix = Matrix::Scale(drawn->Size() / area.size) * Matrix::Move(-area.min);
    shape->Paint(painter, area);
    painter.End();
  }
  return drawn->AsPicture();
}

}  // namespace engine
