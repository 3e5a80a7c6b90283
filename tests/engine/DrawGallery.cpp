/*
 * Draws a sampler of text styles, plates, effects, fillings, masks, shadows and lines, and saves
 * it as two PNG files in the build folder. It expects nothing by itself, so the results are for
 * the eye. The test opens a screen at single and at double size and scales the painter to match,
 * so Gallery() places things on one canvas of 1280 by 720 units both times. The painter keeps its
 * effect and matrix between calls, so Gallery() puts them back before what follows.
 */
#include <gtest/gtest.h>

#include "engine/base/Home.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Screen.h"
#include "engine/draw/TextLayout.h"

using namespace engine;

namespace {

void Write(Painter& painter, std::string_view text, const char* style, Vec2 at, float size = 0) {
  TextSettings settings;
  settings.style = style, settings.size = size;
  painter.Draw(TextLayout(text, settings, {}), at);
}

void Gallery(Painter& painter) {
  painter.Fill({{0, 0}, {1280, 720}}, Corners::Down(Color::Parse("#2B0F57"), Color::Parse("#120726")));
  painter.Draw(Picture::Find("backgrounds/lobby_night"), {{0, 0}, {1280, 720}}, Color{1, 1, 1, 0.5f});
  Write(painter, "Comfortaa Bold: Играть, Deposit, Wave AVATAR", "title", {30, 680});
  Write(painter, "small 16: Бесплатные вращения, Free spins 12", "small", {30, 655});
  Write(painter, "tiny 14: Мин. ставка, Last played yesterday", "tiny", {30, 632});
  Write(painter, "1,284.50  0.10  9,111.11", "money", {30, 600});
  Write(painter, "25,000.00", "win", {30, 530});
  Write(painter, "AKQJ10", "reel", {330, 520});
  Write(painter, "<b>bold</b> <i>slanted</i> <u>under</u> <s>struck</s> <color=#FF6A9A>rose</color> <size=70%>small</size> <sprite name=coin> <foo> <mspace=0.8em>111</mspace>", "words", {30, 500});

  float x = 30;
  for (const char* plate : {"plates/panel", "plates/pill_green", "plates/pill_gold", "plates/popup", "plates/field"}) {
    painter.DrawSliced(Picture::Find(plate), {{x, 400}, {180, 90}});
    // Plates are 180 wide and leave gaps of 10. After five of them x is 30 + 5 * 190 = 980, where
    // the two rounded boxes go on.
    x += 190;
  }
  painter.FillRounded({{x, 400}, {120, 90}}, 22, Corners::Down(Color::Parse("#FF8FA0"), Color::Parse("#C81E4A")));
  painter.FrameRounded({{x + 130, 400}, {120, 90}}, 22, 4, Corners::Down(Color::Parse("#FFF0A0"), Color::Parse("#F09A10")));

  x = 30;
  auto lion = Picture::Find("games/brellow/symbols/lion");
  std::vector<Effect> effects{{}, Effect::Grey(), Effect::Additive(), Effect::Dissolve(0.45f, Color::Parse("#FFD25E")), Effect::Blur({0, 14}), Effect::Blur({6, 6}),
                              Effect::Outline(4, Color::Parse("#FFE38A")), Effect::Highlight(0.5f)};
  for (const Effect& effect : effects) {
    painter.effect = effect;
    painter.Draw(lion, {{x, 250}, {130, 130}});
    x += 150;
  }
  // The last effect of the loop would otherwise stay on for the rows below.
  painter.effect = {};
  x = 30;
  painter.DrawFilled(lion, {{x, 120}, {110, 110}}, {Filling::Way::Horizontal, Filling::Origin::Left, true, 0.6f});
  painter.DrawFilled(lion, {{x += 120, 120}, {110, 110}}, {Filling::Way::Vertical, Filling::Origin::Bottom, true, 0.6f});
  painter.DrawFilled(lion, {{x += 120, 120}, {110, 110}}, {Filling::Way::Radial, Filling::Origin::Top, true, 0.7f});
  painter.DrawRounded(Picture::Find("games/brellow/tile_single"), {{x += 120, 120}, {140, 110}}, 22);
  painter.PushMask(Picture::Find("icons/heart_full"), {{x += 150, 120}, {110, 110}});
  // Reaches 20 units past the heart at its sides and 10 above and below, so that the mask has
  // something to cut.
  painter.Draw(Picture::Find("games/brellow/tile_single"), {{x - 20, 110}, {150, 130}});
  painter.PopMask();
  painter.DrawTiled(Picture::Find("icons/star_full"), {{x += 120, 120}, {110, 110}}, {}, 0.5f);
  painter.Draw(Picture::Find("nowhere/to be found"), {{x += 120, 120}, {140, 110}});
  // Five units lower than the box drawn over it next, so more of the shadow shows below.
  painter.Shadow({{x += 170, 140}, {100, 70}}, 20, 16, {0, 0, 0, 0.8f});
  painter.FillRounded({{x, 145}, {100, 70}}, 20, Color::Parse("#4A2A86"));
  // A point is turned first and moved afterwards, so the box around {0, 0} turns about its own
  // middle.
  painter.matrix = painter.matrix * Matrix::Move({x + 190, 175}) * Matrix::Rotate(12);
  painter.FillRounded({{-50, -35}, {100, 70}}, 20, Color::Parse("#4A2A86"));
  Write(painter, "Turned", "words", {-40, -8});
  // Turning by 12 degrees left scale * cos(12°) in a and d, and dividing by the cosine gives the
  // plain scale back. That holds only while the caller's matrix is an even scale without a move.
  painter.matrix = Matrix::Scale({painter.matrix.a / std::cos(12 * std::numbers::pi_v<float> / 180), painter.matrix.d / std::cos(12 * std::numbers::pi_v<float> / 180)});

  Color gold = Color::Parse("#FFE9A8"), rose = Color::Parse("#FF3B6B");
  std::vector<LinePoint> zigzag{{{30, 40}, gold}, {{130, 90}, gold}, {{230, 30}, rose}, {{330, 90}, rose}, {{430, 60}, gold}};
  painter.DrawLine(zigzag, {6});
  // Changes the points in place, so the moves add up: the three lines start at x = 30, 460 and
  // 860.
  for (auto& point : zigzag) point.at.x += 430;
  painter.DrawLine(zigzag, {16, LineStyle::Join::Miter, false});
  for (auto& point : zigzag) point.at.x += 400, point.color.a = 0.5f;
  painter.DrawLine(zigzag, {16, LineStyle::Join::Round});
}

}  // namespace

TEST(Draw, Gallery) {
  for (float scale : {1.0f, 2.0f}) {
    Screen screen(static_cast<int>(1280 * scale), static_cast<int>(720 * scale));
    Painter painter;
    painter.Begin(screen);
    painter.matrix = Matrix::Scale({scale, scale});
    Gallery(painter);
    painter.End();
    screen.Save(BuildFolder() / (scale == 1 ? "gallery.png" : "gallery2.png"));
  }
}
