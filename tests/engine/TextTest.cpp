#include <gtest/gtest.h>

#include <set>

#include "engine/base/Codes.h"
#include "engine/base/Format.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"

using namespace engine;

TEST(Decimal, IsExact) {
  EXPECT_EQ(Decimal(0.1 + 0.2).Text(), "0.3");
  EXPECT_EQ(Decimal(12345678.0f).Text(), "12345680");
  EXPECT_EQ(Decimal(999'999'999.99).Text(), "999999999.99");
  EXPECT_EQ(Decimal::Parse("-1234.50")->Text(), "-1234.50");
  EXPECT_EQ(Decimal::Parse("-0.05")->Text(), "-0.05");
  EXPECT_EQ(Decimal::Parse("1.5e3")->Text(), "1500");
  for (const char* text :
       {"", "-", ".", "1.2.3", "1,5", "0x1", "1e", "12 ", "99999999999999999999999999999999999999999"})
    EXPECT_FALSE(Decimal::Parse(text)) << text;
  EXPECT_EQ(Decimal(1e300) > Decimal(1e30), true);
  EXPECT_TRUE(Decimal(std::nan("")).IsZero());

  struct {
    const char* value;
    int places;
    const char* away;
    const char* even;
    const char* truncated;
    const char* floor;
    const char* ceiling;
  } roundings[] = {
      {"2.5", 0, "3", "2", "2", "2", "3"},
      {"-2.5", 0, "-3", "-2", "-2", "-3", "-2"},
      {"1.005", 2, "1.01", "1.00", "1.00", "1.00", "1.01"},
      {"-0.001", 2, "0.00", "0.00", "0.00", "-0.01", "0.00"},
      {"9.999", 5, "9.999", "9.999", "9.999", "9.999", "9.999"},
  };
  for (const auto& row : roundings) {
    Decimal value = *Decimal::Parse(row.value);
    EXPECT_EQ(value.Rounded(row.places).Text(), row.away);
    EXPECT_EQ(value.Rounded(row.places, Rounding::HalfEven).Text(), row.even);
    EXPECT_EQ(value.Rounded(row.places, Rounding::Truncate).Text(), row.truncated);
    EXPECT_EQ(value.Rounded(row.places, Rounding::Floor).Text(), row.floor);
    EXPECT_EQ(value.Rounded(row.places, Rounding::Ceiling).Text(), row.ceiling);
  }

  Decimal price = *Decimal::Parse("19.99");
  EXPECT_EQ((price * 3 + Decimal(0.03)).Text(), "60.00");
  EXPECT_EQ((price - 20).Text(), "-0.01");
  EXPECT_EQ(price.DividedBy(2, 1).Text(), "10.0");
  EXPECT_EQ(Decimal(1).DividedBy(-3, 4).Text(), "-0.3333");
  EXPECT_EQ(*Decimal::Parse("1.50"), Decimal(1.5));
  EXPECT_LT(*Decimal::Parse("-1.51"), Decimal(-1.5));
}

TEST(Format, FollowsItsPatternsAndNeverFails) {
  DateTime moment(2024, 5, 1, 15, 4, 9);
  EXPECT_EQ(Format("{0} of {1}, {{x}}", "a", 7), "a of 7, {x}");
  EXPECT_EQ(Format("{0:00}:{1:00} {2:F1}s {3:D3}", 5, 42, 1.25, 7), "05:42 1.3s 007");
  EXPECT_EQ(Format("{0:000 000 000}", 291234567), "291 234 567");
  EXPECT_EQ(Format("{0:dd.MM.yyyy HH:mm} {0:hh tt}", moment), "01.05.2024 15:04 03 PM");
  EXPECT_EQ(Format("{0:hh\\:mm} {0:mm':'ss} {0:dd\\:hh}", TimeSpan::Seconds(90061)), "01:01 01:01 01:01");
  EXPECT_EQ(Format("{0} {1} {x} {2:", "one"), "one {1} {x} {2:");
  EXPECT_EQ(Format("{0} {99999999999999999999}", 0.1f), "0.1 {99999999999999999999}");
}

