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

  casino.Break({.route = "GET /api/v2/notifications/inbox/1", .delay = std::chrono::milliseconds(300)});
  Tap(List()->RowOf(0));
  Tap("Message/ToList");
  EXPECT_EQ(Unread(), 3);  // he hasn't seen it
  Tap(List()->RowOf(1));
  ASSERT_TRUE(Until([&] { return Title() == "Your manager has a present for you"; }));
  EXPECT_EQ(Unread(), 2);
  std::this_thread::sleep_for(std::chrono::milliseconds(350));
  world->Run(0.5f);
  EXPECT_EQ(Title(), "Your manager has a present for you");
  EXPECT_EQ(Unread(), 2);

  Tap("Message/ToList");
  Tap("Messages/ReadAll");
  EXPECT_EQ(Unread(), 0);
  EXPECT_FALSE(At("Messages/ReadAll"));
}
