#include "engine/data/Field.h"

#include <gtest/gtest.h>

using engine::Decimal;
using engine::Json;

TEST(Json, KeepsNumbersOrderAndComments) {
  auto json = Json::Parse(R"({"z": 1.10, /* kept in order */ "a": [0.1, 12345678901234567890], "t": "0.50"})");
  ASSERT_TRUE(json);
  EXPECT_EQ(json->Write(), R"({"z":1.10,"a":[0.1,12345678901234567890],"t":"0.50"})");
  EXPECT_EQ((*json)["t"].Double(), 0.5);
  EXPECT_EQ((*json)["z"].Int(), 1);
  EXPECT_EQ((*json)["nowhere"]["at"][3].Text("none"), "none");
  EXPECT_EQ(Json(0.1f).Write(), "0.1");
  EXPECT_EQ(Json::List({100000.0, 5e6f, 0.00005, -2e20}).Write(), "[100000,5000000,0.00005,-2e+20]");
}

TEST(Json, AmountsAreExact) {
  auto json = Json::Parse(R"([123456.78, "2.60", 0.30000000000000004, 123456789012345678, null])");
  auto amounts = engine::ReadValue<std::vector<Decimal>>(*json);
  EXPECT_EQ(amounts[0] + amounts[1], *Decimal::Parse("123459.38"));
  EXPECT_EQ(Json(amounts).Write(), "[123456.78,2.6,0.3,123456789012345678,0]");
}

TEST(Json, RefusesWhatIsNoJson) {
  std::string error;
  for (const char* text : {"", "{", "[1,", "nul", "{\"a\":1}}", "<html>"})
    EXPECT_FALSE(Json::Parse(text, &error)) << text;
  EXPECT_FALSE(Json::Parse(std::string(5'000'000, '['), &error));
  EXPECT_EQ(Json("\xff\"\n").Write(), "\"\xEF\xBF\xBD\\\"\\n\"");
}

TEST(Json, PartsOfARecordReadItsKeysOnlyIfTheySaySo) {
  struct Part {
    int size = engine::field("size", 1);
  };
  struct Whole {
    int size = engine::field("size");
    Part own = engine::field("part"), beside = engine::sameRecord(), empty = engine::Default<Part>();
  };
  auto whole = engine::ReadRecord<Whole>(*Json::Parse(R"({"size": 5, "part": {"size": 7}})"));
  EXPECT_EQ(whole.own.size, 7);
  EXPECT_EQ(whole.beside.size, 5);
  EXPECT_EQ(whole.empty.size, 1);
}

TEST(Json, NumbersThatTheirFieldCannotHoldReadAsAbsent) {
  enum class Kind { None, First, Last = 7 };
  struct Answer {
    int count = engine::field("number", 7);
    Kind kind = engine::field("number", Kind::Last);
  };
  struct {
    const char* number;
    int read;
  } rows[] = {{"1", 1}, {"-2147483648", -2147483647 - 1}, {"4294967297", 7}, {"\"-4294967295\"", 7}, {"1e30", 7}};
  for (const auto& row : rows) {
    auto answer = engine::ReadRecord<Answer>(*Json::Parse(std::string(R"({"number":)") + row.number + "}"));
    EXPECT_EQ(answer.count, row.read) << row.number;
    EXPECT_EQ(static_cast<int>(answer.kind), row.read) << row.number;
  }
}
