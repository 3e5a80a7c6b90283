#include <gtest/gtest.h>

#include <future>

#include "core/phone/Phone.h"
#include "engine/base/Codes.h"
#include "engine/data/Json.h"
#include "engine/device/AppLifecycle.h"
#include "engine/device/DeepLink.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "models/GameData.h"
#include "models/PlayerModel.h"
#include "shell/autostart/GameAutoStartController.h"
#include "shell/menu/AnimatedMenu.h"
#include "shell/push/DataPushManager.h"
#include "shell/push/RedirectManager.h"
#include "support/Pages.h"
#include "support/Popups.h"
#include "support/Underway.h"

using namespace shell;

namespace {

std::string cards;  // what slid in, in its order

struct ToldCard : Component, IDataPushCard {
  void Init(const PushData& data, bool) override { text = data.Message; }
  void SetDownloadedSprite(PicturePtr) override {}
  Routine RunPopup() override {
    cards += text + " ";
    co_await Seconds(1);
  }
  std::string text;
};
const Component::Known<ToldCard> card;

struct ToldPhone : Phone {
  std::string link;
  std::string GetActionAndComponent() override { return link; }
  void ResetDeeplink() override { link.clear(); }
};

struct Pushes : testing::Test {
  World world;
  ToldPhone* phone = new ToldPhone;
  std::optional<FakePopups> popups;
  std::optional<FakePages> pages;

  Pushes() {
    cards.clear();
    Phone::Use(std::unique_ptr<Phone>(phone));
    models::GetModel<models::PlayerModel>()->SetToken("t", 7, false);
    popups.emplace();
    pages.emplace();
    Template::FromJson(*Json::Parse(R"({"components": [{"is": "PushManager"}, {"is": "RedirectManager"},
      {"is": "PushAutoStartHandler"}, {"is": "URLDeviceHandler"}, {"is": "URLAutoStartHandler"},
      {"is": "DataPushManager", "content": "Cards", "universalTemplate": {"components": [{"is": "ToldCard"}]}},
      {"is": "GameAutoStartController", "prioritorizedHandlersList": [":PushAutoStartHandler", ":URLDeviceHandler", ":URLAutoStartHandler"]}],
      "children": [{"name": "Cards"}]})"))
        .Build(nullptr);
    world.Run(0.2f);
  }
  ~Pushes() override { Phone::Use(nullptr); }
  void Push(std::map<std::string, std::string> data, std::string id = "", bool notification = false) {
    PushMessage message{id, "casino", std::move(data)};
    if (notification) message.notification = {.title = "Come back"};
    phone->MessageReceived.Raise(message);
    world.Run(0.1f);
  }
  std::string Went() { return std::exchange(pages->went, ""); }
};

}  // namespace

TEST_F(Pushes, OpenWhatTheyAskFor) {
  Push({{"target", "account_info"}});
  EXPECT_EQ(Went(), "GameSelector Profile ");
  Push({{"target", "DEPOSIT$card"}, {"param", ToBase64(R"([{"sum":"5","type":"x"}])")}});
  EXPECT_EQ(Went(), R"(GameSelector Purchase({"type":"card","sum":"5"}) )");
  Push({{"target", "account_info"}, {"param", ""}});
  EXPECT_EQ(Went(), "GameSelector Profile ");  // nothing of the last push stays
  Push({{"target", "vip_benefits"}});
  EXPECT_EQ(Went(), "GameSelector VipPrivilege(VipBenefits) ");
  Push({{"target", "login"}});  // he is signed in
  EXPECT_EQ(Went(), "GameSelector ");
  Push({{"target", "no such page"}});
  EXPECT_EQ(Went(), "GameSelector ");

  AppLifecycle::Shared().SetFocus(false);
  phone->link = "intent:#Intent;action=SUPPORT;component=" + ToBase64("chat") + ";end";
  AppLifecycle::Shared().SetFocus(true);
  world.Run(0.5f);
  EXPECT_EQ(Went(), "GameSelector Support(chat) ");
  Push({{"target", "account_info"}}, "", true);  // he came back because of it
  EXPECT_EQ(Went(), "GameSelector Profile ");
  world.Run(6);
  Push({{"target", "account_info"}}, "", true);  // he was here, and didn't tap it
  EXPECT_EQ(Went(), "");

  models::GetModel<models::PlayerModel>()->SetToken("t", 7, true);
  Push({{"target", "account_info"}});
  EXPECT_EQ(Went(), "GameSelector Login ");
}

