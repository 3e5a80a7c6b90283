/*
 * Draws small scenes, reads the pixels back and compares them with what should be there. The Draw
 * fixture owns a screen of 200 by 100 pixels and a painter; Show() runs one whole frame and keeps
 * its pixels in seen, and At() turns places in it into letters, so that an expectation reads like
 * "grbw". Where letters are too coarse, the tests compare colours with a tolerance. Others look at
 * what lies behind the picture: texture pages, pictures read beside the frames, and frames in
 * which nothing changed.
 */
#include <random>
#include <tuple>

#include "engine/draw/Painter.h"

#include <gtest/gtest.h>

#include "engine/base/Home.h"
#include "engine/base/Log.h"
#include "engine/data/Assets.h"
#include "engine/draw/Atlas.h"
#include "engine/draw/PictureData.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Target.h"
#include "engine/draw/TextLayout.h"
#include "support/LogEar.h"

using namespace engine;

namespace {

const Color red{1, 0, 0}, green{0, 1, 0}, blue{0, 0, 1}, white{};

// Red and blue above, green and white below.
Bitmap Quarters(int side) {
  Bitmap bitmap(side, side);
  for (int y = 0; y < side; y++)
    for (int x = 0; x < side; x++)
      bitmap.Set(x, y, x < side / 2 ? (y < side / 2 ? red : green) : y < side / 2 ? blue : white);
  return bitmap;
}

// Software rounds colours differently where only a part of the screen, or a copy, is drawn.
int WorstDifference(const Bitmap& a, const Bitmap& b) {
  int worst = 0;
  // Counts by the pixels of a, so b has to be at least as large.
  for (size_t i = 0; i < a.pixels.size(); ++i) worst = std::max(worst, std::abs(a.pixels[i] - b.pixels[i]));
  return worst;
}

// Each test gets a new screen and painter, but all frames within one test share them, along with
// whatever the painter keeps from frame to frame.
struct Draw : testing::Test {
  Screen screen{200, 100};
  Painter painter;
  Bitmap seen;

  // The pixels are read after End(), when the frame is finished. The PNG bears the name of the
  // test, so the last frame of a test replaces those before it.
  void Show(const std::function<void()>& draw) {
    painter.Begin(screen);
    draw();
    painter.End();
    seen = screen.Read();
    seen.Save(BuildFolder() / "drawn" /
              (std::string(testing::UnitTest::GetInstance()->current_test_info()->name()) + ".png"));
  }

  // The letter of the colour at a place, y upwards; "." is the black behind, "?" something between.
  char At(float x, float y) const {
    // Bitmaps count their rows from the top: y = 12 on a screen 100 high is row 87. Six digits are
    // compared, so alpha plays no part.
    std::string text = seen.ColorAt(static_cast<int>(x), seen.height - 1 - static_cast<int>(y)).Text().substr(1, 6);
    for (auto [name, letter] :
         {std::pair("000000", '.'), {"FF0000", 'r'}, {"00FF00", 'g'}, {"0000FF", 'b'}, {"FFFFFF", 'w'}})
      if (text == name) return letter;
    return '?';
  }
  std::string At(std::initializer_list<Vec2> places) const {
    std::string letters;
    for (Vec2 place : places) letters += At(place.x, place.y);
    return letters;
  }
};

}  // namespace

