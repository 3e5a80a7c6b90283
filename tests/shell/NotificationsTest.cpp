#include <gtest/gtest.h>

#include "core/SeverActionPageMapping.h"
#include "shell/notifications/NotificationController.h"
#include "support/BuildObject.h"
#include "support/Line.h"
#include "support/Pages.h"
#include "support/Popups.h"

using namespace shell;

namespace {

struct Notifications : Line {
  ToldPages pages;
  ToldPopups popups;
  Notifications() : Line({.scene = "two-tiles"}) {
    Enter();
    casino.Answer(
        "GET /api/v2/news",
        *Json::Parse(
            R"({"list": [{"id": 3, "title": "Old", "finishShow": "1000"}, {"id": 4, "title": "Fresh", "finishShow": "4102444800000"}]})"));
  }
  void Open() {
    BuildObject(R"([{"is": "NotificationController"}])");
    Until([this] { return !popups.shown.empty(); });
  }
  std::string Titles() {
    std::string titles;
    for (const auto& popup : popups.shown) titles += popup->title + " ";
    return titles;
  }
};

}  // namespace

TEST_F(Notifications, AMessageLeadsToItsPageAndIsRead) {
  core::SeverActionPageMapping::RegisterPageData("BRELLOW", PageId::Brellow);
  Open();
  ASSERT_EQ(Titles(), "Hello Fresh ");  // what has ended is not shown
  ToldPopup& message = *popups.shown[0];
  EXPECT_TRUE(message.ConditionToShow());
  pages.place.page = PageId::Profile;
  EXPECT_FALSE(message.ConditionToShow());  // it comes again another time
  message.callbacks[0]();
  EXPECT_EQ(pages.went, "Brellow ");
  UntilIdle();
  EXPECT_EQ(casino.Seen("POST /api/v2/notifications/inapp/confirm").size(), 1u);

  // What still waits doesn't come twice.
  pages.ActivatePage(PageId::GameSelector);
  UntilIdle();
  EXPECT_EQ(Titles(), "Hello Fresh ");

  // Back in the lobby, only what is new or unread comes. A broken answer holds it back until the next visit.
  for (const auto& popup : popups.shown) popups.HidePopup(popup.get());
  popups.shown.clear();
  casino.Break({.route = "GET /api/v2/notifications/inapp", .times = 1, .status = 400});
  pages.ActivatePage(PageId::GameSelector);
  UntilIdle();
  EXPECT_EQ(Titles(), "");
  pages.ActivatePage(PageId::GameSelector);
  Until([this] { return !popups.shown.empty(); });
  EXPECT_EQ(Titles(), "Fresh ");
}

TEST_F(Notifications, APictureThatNeverComesHoldsNobodyUp) {
  ControllersManager::Instance().RemoveController(&popups);
  Template("shell/Popups").Build(nullptr);
  world.Run(0.1f);
  casino.Break({.route = "GET /slow.png", .delay = std::chrono::seconds(30)});
  InApp message;
  message.data.imageUrl = casino.BaseUrl() + "/slow.png";
  auto* shown = dynamic_cast<Component*>(GetController<IPopupManager>()->Show(PopupData::NotificationInAppImage));
  dynamic_cast<IPopup*>(shown)->UpdateData(message);
  float below = shown->Host()->LocalPosition().y;
  world.Run(9);
  EXPECT_EQ(shown->Host()->LocalPosition().y, below);
  world.Run(2);
  EXPECT_EQ(shown->Host()->LocalPosition().y, 0);
}
