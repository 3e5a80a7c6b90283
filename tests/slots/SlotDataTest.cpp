#include <gtest/gtest.h>

#include <tuple>

#include "core/Analytic.h"
#include "core/games/Game.h"
#include "engine/base/Random.h"
#include "slots/config/SlotGameConfig.h"
#include "slots/config/SlotSymbolTables.h"
#include "slots/game/SlotDataStorage.h"
#include "slots/kit/prizes/Prizes.h"
#include "slots/view/SlotGameSecretsAnalytic.h"
#include "support/BuildObject.h"

using namespace slots;

namespace {

template <class T> T From(const char* json) { return ReadRecord<T>(*Json::Parse(json)); }

}  // namespace

// What the next bet asks for follows the casino's answers and the game, and each change of it is reported.
TEST(SlotDataStorage, KeepsTheInputUntilAnotherComes) {
  World world;
  std::string reported;
  Analytic::Sent.Subscribe(&world, [&](const AnalyticEvent& event) {
    if (event.name == "mq_input_changed") reported += event.DataJson().Write();
  });
  SlotDataStorage storage;
  const std::pair<Json, std::string> settings[] = {{3, R"({"lastInput":0,"newInput":3})"},
                                                   {"3", ""},
                                                   {"+4", R"({"lastInput":3,"newInput":4})"},
                                                   {nullptr, R"({"lastInput":4,"newInput":0})"},
                                                   {2.5, R"({"lastInput":4,"newInput":2})"},
                                                   {"5e1", R"({"lastInput":2,"newInput":0})"},
                                                   {99999999999, ""}};
  for (const auto& [input, report] : settings) {
    storage.SetInput(input);
    EXPECT_EQ(std::exchange(reported, ""), report) << input.Write();
  }

  const std::pair<const char*, const char*> answers[] = {{R"({"betAmount":2,"input":7,"output":{}})", "7"},
                                                         {R"({"input":" ","output":{}})", "7"},
                                                         {R"({"output":{}})", "7"},
                                                         {R"({"input":"x/y","output":{}})", R"("x/y")"}};
  for (auto [answer, input] : answers) {
    ASSERT_TRUE(storage.SetPlayResponse(*Json::Parse(answer)));
    EXPECT_EQ(storage.Input().Write(), input) << answer;
  }
  // A result may come as a text. One that is cut off is none, and leaves all as it was.
  for (const char* answer : {R"({"input":9,"output":""})", R"({"input":9,"output":"{\"win\":1"})", R"({"input":9})"}) {
    EXPECT_FALSE(storage.SetPlayResponse(*Json::Parse(answer))) << answer;
    EXPECT_EQ(storage.Input(), Json("x/y"));
  }
  ASSERT_TRUE(storage.SetPlayResponse(*Json::Parse(R"({"output":"{\"win\":1}"})")));
  EXPECT_EQ(storage.PlayResponse()->Output["win"].Int(), 1);
  // Results keep their texts and the cents of their amounts.
  ASSERT_TRUE(storage.SetPlayResponse(*Json::Parse(R"({"output":{"kind":"a/b","win":1234567.10}})")));
  EXPECT_EQ(storage.PlayResponse()->Output.Write(), R"({"kind":"a/b","win":1234567.10})");
}

TEST(Prizes, ShowAJackpotByItsPictureOrItsName) {
  auto prizes =
      From<PrizeGame>(
          R"({"prizes": {"jackpots": {"MINI": 10, "MAJOR": 50, "GRAND": 500}, "jackpot": {"picture": "games/quennel/undrawn_{0}"},
    "kinds": {"MINI": {"picture": "games/quennel/coin_{0}"}, "MAJOR": {"text": "{0} ×"}, "x": {"big": 5}, "..6": {"style": "low"}, "7..": {"style": "high"}}}})")
          .prizes;
  EXPECT_EQ(prizes.LookOf("MINI", 1).picture, "games/quennel/coin_mini");
  EXPECT_EQ(prizes.LookOf("GRAND", 1).picture, "");  // nobody has drawn it
  EXPECT_EQ(prizes.LookOf("GRAND", 1).text, "GRAND");
  EXPECT_EQ(prizes.LookOf("MAJOR", 1).text, "MAJOR");

  // What is worth more looks it; money is of no range.
  EXPECT_FALSE(prizes.LookOf("x3", 1).isBig);
  EXPECT_TRUE(prizes.LookOf("x5", 1).isBig);
  EXPECT_EQ(prizes.LookOf("4", 1, PrizeUnit::Count).style, "low");
  EXPECT_EQ(prizes.LookOf("25", 1, PrizeUnit::Count).style, "high");
  EXPECT_EQ(prizes.LookOf("25", 1).style, "");

  // On a symbol it keeps its picture when it has collected money.
  auto lantern = From<SlotIcon>(R"({"id": 11, "icon": "games/tovarrin/symbols/lantern"})");
  for (const char* prize : {"MINI", "MINI+|2"})
    EXPECT_EQ(prizes.IconOf(lantern, prize)->Icon, "games/tovarrin/symbols/lantern_mini") << prize;
  EXPECT_EQ(prizes.IconOf(lantern, "2")->Icon, lantern.Icon);
}

