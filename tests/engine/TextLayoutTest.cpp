#include "engine/draw/TextLayout.h"

#include <gtest/gtest.h>

#include "engine/base/Home.h"
#include "engine/base/Text.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Screen.h"

using namespace engine;

namespace {

float Width(std::string_view text, const TextSettings& settings = {}) { return TextLayout::Measure(text, settings).x; }

}  // namespace

TEST(TextLayout, MeasuresWordsAndFigures) {
  TextSettings money{.style = "money"}, words{.style = "words"};
  EXPECT_EQ(Width("1,111.11", money), Width("8,888.88", money)) << "counting amounts tremble";
  EXPECT_LT(Width("AVAVAV", words), 3 * (Width("A", words) + Width("V", words)) - 0.5f) << "no kerning";
  EXPECT_GT(Width("Ещё", words), Width("Е", words) * 1.5f);
  TextSettings large = words;
  large.size = 44;
  EXPECT_NEAR(Width("Deposit", large), 2 * Width("Deposit", words), 0.01f);
  // What was measured fits a box of that size without another line.
  for (std::string_view text : {"Играть дальше", "25.00", "a b c d e f"}) {
    Vec2 size = TextLayout::Measure(text, words);
    EXPECT_EQ(TextLayout(text, words, size).Lines(), 1) << text;
  }
}

TEST(TextLayout, BreaksFitsAndCuts) {
  std::string_view text = "Бесплатные вращения ждут вас в лобби";
  TextSettings settings{.size = 20};
  TextLayout layout(text, settings, {150, 0});
  EXPECT_GT(layout.Lines(), 2);
  EXPECT_LE(layout.Size().x, 150);
  EXPECT_EQ(TextLayout("Сверхдлинноеслово", settings, {60, 0}).IsCut(), false);
  EXPECT_LE(TextLayout("Сверхдлинноеслово", settings, {60, 0}).Size().x, 60);
  EXPECT_EQ(TextLayout("one\n\ntwo<br>three", settings, {}).Lines(), 4);

  // A dash ends a line and never begins one.
  for (float width = 110; width < 300; width += 5) {
    TextLayout dashed("Ещё один такой — и будут фриспины", settings, {width, 0});
    EXPECT_EQ(dashed.CaretAt(13).min.y, dashed.CaretAt(16).min.y) << width;
  }

  // No word stands alone below a centred line.
  settings.align = TextAlign::Center;
  const float almost = Width(text, settings) - 1;
  layout.Set(text, settings, {almost, 0});
  EXPECT_EQ(layout.Lines(), 2);
  EXPECT_LT(layout.Size().x, almost * 0.7f);
  layout.Set("<mspace=1e9>-</mspace> b", settings, {almost, 0});  // whatever the casino writes, the search ends
  settings.align = TextAlign::Left;

  settings.overflow = TextOverflow::Ellipsis;
  TextLayout cut(text, settings, {150, 50});
  EXPECT_TRUE(cut.IsCut());
  EXPECT_LE(cut.Size().x, 150);
  EXPECT_LE(cut.Size().y, 50);

  settings.overflow = TextOverflow::Show;
  settings.minSize = 8;
  settings.maxSize = 40;
  for (Vec2 box : {Vec2{150, 50}, Vec2{300, 30}, Vec2{600, 200}}) {
    layout.Set(text, settings, box);
    EXPECT_LE(layout.Size().x, box.x + 0.1f);
    EXPECT_LE(layout.Size().y, box.y + 0.1f);
    TextSettings more = settings;
    more.size = layout.FontSize() + 0.5f;
    more.maxSize = 0;
    Vec2 next = TextLayout(text, more, box).Size();
    EXPECT_TRUE(layout.FontSize() == 40 || next.y > box.y || next.x > box.x) << "a larger size fits as well";
  }
  // A size that nothing fits is the least one.
  layout.Set(text, settings, {10, 10});
  EXPECT_EQ(layout.FontSize(), 8);
}

TEST(TextLayout, ReadsTags) {
  TextSettings settings{.style = "words", .size = 20};
  struct Case {
    const char *text, *shown;
  };
  for (const auto& [text, shown] : {Case{"<b>a</b><color=#FF0000>b</color><color=red>c</color>", "abc"},
                                    Case{"1 < 2 > 0 <foo> </foo> <", "1 < 2 > 0 <foo> </foo> <"},
                                    Case{"<color=nothing>x<size=>", "<color=nothing>x<size=>"},
                                    Case{"<i><u>x</i>y</u><link=\"a\">z</link>", "xyz"}})
    EXPECT_EQ(TextLayout(text, settings, {}).Characters(), static_cast<int>(TextLength(shown))) << text;
  EXPECT_NEAR(Width("<mspace=0.8em>1i1</mspace>", settings), 3 * 0.8f * 20, 0.01f);
  EXPECT_NEAR(Width("<size=200%>ab</size>", settings), 2 * Width("ab", settings), 0.01f);
  settings.rich = false;
  EXPECT_EQ(TextLayout("<b>a</b>", settings, {}).Characters(), 8);
  settings.rich = true;

  TextLayout layout("Read the <link=rules>rules of\nthe game</link> first", settings, {400, 100});
  Area start = layout.CaretAt(9), end = layout.CaretAt(20);
  EXPECT_EQ(layout.LinkAt(start.Center() + Vec2{5, 0}), "rules");
  EXPECT_EQ(layout.LinkAt(start.Center() - Vec2{5, 0}), "");
  EXPECT_EQ(layout.LinkAt(end.Center()), "rules");
  EXPECT_LT(end.min.y, start.min.y);
  for (int i : {0, 3, 9, 18, 19, 25, layout.Characters()}) EXPECT_EQ(layout.CharacterAt(layout.CaretAt(i).Center()), i);
}

TEST(TextLayout, IsSharpAtEverySize) {
  Screen screen(300, 200);
  Painter painter;
  TextSettings settings{.style = "numbers", .size = 20};
  TextLayout kept("HIH", settings, {});
  auto show = [&](const TextLayout& text, float scale) {
    painter.Begin(screen);
    painter.matrix = Matrix::Move({10, 150}) * Matrix::Scale({scale, scale});
    painter.Draw(text);
    painter.End();
    return screen.Read();
  };
  for (float scale : {1.0f, 1.37f, 2.0f, 4.0f}) {
    show(kept, scale);
    Bitmap seen = show(kept, scale);  // the scale rests: the letters are drawn anew
    EXPECT_EQ(seen.pixels, show(TextLayout("HIH", settings, {}), scale).pixels) << scale;
    // Five stems: each has at most one pixel between black and white on each side.
    int row = 50 + static_cast<int>(13 * scale), between = 0, full = 0;
    for (int x = 0; x < 300; x++) {
      float level = seen.ColorAt(x, row).r;
      between += level > 0.03f && level < 0.97f;
      full += level >= 0.97f;
    }
    EXPECT_GT(full, 0) << scale;
    EXPECT_LE(between, 10) << scale;
  }
  show(kept, 4).Save(BuildFolder() / "drawn" / "text.png");
}
