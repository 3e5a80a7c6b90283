#include <gtest/gtest.h>

#include "standin/Casino.h"
#include "standin/Visitor.h"

using standin::Casino;

TEST(Casino, LetsAPlayerInAndPlaysARound) {
  Casino casino({.balance = "10.00", .seed = 5});
  Visitor visitor(casino);
  visitor.Enter();
  auto configuration = visitor.Post("/api/v2/client-configuration/segmented", R"({"key":"api-url"})");
  EXPECT_EQ(configuration["properties"][0]["value"].Text(), casino.BaseUrl());
  EXPECT_EQ(visitor.Get("/api/v2/lobby/tiles")["list"][0]["type"].Text(), "BRELLOW");
  EXPECT_EQ(visitor.Get("/api/v2/lobby")["playerBalance"]["balance"].Double(), 10);
  EXPECT_EQ(visitor.Get("/api/v2/something/new").body, "{}");

  casino.Force("brellow", "line-win");
  auto play = visitor.Post("/api/v2/brellow/play", R"({"bet":1.0})");
  EXPECT_EQ(play["playerBalance"]["balance"].Double(), 9);
  EXPECT_TRUE(visitor.Get("/api/v2/lobby/brellow")["started"].Bool());
  EXPECT_EQ(visitor.Get("/api/v2/brellow/recover")["output"], play["output"]);
  EXPECT_EQ(visitor.Post("/api/v2/brellow/finish")["playerBalance"]["balance"].Double(), 11);
  EXPECT_EQ(casino.Balance(), "11.00");
  EXPECT_EQ(casino.Seen("POST /api/v2/*/play").at(0).body, R"({"bet":1.0})");
}
