/*
 * Tests the menu's ways out of the client: signing out, the support chat, and support by phone or
 * messenger. The fixture enters with a member's account and waits for his profile, so the models
 * are filled before a test begins. Popups and opened addresses go to fakes, which a test reads or
 * answers, while the casino's replies are broken on demand.
 */
#include <gtest/gtest.h>

#include "core/market/CountryContainer.h"
#include "engine/data/Localization.h"
#include "engine/ui/Button.h"
#include "models/ProfileModel.h"
#include "services/device/SupportService.h"
#include "shell/loading/GameLoader.h"
#include "shell/menu/SupportChat.h"
#include "support/Browse.h"
#include "support/BuildObject.h"
#include "support/FakeRemoteConfig.h"
#include "support/Line.h"
#include "support/Opener.h"
#include "support/Popups.h"

using namespace shell;

namespace {

struct Menu : Line {
  FakePopups popups;
  Menu() : Line({.demo = false}) {
    Enter();
    Ask("profile");
    UntilIdle();
  }
};

}  // namespace

TEST_F(Menu, ASignOutThatFailsLeavesNobodyUnderTheCover) {
  Object* menu = BuildObject(R"([{"is": "LogoutManager"}, {"is": "GameLoader"}, {"is": "Image"}, {"is": "Button"},
    {"is": "LeftPanelButton", "buttonType": "Logout"}, {"is": "LeftPanelController"}])");
  world.Step(0);
  auto* cover = menu->Get<GameLoader>();
  menu->Get<Button>()->Click();
  // The failure is set before the popup is answered, because that answer starts the sign-out. It
  // holds for one request, so the repeat further down succeeds.
  casino.Break({.route = "POST /api/v2/auth", .times = 1, .status = 400});
  popups.Press(1);
  EXPECT_TRUE(cover->IsActive());
  ASSERT_TRUE(Until([&] { return popups.Last().kind == PopupData::ErrorConnect; }));
  world.Run(2);
  EXPECT_FALSE(cover->IsActive());

  popups.Press(0);  // again
  ASSERT_TRUE(Until([] { return GetModel<PlayerModel>()->Demo() && !GetModel<PlayerModel>()->AccessToken().empty(); }));
  world.Run(2);
  EXPECT_FALSE(cover->IsActive());
  // The question and the one error: the successful repeat shows nothing.
  EXPECT_EQ(popups.shown.size(), 2u);
}

TEST_F(Menu, TheMarketDecidesWhetherPlayersLeaveFromHere) {
  auto& elements = const_cast<CountryData&>(CountryContainer::Current()).countryDependingUIElements.hidableUiElement;
  // A copy, since the loop changes the shared country data in place and the last line must put it
  // back.
  const auto usual = elements;
  for (bool leave : {false, true}) {
    std::ranges::find(elements, ElementsUI::LogoutInMainMenu, &HidableUiElement::type)->isActive = leave;
    Object* menu = BuildObject(R"([{"is": "Image"}, {"is": "Button"}, {"is": "LeftPanelButton", "buttonType": "Logout"},
      {"is": "LeftPanelController"}])");
    world.Step(0);
    EXPECT_EQ(menu->Get<Button>()->IsInteractable(), leave);
  }
  elements = usual;
}

TEST_F(Menu, TheSupportChatIsToldWhoAsksAndNobodyElseIs) {
  Opener opener;
  auto* remote = FakeRemoteConfig::Build();
  world.Step(0);
  auto& profile = *GetModel<ProfileModel>();
  profile.IsLoaded = true;
  profile.ProfileData.UserId = 7;
  // The number carries a separator and a second userName. Both must arrive encoded, + as %2B, the
  // space as %20, & as %26 and = as %3D, so that the only userName is 7, the player's id.
  profile.ProfileData.PhoneNumber = "+375 29&userName=8";
  remote->Send({{"support_chat_url", "http://help.example/chat"}});
  EXPECT_FALSE(SupportChat::IsOffered());  // not over an open line
  SupportChat::Open(remote);
  remote->Send({{"support_chat_url", "https://help.example/chat"}});
  SupportChat::Open(remote);
  std::string seen = opener.Seen();
  EXPECT_EQ(seen.find("userName"), seen.npos) << "anybody may read a program's arguments";
  // The first two characters stand before the address, as in "1|tel:" below. The address itself is
  // asked for like a browser would, and its redirect holds the player's data.
  seen = Browse(world, "GET", seen.substr(2));
  EXPECT_NE(seen.find("Location: https://help.example/chat?email="), seen.npos) << seen;
  EXPECT_NE(seen.find("UserId_7&phone=%2B375%2029%26userName%3D8&userName=7&token="), std::string::npos) << seen;
}

TEST_F(Menu, SupportIsCalledHoweverItsNumberIsWritten) {
  Localization::Instance().ImportCsv("term,en\nSupport_Tel,0700 (75) 75\n", Localization::Import::Merge);
  Opener opener;
  services::SupportService::OpenVipDial();  // nobody has named a number of its own
  // Spaces and brackets are dropped: "0700 (75) 75" is dialled as 07007575.
  EXPECT_EQ(opener.Seen(), "1|tel:07007575");
  Localization::Instance().ImportCsv("", Localization::Import::Replace);
}

TEST_F(Menu, SupportIsReachedFromAComputerThatNeitherCallsNorChats) {
  {
    Opener opener("tel:");
    // When the number can't be dialled, a popup shows it on its last line, so the player can call
    // from elsewhere.
    services::SupportService::OpenSupportDial();
    ASSERT_TRUE(Until([&] { return !popups.shown.empty(); }));
    EXPECT_TRUE(popups.Last().text.ends_with("\n" + Term("Support_Tel")));
  }
  {
    Opener opener("viber:");
    services::SupportService::OpenViber();
    // When the messenger's own address can't be opened, its store page is opened instead.
    EXPECT_TRUE(Until([&] { return opener.HasOpened(); }));
    EXPECT_EQ(opener.Seen(), "1|" + Term("SupportService_Viber_Android_StoreLink"));
  }
  Opener opener;
  services::SupportService::OpenTelegram();
  const std::string chat = opener.Seen();
  EXPECT_TRUE(chat.starts_with("1|" + Term("SupportService_TG_ChatLink")));
  world.Run(3);
  // The World's clock doesn't move real time, so a real pause gives a late second opening its
  // chance to show.
  std::this_thread::sleep_for(std::chrono::milliseconds(300));
  EXPECT_EQ(opener.Seen(), chat);  // and nothing beside it
}
