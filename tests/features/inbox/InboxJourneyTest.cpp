#include "engine/ui/ScrollView.h"
#include "features/inbox/InboxPage.h"
#include "models/InboxModel.h"
#include "support/Journey.h"

using namespace features::inbox;

namespace {

struct InboxJourney : Journey {
  int Unread() const { return GetModel<InboxModel>()->InboxCount(); }
  std::string Title() const { return Words("Words/View/All/Title"); }
  RecycledList* List() const {
    Object* list = At("Messages/List");
    return list ? list->Get<RecycledList>() : nullptr;
  }
};

}  // namespace

TEST_F(InboxJourney, AMessageIsReadOnceItShowsAndALateOneShowsNowhere) {
  ASSERT_TRUE(ArrivesInLobby());
  ASSERT_TRUE(Until([&] { return Unread() == 3; }));
  Tap("Row/MenuButton");
  Tap("Rows/Inbox", 1.2f);
  ASSERT_TRUE(Until([&] { return List() && List()->RowOf(1); }));
  world->Run(0.5f);

  casino.Hold("GET /api/v2/notifications/inbox/1");
  Tap(List()->RowOf(0));
  Tap("Message/ToList");
  EXPECT_EQ(Unread(), 3);  // he hasn't seen it
  Tap(List()->RowOf(1));
  ASSERT_TRUE(Until([&] { return Title() == "Your manager is there for you"; }));
  EXPECT_EQ(Unread(), 2);
  casino.Release();
  ASSERT_TRUE(Until([&] { return Http::Shared().InFlight() == 0; }));
  world->Run(0.5f);
  EXPECT_EQ(Title(), "Your manager is there for you");
  EXPECT_EQ(Unread(), 2);

  Tap("Message/ToList");
  int messages = List()->Count();
  Tap(List()->RowOf(0));
  ASSERT_TRUE(Until([&] { return At("Foot/Remove") != nullptr; }));
  world->Run(0.5f);
  Tap("Foot/Remove");
  casino.Hold("DELETE /api/v2/notifications/inbox/delete");
  AnswerPopup("Ok", 0.6f);
  Tap("Message/ToList");  // he doesn't wait until it is gone
  casino.Release();
  ASSERT_TRUE(Until([&] { return List()->Count() == messages - 1; }));
  EXPECT_EQ(List()->RowOf(0)->Child("Words/Title")->Get<Text>()->GetText(), "Your manager is there for you");
  EXPECT_EQ(casino.Seen("DELETE /api/v2/notifications/inbox/delete").back().body, R"({"messageIds":[1]})");

  // Its button leads on, though the casino has no word for it.
  Tap(List()->RowOf(3));
  ASSERT_TRUE(Until([&] { return Title() == "Brellow has new free spins" && IsShown(At("Foot/Go")); }));
  EXPECT_EQ(Words("Foot/Go/Label"), "Continue");
  Tap("Message/ToList");

  Tap("Messages/ReadAll");
  EXPECT_EQ(Unread(), 0);
  EXPECT_FALSE(At("Messages/ReadAll"));
}

// The second page comes after the list has given it up. Asked for again, it still begins where the first one ended.
TEST_F(InboxJourney, ALatePageLeavesNoMessageOut) {
  const char* route = "POST /api/v2/notifications/inbox";
  auto answerUpTo = [&](int last) {
    Json messages;
    for (int id = last - 19; id <= last; ++id) messages.Add(Json::Object({{"inBoxId", id}, {"title", "A message"}}));
    casino.Answer(route, Json::Object({{"lastRecordIndex", last}, {"hasNext", true}, {"messages", messages}}));
  };
  ASSERT_TRUE(ArrivesInLobby());
  answerUpTo(20);
  OpenPage(PageId::Inbox);
  ASSERT_TRUE(Until([&] { return List() && List()->Count() == 20; }));

  answerUpTo(40);
  casino.Hold(route);
  List()->ScrollTo(19);
  static_cast<World&>(*world).Run(31);  // at once, whatever the casino owes
  ASSERT_TRUE(Sees("Content/Failed/Again"));
  At("Messages/List")->Get<ScrollView>()->SetVerticalPosition(0);
  casino.Release();
  ASSERT_TRUE(Until([] { return Http::Shared().InFlight() == 0; }));
  world->Run(0.5f);
  Tap("Content/Failed/Again");
  ASSERT_TRUE(Until([&] { return List()->Count() == 40; }));
  EXPECT_NE(casino.Seen(route).at(2).body.find(R"("intervalFirstIndex":21)"), std::string::npos);
}