TEST_F(Draw, PutsPicturesPortraitWithinClips) {
  auto quarters = Picture::FromBitmap("quarters", Quarters(8), 1);
  Show([&] {
    // Two pixels to a unit: the picture at {5, 5}, 20 wide, covers the pixels from 10 to 50, and
    // {8, 12} lies just outside it.
    painter.matrix = Matrix::Scale({2, 2});
    painter.Draw(quarters, {{5, 5}, {20, 20}});
    painter.PushClip({{30, 0}, {10, 10}});
    // Clips narrow one another: 60 to 80 and 70 to 110 leave the pixels from 70 to 80.
    painter.PushClip({{35, 0}, {20, 20}});
    painter.Fill({{0, 0}, {50, 30}}, red);
    // Without an area it lifts the clips around it until it is popped, so the green box far
    // outside them appears.
    painter.PushClip();
    painter.Fill({{60, 0}, {5, 5}}, green);
    painter.PopClip();
    painter.PopClip();
    painter.PopClip();
    painter.matrix = painter.matrix * Matrix::Move({80, 25}) * Matrix::Rotate(45);
    painter.PushClip({{-5, -5}, {10, 10}});  // 14 wide when it stands on its corner
    painter.Fill({{-50, -50}, {100, 100}}, blue);
    painter.PopClip();
  });
  EXPECT_EQ(At({{12, 12}, {12, 48}, {48, 48}, {48, 12}, {8, 12}}), "grbw.");
  EXPECT_EQ(At({{71, 1}, {78, 18}, {68, 10}, {82, 10}, {75, 21}, {125, 5}}), "rr...g");
  // {172, 63} is 12 right of and 13 above the middle at {160, 50}. That is outside the turned
  // square but within the upright box around it, so a turned clip cuts along that box.
  EXPECT_EQ(At({{147, 51}, {172, 63}, {144, 50}, {160, 66}}), "bb..");
}

TEST_F(Draw, StretchesTilesAndFills) {
  // A red frame four pixels wide around green.
  Bitmap framed(16, 16, red);
  for (int y = 4; y < 12; y++)
    for (int x = 4; x < 12; x++) framed.Set(x, y, green);
  auto plate = Picture::FromBitmap("plate", framed, 1);
  plate->Inside().border = {4, 4, 4, 4};
  auto quarters = Picture::FromBitmap("quarters", Quarters(10), 1);
  Show([&] {
    // The border keeps its 4 pixels while the middle stretches. Stretched as a whole it would be 4
    // / 16 * 60 = 15 wide, and {9, 20} would be red.
    painter.DrawSliced(plate, {{0, 0}, {60, 40}});
    // Twice the border, 8 pixels, and no middle: {6, 70} is red and {10, 70} stays black.
    painter.DrawSliced(plate, {{0, 50}, {60, 40}}, {}, 2, false);
    // One and a half tiles across and two up: {82, 12} is {2, 2} within its own tile, thus green.
    painter.DrawTiled(quarters, {{70, 0}, {15, 20}});
  });
  EXPECT_EQ(At({{2, 20}, {9, 20}, {30, 38}, {30, 30}, {57, 2}}), "rgrgr");
  EXPECT_EQ(At({{6, 70}, {10, 70}, {30, 84}, {30, 80}}), "r.r.");
  EXPECT_EQ(At({{72, 2}, {72, 8}, {77, 8}, {82, 12}, {86, 2}}), "grbg.");

  // Which of the quarters shows: lower left, upper left, upper right, lower right.
  struct Case {
    Filling filling;
    const char* shows;
  };
  using Way = Filling::Way;
  using Origin = Filling::Origin;
  // Radial fillings sweep from the middle of the side they start at. A quarter clockwise from the
  // top shows the upper right alone; three quarters the other way show all but that one.
  for (const auto& [filling, shows] :
       {Case{{Way::Horizontal, Origin::Left, true, 0.5f}, "gr.."},
        Case{{Way::Horizontal, Origin::Right, true, 0.5f}, "..bw"},
        Case{{Way::Vertical, Origin::Bottom, true, 0.5f}, "g..w"},
        Case{{Way::Vertical, Origin::Top, true, 0.5f}, ".rb."}, Case{{Way::Radial, Origin::Top, true, 0.25f}, "..b."},
        Case{{Way::Radial, Origin::Top, false, 0.75f}, "gr.w"}, Case{{Way::Radial, Origin::Left, true, 0.5f}, ".rb."},
        Case{{Way::Radial, Origin::Bottom, true, 1}, "grbw"}, Case{{Way::Radial, Origin::Bottom, true, 0}, "...."}}) {
    Show([&] { painter.DrawFilled(quarters, {{0, 0}, {40, 40}}, filling); });
    EXPECT_EQ(At({{8, 12}, {8, 28}, {32, 28}, {32, 12}}), shows)
        << NameOf(filling.way) << " from " << NameOf(filling.origin);
  }
}

