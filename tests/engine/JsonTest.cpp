#include "engine/data/Json.h"

#include <gtest/gtest.h>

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

TEST(Json, RefusesWhatIsNoJson) {
  std::string error;
  for (const char* text : {"", "{", "[1,", "nul", "{\"a\":1}}", "<html>"})
    EXPECT_FALSE(Json::Parse(text, &error)) << text;
  EXPECT_FALSE(Json::Parse(std::string(5'000'000, '['), &error));
  EXPECT_EQ(Json("\xff\"\n").Write(), "\"\xEF\xBF\xBD\\\"\\n\"");
}
