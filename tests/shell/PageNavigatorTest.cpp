#include <gtest/gtest.h>

#include "core/ControllersManager.h"
#include "core/names/PageId.h"
#include "core/names/SubPageId.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/ui/Touch.h"
#include "shell/pages/DefaultSubPage.h"
#include "shell/pages/LocationEvent.h"
#include "shell/pages/PageNavigator.h"
#include "shell/toppanel/TopPanelModel.h"
#include "support/Popups.h"
#include "support/Underway.h"

using namespace shell;

namespace {

const char* scene = R"({"children": [
  {"name": "Pages", "children": [
    {"name": "Lobby", "components": [{"is": "Canvas"}, {"is": "DefaultPage", "pageIdentifier": "GameSelector"}]},
    {"name": "Profile", "components": [{"is": "Canvas"}, {"is": "DefaultPage", "pageIdentifier": "Profile"}], "children": [
      {"name": "Main", "components": [{"is": "Canvas"}, {"is": "DefaultSubPage", "subPage": "Feature", "isMainSubPage": true}]},
      {"name": "Rules", "components": [{"is": "Canvas"}, {"is": "DefaultSubPage", "subPage": "Rules", "backPage": "Feature"}]}]},
    {"name": "Purchase", "components": [{"is": "Canvas"}, {"is": "DefaultPage", "pageIdentifier": "Purchase"}]},
    {"name": "Login", "components": [{"is": "Canvas"}, {"is": "DefaultPage", "pageIdentifier": "Login"}]}]},
  {"name": "Navigator", "components": [{"is": "PageNavigator", "pageContainer": "Pages"}]}]})";

struct Navigation : testing::Test {
  World world;
  PageNavigator* navigator = nullptr;
  void SetUp() override {
    navigator = Template::FromJson(*Json::Parse(scene)).Build<PageNavigator>(nullptr);
    world.Step(0.1f);
  }
  std::string Shown() const {
    std::string all;
    for (PageId id : {PageId::GameSelector, PageId::Profile, PageId::Purchase, PageId::Login})
      if (navigator->GetPage(id)->IsActive()) all += NameOf(id) + " ";
    return all;
  }
};

}  // namespace

TEST_F(Navigation, HistoryIsCutWhereThePlayerReturns) {
  EXPECT_EQ(Shown(), "GameSelector ");
  for (PageId page : {PageId::Profile, PageId::Purchase, PageId::Login, PageId::Profile}) OpenPageAnyway(page);
  EXPECT_EQ(Shown(), "Profile ");
  navigator->ReturnPreviousPage();
  EXPECT_EQ(Shown(), "GameSelector ");
  navigator->ReturnPreviousPage();  // nothing to go back to
  EXPECT_EQ(Shown(), "GameSelector ");
  OpenPageInstead(PageId::Profile);
  navigator->ReturnPreviousPage();
  EXPECT_EQ(Shown(), "GameSelector ");
}

TEST_F(Navigation, BackClosesWhatLiesOnTopThenSubPagesThenThePage) {
  OpenPageAnyway(PageId::Profile);
  EXPECT_TRUE(navigator->TryActivateSubPage(SubPageId::Rules));
  OpenPageAnyway(PageId::Login, {}, true);
  OpenPageAnyway(PageId::Purchase, {}, true);
  EXPECT_EQ(Shown(), "Profile Purchase Login ");
  navigator->ReturnPreviousPage();
  EXPECT_EQ(navigator->CurrentOverlappedPage()->PageIdentifier(), PageId::Login);
  navigator->ReturnPreviousPage();
  EXPECT_EQ(Shown(), "Profile ");
  navigator->ReturnPreviousPage();
  EXPECT_EQ(navigator->CurrentSubPageId(), SubPageId::Feature);
  navigator->ReturnPreviousPage();
  EXPECT_EQ(Shown(), "GameSelector ");
}

TEST_F(Navigation, APageOpenedAgainHasItsOwnPanelBack) {
  TopPanelModel panel;
  panel.Init();
  OpenPageAnyway(PageId::Profile);
  navigator->TryActivateSubPage(SubPageId::Rules);
  EXPECT_EQ(panel.GetTopPanelId(TopPanelBlockType::NavigationButtons), TopPanelBlockId::GameScreenButton);
  OpenPageAnyway(PageId::Profile);
  EXPECT_EQ(navigator->CurrentSubPageId(), SubPageId::None);
  EXPECT_EQ(panel.GetTopPanelId(TopPanelBlockType::NavigationButtons), TopPanelBlockId::BackToLobbyButton);
}

TEST_F(Navigation, AListenerMayLeadElsewhereWhileThePageChanges) {
  navigator->PageChanged.Subscribe(&world, [](IPage* page) {
    if (page->PageIdentifier() == PageId::Purchase) OpenPageAnyway(PageId::Login);
  });
  OpenPageAnyway(PageId::Purchase);
  EXPECT_EQ(Shown(), "Login ");
  EXPECT_TRUE(navigator->IsLocked());
  world.Run(0.7f);
  EXPECT_FALSE(navigator->IsLocked());
}

TEST_F(Navigation, APageMayLeadElsewhereWhileItCloses) {
  OpenPageAnyway(PageId::Profile);
  auto* rules = navigator->GetPage(PageId::Profile)->TryActivateSubPage(SubPageId::Rules);
  bool asked = false;
  dynamic_cast<DefaultSubPage*>(rules)->Deactivated.Subscribe(&world, [&] {
    if (!std::exchange(asked, true)) OpenPageAnyway(PageId::Purchase);
  });
  OpenPageAnyway(PageId::Login);
  EXPECT_EQ(Shown(), "Purchase ");
  for (const char* before : {"Profile ", "GameSelector ", "GameSelector "}) {
    navigator->ReturnPreviousPage();
    EXPECT_EQ(Shown(), before);
  }
}

TEST_F(Navigation, NothingLeadsAwayUnaskedFromWhatIsUnderWay) {
  FakePopups popups;
  FakeUnderway payment, battle;
  battle.isOn = false;
  payment.question = {"It isn't paid yet.", "Close it?", "", "", [&](auto goOn) {
                        payment.isOn = false;
                        goOn();
                      }};
  OpenPageWhenFree(PageId::Profile);
  OpenPage(PageId::Profile);
  OpenPage(PageId::Purchase);  // another wish: one question at a time
  EXPECT_EQ(popups.shown.size(), 2u);
  EXPECT_EQ(popups.Last().title + popups.Last().text, "Close it?It isn't paid yet.");
  EXPECT_EQ(Shown(), "GameSelector ");

  battle.isOn = true;  // he hasn't read of it
  popups.Press(1);
  EXPECT_EQ(Shown(), "GameSelector ");
  EXPECT_TRUE(payment.isOn);
  popups.Press(1);
  EXPECT_EQ(Shown(), "Purchase ");
  EXPECT_FALSE(payment.isOn);

  navigator->ReturnPreviousPage();
  EXPECT_EQ(Shown(), "Purchase ");
  battle.goesOnAt = PageId::Profile;
  OpenPage(PageId::GameSelector);
  EXPECT_EQ(Shown(), "Profile ");
}