TEST_F(Draw, MasksInOneAnotherAndGroups) {
  Bitmap leftHalf(20, 20), lowerHalf(20, 20), soft(20, 20, {1, 1, 1, 0.5f});
  // Two hundred steps fill half of 20 by 20 pixels: ten columns of twenty rows on the left, and
  // twenty columns of the ten lower rows.
  for (int i = 0; i < 200; i++) {
    leftHalf.Set(i % 10, i / 10, white);
    lowerHalf.Set(i % 20, 10 + i / 20, white);
  }
  auto left = Picture::FromBitmap("left", leftHalf, 1), lower = Picture::FromBitmap("lower", lowerHalf, 1);
  auto half = Picture::FromBitmap("soft", soft, 1);
  Target target(20, 20, 1);
  Show([&] {
    painter.PushMask(left, {{0, 0}, {40, 40}});
    painter.Fill({{0, 0}, {200, 100}}, green);
    // Red comes through only where both masks let it, in the lower left; above it the green from
    // before remains.
    painter.PushMask(lower, {{0, 0}, {40, 40}});
    painter.Fill({{0, 0}, {200, 100}}, red);
    painter.PopMask();
    painter.PopMask();

    // Turned inside out, the mask hides its left half and lets through everything else, even what
    // lies beyond its own area, such as {100, 10}.
    painter.PushMask(left, {{50, 0}, {40, 40}}, true);
    painter.Fill({{50, 0}, {60, 40}}, blue);
    painter.PopMask();
    painter.PushMask(half, {{120, 0}, {20, 20}});
    painter.Fill({{120, 0}, {20, 20}}, white);
    painter.PopMask();

    // What two masks cut fades as one; a target drawn on meanwhile keeps to itself.
    painter.PushMask(half, {{150, 0}, {40, 40}});
    painter.PushMask(left, {{150, 0}, {80, 40}});
    painter.Fill({{150, 0}, {30, 30}}, white);
    // Begun in the middle of two masks: neither may cut the red, and after End() the frame goes on
    // under both.
    painter.Begin(target);
    painter.Fill({{0, 0}, {20, 10}}, red);
    painter.End();
    painter.Fill({{160, 10}, {30, 30}}, white);
    painter.PopMask();
    painter.PopMask();
    painter.Draw(target.AsPicture(), {{0, 60}, {20, 20}});
  });
  EXPECT_EQ(At({{10, 10}, {10, 30}, {30, 10}, {30, 30}, {60, 50}}), "rg...");
  EXPECT_EQ(At({{60, 10}, {80, 10}, {100, 10}}), ".bb");
  EXPECT_EQ(left->AlphaAt({0.2f, 0.2f}), 1);
  EXPECT_EQ(left->AlphaAt({0.8f, 0.2f}), 0);
  // The part begins at column 5, so 0.4 of its width of 10 is column 9, still in the white half.
  EXPECT_EQ(left->Part({{5, 0}, {10, 20}})->AlphaAt({0.4f, 0.5f}), 1);
  EXPECT_NEAR(seen.ColorAt(130, 90).r, 0.5f, 0.01f);
  // The places lie in the first box, in both and in the second. Were each box faded by itself, the
  // place in both would come to 0.5 + 0.5 * 0.5 = 0.75.
  for (Vec2 place : {Vec2{155, 5}, Vec2{170, 20}, Vec2{185, 35}})
    EXPECT_NEAR(seen.ColorAt(static_cast<int>(place.x), 99 - static_cast<int>(place.y)).r, 0.5f, 0.01f);
  EXPECT_EQ(At({{10, 65}, {10, 75}, {10, 90}}), "r..");
}