TEST(DateTime, ReadsWritesAndMovesBetweenZones) {
  DateTime moment = DateTime::FromUnixMs(1714546800123);
  EXPECT_EQ(moment.Text("o"), "2024-05-01T07:00:00.1230000Z");
  EXPECT_EQ(moment.ToLocal().ToUnixMs(), 1714546800123);
  EXPECT_EQ(DateTime::ParseIso("2024-05-01T10:00:00.123+03:00")->ToUtc(), moment);
  EXPECT_EQ(DateTime::ParseIso("2024-05-01T07:00:00.123Z")->Kind(), DateKind::Utc);
  EXPECT_EQ(DateTime::ParseIso("2024-05-01T07:00")->Kind(), DateKind::Unspecified);
  for (const char* text : {"", "2024-02-30", "2024-05-01T25:00", "2024-05-01x", "yesterday", "2024-05-01T10:00+"})
    EXPECT_FALSE(DateTime::ParseIso(text)) << text;
  EXPECT_EQ(DateTime::Parse("1.5.2024 07:08:09", "d.M.yyyy HH:mm:ss"), DateTime(2024, 5, 1, 7, 8, 9));
  EXPECT_FALSE(DateTime::Parse("1.5.2024", "dd.MM.yyyy"));
  EXPECT_FALSE(DateTime::Parse("31.02.2024", "dd.MM.yyyy"));
  EXPECT_EQ(DateTime(2024, 1, 31).AddMonths(1), DateTime(2024, 2, 29));
  EXPECT_EQ(DateTime().AddMonths(-1).Year(), 1);
  EXPECT_TRUE(DateTime().ToLocal().AddSeconds(-1e15).IsDefault());
}

TEST(Text, CountsAndChangesCodePoints) {
  EXPECT_EQ(TextLength("Выигрыш €"), 9u);
  EXPECT_EQ(Upper("выигрыш ёж"), "ВЫИГРЫШ ЁЖ");
  EXPECT_TRUE(SameIgnoringCase("ЛОББИ", "лобби"));
  EXPECT_EQ(Substring("Выигрыш", 2, 3), "игр");
  EXPECT_EQ(Lower("A\xFF"
                  "B"),
            "a\xFF"
            "b");
  EXPECT_EQ(FromCodePoints(ToCodePoints("ё\xFF")), "ё\uFFFD");
  EXPECT_EQ(Split("a,,b", ",").size(), 3u);
  EXPECT_EQ(Replace("aXbX", "X", ""), "ab");
  EXPECT_EQ(ParseWhole(" +12 "), 12);
  EXPECT_FALSE(ParseWhole("1.5"));
}

TEST(Codes, AreStable) {
  for (std::string bytes : {"", "f", "fo", "foo", "\xFF\x00\x10 x"}) EXPECT_EQ(FromBase64(ToBase64(bytes)), bytes);
  EXPECT_EQ(ToBase64("foob"), "Zm9vYg==");
  EXPECT_EQ(FromBase64("Zm9v\nYg"), "foob");
  for (const char* text : {"Z", "Zm9v!", "Zg==Zg", "===="}) EXPECT_FALSE(FromBase64(text)) << text;
  EXPECT_EQ(StableHash("foobar"), 0xBF9CF968u);
}

TEST(Random, RepeatsWithItsSeedAndStaysInRange) {
  Random first(7), second(7);
  std::set<int> seen;
  for (int i = 0; i < 1000; ++i) {
    int drawn = first.Next(-2, 3);
    EXPECT_EQ(drawn, second.Next(-2, 3));
    seen.insert(drawn);
    float share = first.Range(1.0f, 2.0f);
    EXPECT_TRUE(share >= 1 && share <= 2);
    EXPECT_LT(first.NextDouble(), 1);
    second.Range(0.0f, 1.0f);
    second.NextDouble();
  }
  EXPECT_EQ(seen, (std::set{-2, -1, 0, 1, 2}));
  EXPECT_EQ(first.Next(0), 0);
  EXPECT_EQ(Random(1).Next(1000000), 566561);  // what a server's seed shows must never change
}
