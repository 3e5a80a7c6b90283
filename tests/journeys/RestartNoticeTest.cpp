#include "engine/data/Localization.h"
#include "engine/files/Content.h"
#include "support/Journey.h"
#include "support/Underway.h"

namespace {

// Its server of content breaks.
struct RestartNotice : Journey {
  RestartNotice() : Journey({.demo = false, .scene = "packages"}) {}
  bool IsTold() const {
    const std::string said = engine::Term("ForceCDNChangePopupMessage");
    for (const auto* text : Popup() ? Popup()->Host()->GetAllBelow<engine::Text>() : std::vector<engine::Text*>())
      if (text->GetText().starts_with(said.substr(0, said.find('{')))) return true;
    return false;
  }
};

}  // namespace

// The client begins anew after a countdown. The notice has no button, so it mustn't cover a battle that has just begun.
TEST_F(RestartNotice, LeavesHimWhatHasBegun) {
  ASSERT_TRUE(ArrivesInLobby());
  casino.Break({.route = "GET /content/*", .times = -1, .line = standin::Reply::Sent::Dropped});
  for (const char* name : {"one.json", "two.json", "three.json"}) engine::Content::Shared().Get(name);
  ASSERT_TRUE(Until([&] { return IsTold(); }));
  {
    FakeUnderway battle;
    world->Run(1);
    EXPECT_FALSE(IsTold());
    world->Run(6);
    EXPECT_EQ(world->SceneName(), "MainScene");
  }
  EXPECT_TRUE(Until([&] { return IsTold(); }));
  EXPECT_TRUE(Until([&] { return world->SceneName() != "MainScene"; }));
}