// Only what differs from the last time goes to the screen, and it looks as if all were drawn anew: whatever comes,
// goes, moves, changes its colour or what its texture holds.
TEST_F(Draw, RenewsOnlyWhatChanges) {
  auto quarters = Picture::FromBitmap("quarters", Quarters(16), 1);
  Target sign(16, 16, 1), anew(200, 100, 1);
  Painter other;
  // A fixed seed, so a step that fails will fail again in the next run.
  std::mt19937 chance(5);
  auto below = [&](int end) { return static_cast<float>(chance() % static_cast<unsigned>(end)); };
  struct Thing {
    int kind;
    Area area;
    Color color;
  };
  auto make = [&] {
    // The braces fix the order in which the numbers are drawn, which keeps the sequence
    // repeatable. Areas may hang over the right and upper edges, and with an alpha of 0.7 a wrong
    // order of overlapping things shows.
    return Thing{static_cast<int>(below(5)),
                 {{below(190), below(90)}, {5 + below(30), 5 + below(20)}},
                 {below(2), below(2), 1, 0.7f}};
  };
  std::vector<Thing> things;
  for (int i = 0; i < 30; ++i) things.push_back(make());
  TextLayout number;
  auto draw = [&](Painter& painter) {
    for (const auto& [kind, area, color] : things) {
      if (kind == 0) painter.Fill(area, color);
      if (kind == 1) painter.FillRounded(area, 4, color);
      if (kind == 2) painter.Draw(quarters, area, color);
      if (kind == 3) painter.Draw(sign.AsPicture(), area);
      if (kind == 4) {
        painter.PushMask(quarters, area);
        painter.Draw(number, area.min);
        painter.PopMask();
      }
    }
  };
  int renewed = 0;
  for (int step = 0; step < 200; ++step) {
    // A step makes one change at most. Insert and erase leave this reference dangling, so nothing
    // after them in the same step may use it.
    Thing& one = things[chance() % things.size()];
    int what = static_cast<int>(below(7));
    if (what == 0) things.insert(things.begin() + (&one - things.data()), make());
    if (what == 1 && things.size() > 20) things.erase(things.begin() + (&one - things.data()));
    if (what == 2) one.area.min = one.area.min + Vec2{1.5f, 1};
    if (what == 3) one.color.g = 1 - one.color.g;
    if (what == 4) {
      other.Begin(sign);
      other.Fill({{0, 0}, {below(16), 16}}, red);
      other.End();
    }
    if (what == 5) number.Set(std::to_string(step), {.size = 14}, {30, 20});
    painter.Begin(screen);
    draw(painter);
    painter.End();
    // Step 6 changes nothing, so nothing may be sent. The very first frame is excepted, as it has
    // everything to draw.
    if (what == 6 && step > 0) EXPECT_EQ(painter.Calls(), 0);
    renewed += painter.Calls() > 0;
    // The same things drawn in full on a target that starts as opaque black, like the screen, give
    // the picture to compare with.
    other.Begin(anew, Color{0, 0, 0, 1});
    draw(other);
    other.End();
    Bitmap shown = screen.Read(), wanted = anew.Read();
    ASSERT_LE(WorstDifference(shown, wanted), 4) << "step " << step << ", change " << what;
  }
  // Makes sure that the random steps really put the renewing to work.
  EXPECT_GT(renewed, 100);
}

