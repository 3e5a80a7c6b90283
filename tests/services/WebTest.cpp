#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

#include "core/ControllersManager.h"
#include "engine/device/AppNotices.h"
#include "engine/scene/World.h"
#include "models/GameData.h"
#include "models/PlayerModel.h"
#include "services/web/JivoWindow.h"
#include "services/web/WebViewManager.h"
#include "services/web/WebViewWindow.h"
#include "support/FakeRemoteConfig.h"
#include "support/Opener.h"

using namespace services;

namespace {

// What a browser on this machine gets, while the world goes on.
std::string Browse(World& world, const std::string& method, const std::string& address) {
  size_t colon = address.rfind(':'), slash = address.find('/', colon);
  sockaddr_in place{
      AF_INET, htons(static_cast<uint16_t>(std::stoi(address.substr(colon + 1)))), {htonl(INADDR_LOOPBACK)}, {}};
  int one = socket(AF_INET, SOCK_STREAM, 0);
  if (connect(one, reinterpret_cast<sockaddr*>(&place), sizeof place) != 0) return close(one), "refused";
  std::string request = method + " " + address.substr(slash) + " HTTP/1.1\r\n\r\n", answer;
  send(one, request.data(), request.size(), MSG_NOSIGNAL);
  char buffer[4096];
  for (int frames = 0; frames < 200000; ++frames) {
    world.Step(0.00001f);
    ssize_t got = recv(one, buffer, sizeof buffer, MSG_DONTWAIT);
    if (got == 0) break;
    if (got > 0) answer.append(buffer, static_cast<size_t>(got));
  }
  close(one);
  return answer;
}

}  // namespace

TEST(Web, TheChatKnowsThePlayerAndClosesItself) {
  World world;
  Opener opener;
  auto* profile = GetModel<ProfileModel>();
  profile->IsLoaded = true;
  profile->ProfileData.UserId = 77;
  profile->ProfileData.Email = "a+b@example.by";
  auto* chat = Object::New("Chat", nullptr)->Add<JivoWindow>();
  chat->Activate();
  std::string address = opener.Seen().substr(2);
  EXPECT_EQ(address.find("example"), std::string::npos) << "anybody may read a program's arguments";

  std::string first = Browse(world, "GET", address);
  EXPECT_NE(first.find("Location: index.html?userName=77&email=a%2Bb%40example.by&"), std::string::npos) << first;
  EXPECT_NE(first.find("Is%20registered%3A%20True%2C%20User%20ID%3A%2077"), std::string::npos) << first;
  EXPECT_TRUE(Browse(world, "GET", address).starts_with("HTTP/1.1 404")) << "it is told once";
  EXPECT_NE(Browse(world, "GET", address + "index.html?x").find("<title>Support"), std::string::npos);
  EXPECT_TRUE(Browse(world, "GET", address + "../config/InfoMQ.json").starts_with("HTTP/1.1 404"));
  EXPECT_TRUE(Browse(world, "GET", address.substr(0, address.rfind('/', address.size() - 2)) + "/index.html")
                  .starts_with("HTTP/1.1 404"));
  EXPECT_TRUE(chat->IsActive());
  Browse(world, "POST", address + "say?close");
  world.Step(0.01f);
  EXPECT_FALSE(chat->IsActive());
  EXPECT_EQ(Browse(world, "GET", address + "index.html"), "refused");
  profile->ResetModel();
}

TEST(Web, PagesOpenOnceAndTellWhenThePlayerIsBack) {
  World world;
  Opener opener;
  auto* manager = Object::New("Web", nullptr)->Add<WebViewManager>();
  int updates = 0;
  manager->UpdateCardList.Subscribe(manager, [&] { ++updates; });
  manager->OpenURLWebView("https://example.org/pay");
  EXPECT_EQ(opener.Seen(), "1|https://example.org/pay");
  manager->OpenURLWebView("https://example.org/other");
  EXPECT_EQ(updates, 0);
  world.Run(0.1f);
  EXPECT_EQ(updates, 1);
  AppNotices::Shared().SetFocus(false);
  world.Run(3);
  AppNotices::Shared().SetFocus(true);
  world.Run(0.1f);
  EXPECT_EQ(updates, 2);
  EXPECT_EQ(opener.Seen(), "1|https://example.org/pay");
}

TEST(Web, TheStartWaitsForThePageThatTheCasinoShows) {
  auto* player = GetModel<PlayerModel>();
  ControllersManager::Instance().RemoveAllControllers();
  for (const char* address : {"https://example.org/news", "file:///etc/passwd", ""}) {
    World world;
    Opener opener;
    FakeRemoteConfig* remote = FakeRemoteConfig::Build();
    auto* managers = Object::New("Web", nullptr);
    managers->Add<WebViewManager>();
    managers->Add<WebViewWindow>();
    auto* gate = managers->Add<LoadingAwaiter>();
    world.Step(0.01f);
    player->ModelUpdated.Raise();
    remote->Send({{"web_view_window_url", address}});
    bool waited = gate->IsPaused();
    world.Run(0.1f);
    EXPECT_EQ(waited, std::string_view(address).starts_with("https")) << address;
    EXPECT_FALSE(gate->IsPaused());
    if (waited) EXPECT_EQ(opener.Seen(), std::string("1|") + address);
  }
}
