#include "engine/draw/Painter.h"

#include <gtest/gtest.h>

#include "engine/base/Home.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Target.h"

using namespace engine;

namespace {

// A picture of four colours: red above, green below on the left; blue above, white below on the right.
PicturePtr Quarters(int side = 8) {
  Bitmap bitmap(side, side);
  for (int y = 0; y < side; y++)
    for (int x = 0; x < side; x++)
      bitmap.Set(x, y, x < side / 2 ? (y < side / 2 ? Color{1, 0, 0} : Color{0, 1, 0}) : y < side / 2 ? Color{0, 0, 1} : Color{});
  return Picture::FromBitmap("quarters", bitmap, 1);
}

// Colours at places, y upwards, as the bitmap says them.
std::string At(const Bitmap& bitmap, float x, float y) {
  return bitmap.ColorAt(static_cast<int>(x), bitmap.height - 1 - static_cast<int>(y)).Text();
}

}  // namespace

TEST(Draw, PutsPicturesUprightWithinClips) {
  Screen screen(100, 60);
  Painter painter;
  painter.Begin(screen);
  painter.matrix = Matrix::Scale({2, 2});
  painter.Draw(Quarters(), {{5, 5}, {20, 20}});
  painter.PushClip({{30, 0}, {10, 10}});
  painter.PushClip({{35, 0}, {20, 20}});
  painter.Fill({{0, 0}, {50, 30}}, Color{1, 1, 0});
  painter.PopClip();
  painter.PopClip();
  painter.End();
  Bitmap seen = screen.Read();
  seen.Save(BuildFolder() / "draw-first.png");
  EXPECT_EQ(At(seen, 12, 12), "#00FF00FF");
  EXPECT_EQ(At(seen, 12, 48), "#FF0000FF");
  EXPECT_EQ(At(seen, 48, 48), "#0000FFFF");
  EXPECT_EQ(At(seen, 48, 12), "#FFFFFFFF");
  EXPECT_EQ(At(seen, 75, 10), "#FFFF00FF");
  for (Vec2 outside : {Vec2{65, 10}, Vec2{82, 10}, Vec2{75, 21}, Vec2{8, 12}}) EXPECT_EQ(At(seen, outside.x, outside.y), "#000000FF");
}