TEST_F(Draw, ShowsStandInsForBrokenPictures) {
  std::vector<std::string> lines;
  LogEar ear([&](const std::string& line) { lines.push_back(line); });
  std::string png = Quarters(64).EncodePng(), jpeg = Quarters(64).EncodeJpeg(), huge = png;
  // The signature, the length and the name of the first chunk take 16 bytes; then comes the width,
  // highest byte first. 64 thus becomes 0x7F000040.
  huge[16] = 0x7F;  // a width of two thousand million pixels
  for (const auto& bytes : {std::string(), std::string("<html>"), png.substr(0, png.size() / 2), png.substr(0, 20),
                            huge, jpeg.substr(0, 40)}) {
    // Emptied for each picture, so that one line per broken picture is expected, however often it
    // is asked for.
    lines.clear();
    auto picture = Picture::FromBytes("shop/hat", bytes);
    Show([&] { painter.Draw(picture, {{0, 0}, {100, 100}}); });
    EXPECT_TRUE(picture->IsMissing());
    EXPECT_NE(At(50, 96), '.');
    ASSERT_EQ(lines.size(), 1u);
    EXPECT_NE(lines[0].find("shop/hat"), std::string::npos);
  }
  EXPECT_EQ(Picture::Find("../../etc/passwd")->IsMissing(), true);

  auto good = Bitmap::Decode(jpeg);
  ASSERT_TRUE(good);
  EXPECT_GT(good->ColorAt(10, 10).r, 0.9f);
  EXPECT_EQ(Bitmap::SizeOf(jpeg), (Vec2{64, 64}));
  // A phone writes its pixels as it was held, and beside them which way up they belong.
  std::string seen;
  for (char way = 1; way <= 8; ++way) {
    // The length is given because the text is full of zeros. The two marker bytes and the 0x22 =
    // 34 bytes they announce make 36; the underscore holds the place of the orientation.
    std::string note(
        "\xFF\xE1\0\x22"
        "Exif\0\0"
        "MM\0*\0\0\0\x08"
        "\0\x01"
        "\x01\x12\0\x03\0\0\0\x01\0_\0\0"
        "\0\0\0\0",
        36);
    note[note.find('_')] = way;
    // Goes in behind the two bytes that open a JPEG.
    const auto photo = Bitmap::Decode(std::string(jpeg).insert(2, note));
    ASSERT_TRUE(photo);
    for (int corner = 0; corner < 4; ++corner) {
      // Goes through upper left, upper right, lower left and lower right, ten pixels in from the
      // edges, where the colours are not mixed.
      const Color color = photo->ColorAt(corner % 2 ? 54 : 10, corner < 2 ? 10 : 54);
      seen += color.g > 0.5f ? color.r > 0.5f ? 'w' : 'g' : color.r > 0.5f ? 'r' : 'b';
    }
    seen += ' ';
  }
  // The first is as stored. The sixth is a quarter turn clockwise: the lower left green comes to
  // the upper left, and the red moves to the upper right.
  EXPECT_EQ(seen, "rbgw brwg wgbr gwrb rgbw grwb wbgr bwrg ");
  // It is halved, not shrunk to the limit itself: 5000 is too wide for 4096, and 2500 fits.
  EXPECT_EQ(Bitmap::Decode(Bitmap(5000, 40, red).EncodeJpeg(), nullptr, 4096)->width, 2500);  // larger than any screen
  // Clear pixels lend no colour to what stands beside them.
  Bitmap edge(4, 1, {0, 1, 0, 0});
  edge.Set(0, 0, red);
  edge.Set(1, 0, red);
  // The middle one of three pixels takes from both red and clear green. A plain average would be
  // half green; weighed by alpha, only red remains.
  Color mixed = edge.Resampled(3, 1).ColorAt(1, 0);
  EXPECT_EQ(mixed.r, 1);
  EXPECT_EQ(mixed.g, 0);
}

// A server's banner may be a line, and a card that turns is one for a moment.
TEST_F(Draw, DrawsWhatIsNearlyNothing) {
  auto banner = Picture::FromBitmap("banner", Bitmap(1000, 15, red));
  auto card = Picture::FromBitmap("card", Bitmap(64, 64, red));
  Show([&] {
    painter.Draw(banner, {{0, 40}, {200, 43}});
    painter.effect = Effect::Outline(4, red);
    painter.Draw(card, {{50, 50}, {50, 90}});
  });
  EXPECT_EQ(At(100, 41), 'r');
}

TEST_F(Draw, GivesTextureSpaceBack) {
  int pages = 0;
  for (int round = 0; round < 20; round++) {
    std::vector<PicturePtr> pictures;
    for (int i = 1; i <= 8; i++)
      pictures.push_back(Picture::FromBitmap("passing", Bitmap(60 * i, 400 - 40 * i, red), 1));
    Show([&] {
      for (const auto& picture : pictures) painter.Draw(picture, {{0, 0}, {100, 100}});
      pictures.clear();  // let go before the frame is handed over: it still shows
      painter.Draw(Picture::FromBitmap("late", Bitmap(300, 300, blue), 1), {{100, 0}, {100, 100}});
    });
    // Both the pictures let go in the middle of the frame and the one that lived only for its call
    // must have been drawn.
    ASSERT_EQ(At({{50, 50}, {150, 50}}), "rb");
    // The first rounds may still add pages. From then on, 15 more rounds have to get by with the
    // space given back.
    if (round == 4) pages = Atlas::Instance().Pages();
  }
  EXPECT_EQ(Atlas::Instance().Pages(), pages);

  // What a server sent is read again.
  auto offer = Picture::FromBytes("offer", Quarters(32).EncodePng());
  // The second round finds the picture unloaded by the first and must read it from its bytes once
  // more.
  for (int round = 0; round < 2; round++) {
    Show([&] { painter.Draw(offer, {{0, 0}, {100, 100}}); });
    EXPECT_EQ(At({{20, 80}, {80, 80}, {20, 20}, {80, 20}}), "rbgw");
    UnloadIdlePictures(std::numeric_limits<int>::max(), 1);
    EXPECT_FALSE(offer->Inside().spot);
  }
  // One that goes while it is read is gone, and those after it are read all the same.
  std::string large = Bitmap(2048, 2048, red).EncodePng();
  for (int i = 0; i < 4; i++) {
    std::weak_ptr<const Picture> before = offer;
    // Takes the last reference here from the picture before, which may still be in the middle of
    // being read. Nothing else may keep it alive.
    offer = Picture::FromBytes("offer", large);
    Picture::LetGo("offer");
    // Asked only to set the reading going; the answer does not matter yet.
    offer->IsReady();
    EXPECT_TRUE(before.expired());
  }
  while (!offer->IsReady()) std::this_thread::yield();
  Show([&] { painter.Draw(offer, {{0, 0}, {100, 100}}); });
  EXPECT_EQ(At({{50, 50}}), "r");
}