// What passes by is what its place says; the casino's own chances are for all else.
TEST(Prizes, PassByAsTheirPlaceSays) {
  auto prizes =
      From<PrizeGame>(R"({"prizes": {"symbols": [9], "chances": {"1": 1}, "passing": {"13": {"x2": 1}}, "tables": [
    {"board": true, "rows": [0], "chances": {"50": 1}}, {"board": true, "chances": {"2": 1}},
    {"freeSpinKinds": ["FG1"], "reels": [4], "chances": {"5": 1}}, {"free": true, "chances": {"3": 1}},
    {"when": "covered", "chances": {"4": 1}}, {"free": true, "symbols": [20], "chances": {"FG|7": 1}}]}})")
          .prizes;
  const std::tuple<int, PrizePlace, std::string> places[] = {{9, {}, "1"},
                                                             {9, {.reel = 4}, "1"},
                                                             {9, {.when = "covered"}, "4"},
                                                             {9, {.reel = 4, .freeSpinKind = "FG1"}, "5"},
                                                             {9, {.reel = 3, .freeSpinKind = "FG1"}, "3"},
                                                             {9, {.reel = 4, .freeSpinKind = ""}, "3"},
                                                             {9, {.reel = 2, .row = 0, .isOnBoard = true}, "50"},
                                                             {9, {.reel = 2, .row = 1, .isOnBoard = true}, "2"},
                                                             {13, {.reel = 4, .freeSpinKind = "FG1"}, "x2"},
                                                             {20, {}, ""},
                                                             {20, {.freeSpinKind = "FG0"}, "FG|7"},
                                                             {1, {}, ""}};
  for (const auto& [symbol, place, drawn] : places)
    EXPECT_EQ(prizes.Draw(symbol, 1, place), drawn) << symbol << " on " << place.reel << "/" << place.row;
}

TEST(SlotGameConfig, DrawsWhatMayComeAsOftenAsItShould) {
  Random::Shared() = Random(5);
  auto config = From<SlotGameConfig>(R"({"icons": [{"id": 1}, {"id": 2}, {"id": 3, "size": "Double"}]})");
  const int two[] = {1, 3}, all[] = {1, 2, 3};
  for (int i = 0; i < 20; ++i) {
    EXPECT_EQ(config.GetRandomIcon(two)->Id, 2);
    EXPECT_TRUE(config.GetRandomIcon(all));  // nothing may come: any does, but it ends
    EXPECT_NE(config.GetRandomIconFromIncluded(two)->Id, 2);
  }
  auto prizes = From<SlotPrizeProbabilities>(R"({"probabilities": [
    {"prize": "a", "probability": 1}, {"prize": "b", "probability": 1}, {"prize": "c", "probability": 2}]})");
  std::map<std::string, int> drawn;
  for (int i = 0; i < 4000; ++i) ++drawn[prizes.GetRandomSymbolMetaFromConfig()];
  EXPECT_NEAR(drawn["Prize|a"], 1000, 150);
  EXPECT_NEAR(drawn["Prize|b"], 1000, 150);
  EXPECT_NEAR(drawn["Prize|c"], 2000, 150);
}

TEST(SlotGameSecretsAnalytic, ReportsEachSecretOnceWithItsCount) {
  World world;
  std::string reported;
  Analytic::Sent.Subscribe(&world, [&](const AnalyticEvent& event) { reported += event.DataJson().Write() + " "; });
  auto* secrets = BuildObject(R"([{"is": "SlotGameSecretsAnalytic", "gameName": "Brellow", "serverId": "Brellow"}])")
                      ->Get<SlotGameSecretsAnalytic>();
  world.Step(0.01f);
  secrets->IncreaseSecretActivatesCount("lion", 1, SecretActivationType::Click);
  secrets->IncreaseSecretActivatesCount("gate", 1, SecretActivationType::Acceleration);
  secrets->IncreaseSecretActivatesCount("lion", 2, SecretActivationType::Acceleration);  // how it began counts
  EXPECT_EQ(reported, "");
  secrets->SendAllSecretsAnalyticEvent();
  EXPECT_EQ(
      std::exchange(reported, ""),
      R"({"game_name":"Brellow","server_id":"brellow","secret_name":"lion","count":3,"activation_type":"Click"} )"
      R"({"game_name":"Brellow","server_id":"brellow","secret_name":"gate","count":1,"activation_type":"Acceleration"} )");
  secrets->SendAllSecretsAnalyticEvent();
  EXPECT_EQ(reported, "");
  secrets->SendSecretAnalyticEventImmediately("lion", 7, "height");
  EXPECT_EQ(reported, R"({"game_name":"Brellow","server_id":"brellow","secret_name":"lion","height":7} )");
}
