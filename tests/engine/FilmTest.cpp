#include <gtest/gtest.h>

#include "engine/scene/World.h"
#include "engine/video/MpvVideoPlayer.h"
#include "support/Frames.h"
#include "support/GreenFilm.h"
#include "support/TinyServer.h"

using namespace engine;

// Its server takes the request and says nothing more: whoever closes it plays on at once.
TEST(Film, ClosesAtOnceOnABadLine) {
  World world;
  std::atomic<int> asked = 0;
  TinyServer server(nullptr, [&](int one) {
    ++asked;
    for (char heard[4096]; recv(one, heard, sizeof heard, 0) > 0;) {
    }
  });
  auto* player = Object::New("Screen", nullptr)->Add<MpvVideoPlayer>();
  player->Prepare("https" + server.url.substr(4) + "/green.y4m");
  ASSERT_TRUE(RunUntil(world, [&] { return asked > 0; }));
  const auto before = std::chrono::steady_clock::now();
  player->Clear();
  EXPECT_LT(std::chrono::steady_clock::now() - before, std::chrono::milliseconds(100));
}

TEST(Film, PlaysToItsEndAndFailsSoundly) {
  World world;
  TinyServer server([](const std::string& request) {
    return request.find("/green") != std::string::npos ? TinyServer::Ok(GreenFilm())
                                                       : "HTTP/1.1 404 Gone\r\nContent-Length: 0\r\n\r\n";
  });
  Object* screen = Object::New("Screen", nullptr);
  auto* image = screen->Add<Image>();
  auto* player = screen->Add<MpvVideoPlayer>();
  int ends = 0;
  player->Ended.Subscribe(&world, [&] { ++ends; });
  auto wait = [&](const std::function<bool()>& happened) { return RunUntil(world, happened, 0.0005f); };

  player->Prepare(server.url + "/green.y4m");
  ASSERT_TRUE(wait([&] { return player->IsReady(); }));
  player->Play();
  ASSERT_TRUE(wait([&] { return ends == 1; }));
  EXPECT_FALSE(player->IsPlaying());
  ASSERT_TRUE(image->GetPicture());
  EXPECT_EQ(image->GetPicture()->Name(), "film");

  for (const std::string& url : {server.url + "/nowhere.mp4", std::string("file:///etc/passwd")}) {
    player->Prepare(url);
    EXPECT_TRUE(wait([&] { return player->GetState() == VideoPlayer::State::Failed; })) << url;
  }
}