// A picture that stayed alone on its page moves with its copies, looks as before, and the page goes.
TEST_F(Draw, PicturesMoveTogether) {
  PicturePtr stays = Picture::Find("icons/coin");
  const int side = static_cast<int>(stays->Size().x * 2);
  Picture::LetGo("");
  while (GatherPictures()) Show([] {});  // what was drawn before
  PicturePtr larger = Picture::FromBitmap("larger", Bitmap(2 * side, 2 * side, red), 1);
  Show([&] { painter.Draw(larger, {{0, 0}, {20, 20}}); });  // the others join it
  auto draw = [&] {
    painter.Draw(stays, {{50, 0}, {100, 100}});
    painter.Draw(stays, {{170, 0}, {20, 20}});  // a smaller copy
  };
  std::vector<PicturePtr> others;
  for (int i = 0; i < 300; i++) others.push_back(Picture::FromBitmap("passing", Bitmap(side, side, red), 1));
  Show([&] {
    for (const auto& other : others) painter.Draw(other, {{0, 0}, {200, 100}});
    draw();
  });
  // A weak pointer watches the page without holding it, and so can tell when it is gone.
  std::weak_ptr<Texture> page = stays->Inside().spot->texture;
  others.clear();
  Show(draw);
  Bitmap before = seen;
  GatherPictures();
  // Every two seconds a frame moves pictures, too, and the frame after it lets no page go.
  do Show([] {});
  while (!painter.IsSettled());
  EXPECT_TRUE(page.expired());
  // Something new takes space after the move; the coin must not lose its pixels to it.
  Show([&] { painter.Draw(Picture::FromBitmap("new", Bitmap(side, side, red), 1), {{0, 0}, {20, 20}}), draw(); });
  EXPECT_EQ(seen.ColorAt(100, 50).Text(), before.ColorAt(100, 50).Text());
  EXPECT_FALSE(GatherPictures());
  // Drawn once more without the red square, so that the whole frame can be compared with the one
  // before the move.
  Show(draw);
  EXPECT_LE(WorstDifference(seen, before), 4);
}

// What opens is seen when all of it is there. What was drawn on a target is kept: it never goes without.
TEST_F(Draw, LargePicturesAreReadBesideTheFrames) {
  std::vector<PicturePtr> large;
  for (const char* name : {"backgrounds/asia", "backgrounds/asia_free", "backgrounds/stage", "backgrounds/stage_free"})
    large.push_back(Picture::Find(name));
  Picture::LetGo("backgrounds/");
  auto draw = [&] {
    for (size_t i = 0; i < large.size(); ++i) painter.Draw(large[i], {{static_cast<float>(i) * 50, 0}, {50, 100}});
  };
  Target kept(10, 10);
  // Lets a frame end before its large pictures are read; IsComplete() tells whether any were still
  // wanting.
  painter.readsBeside = true;
  Show([&] {
    draw();
    painter.Begin(kept);
    painter.Draw(large[0], {{0, 0}, {10, 10}});
    painter.End();
  });
  EXPECT_FALSE(painter.IsComplete());
  // The target has its picture in the very frame in which the screen still lacks some.
  EXPECT_EQ(kept.Read().ColorAt(5, 5).a, 1);
  // Waits a minute at most, 6000 times 10 milliseconds. Preload() stands in the place of Begin()
  // here, so the pictures are asked for by the same drawing code.
  for (int frame = 0; frame < 6000 && !painter.IsComplete(); ++frame) {
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
    painter.Preload(screen.Size());
    draw();
    painter.End();
  }
  Show(draw);
  EXPECT_TRUE(painter.IsComplete());
  // None of the four is black any more, which is what a picture left out would show.
  EXPECT_EQ(At({{25, 50}, {75, 50}, {125, 50}, {175, 50}}), "????");
}

