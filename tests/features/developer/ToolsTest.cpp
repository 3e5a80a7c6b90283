#include <gtest/gtest.h>

#include "core/Features.h"
#include "core/market/InfoMQContainer.h"
#include "engine/scene/World.h"
#include "features/developer/OfflineMode.h"
#include "features/developer/reskin/ReskinLayout.h"
#include "support/LogEar.h"

using namespace features::developer;

TEST(DeveloperTools, BuildsForPlayersHaveNone) {
  auto has = [] {
    return std::ranges::any_of(FeatureEntries("lasting"),
                               [](const Json& one) { return one.Text() == "features/developer/Panel"; });
  };
  EXPECT_TRUE(has());
  for (const char* type : {"Marquell_Prod", "Trunvex_Prod", "Marquell_Preprod"}) {
    InfoMQContainer::Use(
        std::make_shared<InfoMQContainer>(ReadRecord<InfoMQContainer>(Json::Object({{"typeServer", type}}))));
    EXPECT_FALSE(has()) << type;
  }
  InfoMQContainer::Use(nullptr);
}

TEST(ReskinLayout, TakesWhatItUnderstandsAndGoesBack) {
  World world;
  Object* root = Object::New("Game", nullptr);
  Object *frame = Object::New("Frame", root), *shadow = Object::New("Shadow", root);
  frame->SetPosition({10, 20});
  frame->SetSize({300, 200});
  ReskinLayout layout(
      *root,
      ReadValue<std::vector<ReskinElement>>(*Json::Parse(
          R"([{"name": "Frame", "main": "Frame", "dependents": ["Shadow", "Nowhere"]}, {"name": "Missing", "main": "Missing"}])")));
  EXPECT_EQ(layout.GetJson(),
            R"({"Frame":{"x":"10","y":"20","width":"300","height":"200","scale":"1","preserveAspect":"False"}})");

  struct Case {
    const char* answer;
    Vec2 place, size;
  };
  for (const Case& one :
       {Case{R"("{\"Frame\":{\"x\":\"-4.5\"}}")", {-4.5f, 20}, {300, 200}},  // as a JSON string
        Case{R"({"Frame": {"y": "7,5", "width": "abc"}, "Other": {"x": "1"}})", {-4.5f, 7.5f}, {300, 200}},
        Case{"<html>", {-4.5f, 7.5f}, {300, 200}}, Case{" ", {10, 20}, {300, 200}}}) {
    layout.SetLoadedRectTransforms(one.answer);
    layout.SetReskin();
    for (const Object* object : {frame, shadow}) {
      EXPECT_EQ(object->LocalPosition(), one.place) << one.answer;
      EXPECT_EQ(object->Size(), one.size) << one.answer;
    }
  }
}

TEST(OfflineMode, FindsTheFirstAnswerThatFits) {
  auto config = ReadRecord<OfflineModeResponsesConfig>(*Json::Parse(R"({"offlineModeResponseData": [
    {"requestKey": "GetProfile", "subUrl": "/news", "content": "first"}, {"requestKey": "GetProfile", "content": "second"},
    {"subUrl": "/shop", "content": "by its address"}, {"requestKey": "LobbyTiles"}]})"));
  EXPECT_EQ(config.GetOfflineModeResponse("GetProfile", "/shop"), "first");
  EXPECT_EQ(config.GetOfflineModeResponse("", "/shop"), "by its address");
  std::string heard;
  LogEar ear([&](const std::string& line) { heard = line; });
  EXPECT_EQ(config.GetOfflineModeResponse("LobbyTiles", "/shop"), "");  // there, but without a content
  EXPECT_NE(heard.find("Response to the request: LobbyTiles, subUrl: /shop was not found"), heard.npos) << heard;

  OfflineModeManager manager;
  manager.EnableCustomResponses(true, {{{"/news", "{}"}}});
  manager.EnableCustomResponses(false);
  EXPECT_FALSE(manager.UsesCustomResponses());
  manager.EnableCustomResponses(true);  // keeps the earlier ones
  EXPECT_EQ(manager.CustomResponses().size(), 1u);
}
