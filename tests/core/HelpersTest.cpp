/*
 * Checks small helpers on plain values, without a world or a window: reading push messages,
 * finding prizes by their names, and changing lists. Much of it is about odd input, which is
 * dropped, limited or refused with an exception depending on the helper.
 */
#include <gtest/gtest.h>

#include "core/phone/PushText.h"
#include "core/prizes/PrizeNames.h"
#include "core/prizes/PrizeSprites.h"
#include "core/prizes/PrizeValuesConfig.h"
#include "engine/base/Lists.h"
#include "engine/base/LoopList.h"

using namespace core;

TEST(PushTexts, AreTakenApartInTheirThreeForms) {
  // Commas inside brackets don't part the entries. An empty value is kept, but an entry without a
  // key or without "=" is dropped.
  EXPECT_EQ(ParseAndroidDataPushWithJson(" {type=LOBBY, tiles=[{id=1, n=2}, {id=3}], empty=, =x, none} "),
            (TextMap{{"type", "LOBBY"}, {"tiles", "[{id=1, n=2}, {id=3}]"}, {"empty", ""}}));
  EXPECT_EQ(ParseAndroidPushJson(R"({"action":"PAGE","text":"a, b: c"})"),
            (TextMap{{"action", "PAGE"}, {"text", "a, b: c"}}));
  // This simpler form loses the backslash, ends the value at a second "=" and keeps the leading
  // space.
  EXPECT_EQ(ParseAndroidDataPush("{a=1, b= x\\y=z, c}"), (TextMap{{"a", "1"}, {"b", " xy"}}));
  // Broken text must only not throw; what it yields is left open.
  for (const char* broken : {"", "{", "}", "{}", "[[[", "]],=,"}) {
    ParseAndroidDataPushWithJson(broken);
    ParseAndroidPushJson(broken);
    ParseAndroidDataPush(broken);
  }
}

TEST(Prizes, HaveTheirWordsAndPictures) {
  EXPECT_EQ(FindWord(PrizeTypesMap, "SPARKS"), PrizeType::Spark);
  EXPECT_EQ(FindWord(ParserTypePrize, "TYPE_20"), PrizeIconType::MetaRuby);
  EXPECT_EQ(GetSpriteInLocalizationByType(PrizeIconType::SuperWheel), "<sprite name=SUPER_WHEEL_PERSPECTIVE>");
  EXPECT_EQ(GetSpriteInLocalizationByType(PrizeIconType::Money), "");
  EXPECT_EQ(GetReasonAddDataByKey("spark_hunt"), ReasonAddData::None);
  // Keys may be names or numbers. 2.9 is cut to 2, and 1e99 stops at the largest int.
  auto config = ReadRecord<PrizeValuesConfig>(*Json::Parse(R"({"configValues": {"MetaCrystal": 2.9, "13": 1e99}})"));
  EXPECT_EQ(config.ConfigValues(),
            (std::map<PrizeIconType, int>{{PrizeIconType::MetaCrystal, 2}, {PrizeIconType::Spark, 2147483647}}));
}

TEST(Lists, RotateDrawAndCut) {
  LoopList<int> loop(3);
  loop[0] = 1;
  loop[1] = 2;
  loop[2] = 3;
  loop.ToLeft();
  EXPECT_EQ(std::vector(loop.begin(), loop.end()), (std::vector{2, 3, 1}));
  loop.ToRight();
  loop.ToRight();
  EXPECT_EQ(std::vector(loop.begin(), loop.end()), (std::vector{3, 1, 2}));
  EXPECT_ANY_THROW(loop[3]);
  LoopList<int>(0).ToLeft();

  std::vector list = {1, 2};
  AddRangeUnique(list, std::vector{2, 3, 3});
  EXPECT_EQ(list, (std::vector{1, 2, 3}));
  // Asking for 9 of 3 gives each once, in random order, hence the sorting.
  auto drawn = TakeRandomly(list, 9);
  std::sort(drawn.begin(), drawn.end());
  EXPECT_EQ(drawn, list);
  EXPECT_EQ(TakeRandomly(list, -1).size(), 0u);
  EXPECT_EQ(Slice(list, 1, 3), (std::vector{2, 3}));
  EXPECT_ANY_THROW(Slice(list, 3, 2));
  EXPECT_ANY_THROW(Slice(list, 2, 4));
}