// A screen with one pixel for a canvas unit sees the same picture, from a quarter of the memory.
TEST_F(Draw, LargePicturesTakeWhatTheScreenCanShow) {
  PicturePtr large = Picture::Find("backgrounds/stage");
  auto draw = [&] { painter.Draw(large, {{0, 0}, {200, 100}}); };
  // Set for the class and not for one picture, so the value outlasts this test.
  Picture::SetPixelsPerUnit(2);
  Show(draw);
  Bitmap fine = seen;
  Vec2 size = large->Size(), pixels = large->Inside().pixels;
  Picture::SetPixelsPerUnit(1);
  Show(draw);
  EXPECT_EQ(large->Size(), size);
  // The size in units stays, and with it every layout; half the pixels each way make a quarter of
  // them.
  EXPECT_EQ(large->Inside().pixels, pixels / 2);
  for (int x = 5; x < 200; x += 10)
    for (int part = 0; part < 4; ++part) EXPECT_NEAR(seen.At(x, 50)[part], fine.At(x, 50)[part], 12) << x;
}

// A large screen may wait for more of them at once than are kept otherwise: none is put off for ever.
TEST(Picture, EachThatIsAwaitedComes) {
  std::vector<PicturePtr> awaited;
  for (const auto& game : std::filesystem::directory_iterator(AssetRoot() / "games"))
    if (std::string name = "games/" + game.path().filename().string() + "/tile_single";
        awaited.size() < 40 && Picture::Exists(name))
      awaited.push_back(Picture::Find(name));
  ASSERT_EQ(awaited.size(), 40u);
  for (int frame = 0; frame < 6000 && !awaited.empty(); ++frame) {
    // IsReady() is asked first, so AlphaAt() touches only pictures that have been read. No alpha
    // is below 0: the comparison is there for the call.
    std::erase_if(awaited, [](const PicturePtr& one) {
      return one->IsReady() && one->AlphaAt({0.5f, 0.5f}) >= 0;
    });  // which takes it
    std::this_thread::sleep_for(std::chrono::milliseconds(16));
  }
  EXPECT_EQ(awaited.size(), 0u);
}

TEST_F(Draw, BlursWhatLiesBelowAndFollowsIt) {
  auto draw = [this](Color below, float opaque) {
    // Copies the colour and the opacity, as the parameters are gone by the time Show() runs the
    // inner function.
    return [=, this] {
      painter.Fill({{0, 0}, {100, 100}}, below);
      painter.effect = Effect::Blur({8, 8});
      painter.tint.a = opaque;
      painter.Fill({{0, 0}, {200, 100}}, white);
      // Put back before the green, which has to stay sharp and untinted.
      painter.effect = {}, painter.tint = {};
      painter.Fill({{150, 0}, {50, 100}}, green);
    };
  };
  // The second frame repeats the first, and the third changes only what lies below, so a blur kept
  // from before would show red. At opacity 0 the edge beside x = 100 is sharp again, hence the
  // second "r".
  for (auto [below, opaque, letters] : {std::tuple(red, 1.0f, "r?.g"),
                                        {red, 1.0f, "r?.g"},
                                        {blue, 1.0f, "b?.g"},
                                        {blue, 0.5f, "b?.g"},
                                        {red, 0.0f, "rr.g"}}) {
    Show(draw(below, opaque));
    EXPECT_EQ(At({{20, 50}, {98, 50}, {140, 50}, {170, 50}}), letters) << opaque;
  }
}
