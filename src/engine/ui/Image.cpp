/*
 * Draws a picture or a plain plate in the object's rectangle. Paint first settles where the
 * picture stands and what is cut off, then PaintIn picks the painter's call by kind, fill and
 * radius. Covers uses the same PictureArea, so touches match what is drawn.
 */
#include "engine/ui/Image.h"

namespace engine {
namespace {
const Component::Known<Image> known;
}

Image::Image() {
  std::string name = field("picture");
  if (!name.empty()) picture = Picture::Find(name);
  filling.way = field("way", Filling::Way::Horizontal);
  // The default depends on the way, so the way must be read first.
  filling.origin =
      field("origin", filling.way == Filling::Way::Horizontal ? Filling::Origin::Left : Filling::Origin::Bottom);
  filling.clockwise = field("clockwise", true);
  filling.amount = field("fill", 1.0f);
}

void Image::SetPicture(PicturePtr value) {
  if (picture == value) return;
  picture = std::move(value);
  Redraw();
  // The size hint comes from the picture, so the layout has to be worked out again.
  layout::Mark(Host());
}

void Image::SetPictureName(std::string_view name) { SetPicture(name.empty() ? nullptr : Picture::Find(name)); }

Image::Kind Image::GetKind() const {
  if (kind != Kind::Auto) return kind;
  // Only an automatic kind gives way to the fill; a kind set in data is kept whatever the amount.
  if (filling.amount < 1) return Kind::Filled;
  return picture && picture->Border() != Insets{} ? Kind::Sliced : Kind::Plain;
}

void Image::SetGradient(Color top, Color bottom, bool runsAcross) {
  across = runsAcross;
  Change(gradient, {top, bottom});
}

// For a 200 x 100 area and a 100 x 100 picture the factors are 2 and 1. Preserving the aspect
// takes the smaller and gives 100 x 100, covering takes the larger and gives 200 x 200. The pivot
// shares out the difference: at 0.5 the picture starts at x 50, or at y -50 when it covers.
Area Image::PictureArea(Area area) const {
  if ((!preserveAspect && !cover) || !picture) return area;
  Vec2 size = picture->Size();
  if (size.x <= 0 || size.y <= 0) return area;
  auto [less, more] = std::minmax({area.size.x / size.x, area.size.y / size.y});
  Vec2 fitted = size * (cover ? more : less);
  return {area.min + (area.size - fitted) * Host()->Rect().pivot, fitted};
}

void Image::Paint(Painter& painter, Area area) {
  bool cut = cover && picture;
  if (cut && radius > 0) {  // its corners are those of the rectangle, not of what reaches beyond
    Area whole = PictureArea(area);
    Vec2 scale = picture->Size() / whole.size;
    // Asks for just the part of the picture that shows, in its own pixels. In the covering example
    // above the scale is 0.5, so the part starts at (0, 25) and measures 100 x 50.
    return painter.DrawRounded(picture->Part({(area.min - whole.min) * scale, area.size * scale}), area, radius);
  }
  if (cut) painter.PushClip(area);
  PaintIn(painter, PictureArea(area));
  if (cut) painter.PopClip();
}

void Image::PaintIn(Painter& painter, Area area) const {
  Corners colors;
  if (gradient.size() >= 2)
    colors = across ? Corners::Across(gradient[0], gradient[1]) : Corners::Down(gradient[0], gradient[1]);
  Kind way = GetKind();
  if (way == Kind::Filled && (picture || filling.way == Filling::Way::Radial)) {
    // A radial filling is cut out of a picture, so a plate without one borrows this bitmap.
    static const PicturePtr plain = Picture::FromBitmap("plain", Bitmap(4, 4, Color{}));
    return painter.DrawFilled(picture ? picture : plain, area, filling, colors);
  }
  if (way == Kind::Filled) {  // a bar without a picture keeps its round ends
    Vec2 shown = filling.way == Filling::Way::Horizontal ? Vec2{filling.amount, 1} : Vec2{1, filling.amount};
    bool atEnd = filling.origin == Filling::Origin::Right || filling.origin == Filling::Origin::Top;
    // A bar 200 wide with a fill of 0.25 from the right starts at 150 and is 50 wide.
    area = {area.min + (atEnd ? area.size * (Vec2{1, 1} - shown) : Vec2{}), area.size * shown};
  }
  if (!picture) return radius > 0 ? painter.FillRounded(area, radius, colors) : painter.Fill(area, colors);
  if (way == Kind::Sliced) return painter.DrawSliced(picture, area, colors, pixelScale);
  if (way == Kind::Tiled) return painter.DrawTiled(picture, area, colors, pixelScale);
  if (radius > 0) return painter.DrawRounded(picture, area, radius, colors);
  painter.Draw(picture, area, colors);
}

bool Image::Covers(Vec2 place) const {
  if (alphaTouch <= 0 || !picture) return true;
  Area area = PictureArea(Host()->LocalArea());
  // The margins that preserveAspect leaves free aren't touched, and the division happens only for
  // places inside the picture.
  return area.Contains(place) && picture->AlphaAt((place - area.min) / area.size) >= alphaTouch;
}

SizeHint Image::GetSizeHint(Axis axis) const {
  if (!picture) return {0, 0, -1};
  Insets border = picture->Border();
  bool sliced = GetKind() == Kind::Sliced;
  // The middle of a sliced picture stretches, so only its borders ask for room.
  Vec2 size = sliced ? Vec2{border.left + border.right, border.top + border.bottom} : picture->Size();
  return {0, axis == Axis::Horizontal ? size.x : size.y, -1};
}

}  // namespace engine