namespace {
bool IsHeard(const DeepLink& asks, DeepLink& listens) {
  auto heard = std::async(std::launch::async, [&] { return asks.IsHandedOver(); });
  while (heard.wait_for(std::chrono::milliseconds(5)) != std::future_status::ready) listens.Poll();
  return heard.get();
}
}  // namespace

// Each start ends in a window: also where the first client hangs, and ends after the second has taken its place.
TEST(DeepLink, IsNeverHandedToNobody) {
  auto hangs = std::make_unique<DeepLink>();
  hangs->Listen();
  DeepLink second, third;
  EXPECT_FALSE(second.IsHandedOver());
  second.Listen();
  hangs.reset();
  EXPECT_TRUE(IsHeard(third, second));
}

TEST_F(Pushes, AndLinksThatAreOpenedWhileTheClientRuns) {
  DeepLink second;
  second.address = "marquell://open?page=SUPPORT&param=" + ToBase64("chat");
  EXPECT_FALSE(second.IsHandedOver());
  DeepLink::Shared().Listen();
  for (const char* went : {"GameSelector Support(chat) ", ""}) {  // then he only looks for the client
    EXPECT_TRUE(IsHeard(second, DeepLink::Shared()));
    world.Run(0.5f);
    EXPECT_EQ(Went(), went);
    second.address.clear();
  }
}

TEST_F(Pushes, OpenPaymentPagesOrSayThatItFailed) {
  Push({{"action", "SHORT_LINK"}, {"target", "PURCHASE"}, {"param", ToBase64("file:///etc/passwd")}});
  ASSERT_EQ(popups->shown.size(), 1u);
  EXPECT_EQ(popups->Last().kind, PopupData::PayInLinkErrorPopup);

  // Each stands for itself: the next one opens no payment page, and opens what it names.
  Push({{"campaign", "8"}});
  EXPECT_EQ(popups->shown.size(), 1u);
  Went();
  Push({{"target", "account_info"}});
  EXPECT_EQ(Went(), "GameSelector Profile ");
}

TEST_F(Pushes, CardsComeOneByOne) {
  auto push = [&](const char* text, std::map<std::string, std::string> more = {}) {
    more.insert({{"type", "REGULAR"}, {"message", text}});
    Push(more, text);
  };
  push("first");
  push("first");  // a copy
  push("second", {{"ttl", "3600 s"}, {"expirationDate", "1000"}});
  push("third", {{"ttl", "0"}, {"expirationDate", "1000"}});
  Push({{"type", "REGULAR"}, {"message", "shown"}}, "shown", true);  // by the phone already
  Push({{"type", "REGULAR"}}, "empty");
  EXPECT_EQ(cards, "first ");
  world.Run(3);
  EXPECT_EQ(cards, "first third ");
  FakeUnderway battle;
  battle.isUndisturbed = true;
  push("fourth");
  world.Run(3);
  EXPECT_EQ(cards, "first third ");
  EXPECT_EQ(Went(), "");

  battle.isUndisturbed = false;
  push("fifth");
  push("sixth");
  models::GetModel<models::PlayerModel>()->SetToken("u", 8, false);  // to whom neither was sent
  world.Run(3);
  push("seventh");
  EXPECT_EQ(cards, "first third fifth seventh ");

  // Below a popup he could neither read nor tap it.
  world.Run(3);
  popups->current = popups->Show(PopupData::Universal);
  push("eighth");
  world.Run(10);
  EXPECT_EQ(cards, "first third fifth seventh ");
  popups->current = nullptr;
  world.Run(0.1f);
  EXPECT_EQ(cards, "first third fifth seventh eighth ");
  world.Run(3);
  // Nor while the window is minimised, or the menu lies over the page.
  auto* menu = Object::New("Menu", nullptr)->Add<AnimatedMenu>();
  menu->ShowHideMenu();
  AppLifecycle::Shared().SetPaused(true);
  push("later");
  for (bool paused : {true, false}) {
    AppLifecycle::Shared().SetPaused(paused);
    world.Run(10);
    EXPECT_EQ(cards, "first third fifth seventh eighth ");
  }
  menu->Hide();
  world.Run(0.1f);
  EXPECT_EQ(std::exchange(cards, "first third fifth seventh eighth "), "first third fifth seventh eighth later ");

  // The popup has asked him to a battle: nothing slides in there.
  world.Run(3);
  popups->current = &popups->Last();
  push("ninth");
  battle.isUndisturbed = true;
  popups->current = nullptr;
  world.Run(3);
  battle.isUndisturbed = false;
  push("tenth");
  EXPECT_EQ(cards, "first third fifth seventh eighth tenth ");
}
