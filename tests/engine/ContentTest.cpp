#include <gtest/gtest.h>

#include "engine/data/Assets.h"
#include "engine/files/Content.h"
#include "engine/files/Files.h"
#include "engine/scene/World.h"
#include "support/Frames.h"
#include "support/TinyServer.h"

using namespace engine;

TEST(Content, FindsWhatIsHereAndDownloadsTheRestOnce) {
  World world;
  Content content;
  AddAssetFolder(UserFolder() / "own");
  WriteFile(UserFolder() / "own" / "games" / "here.json", "{}");
  std::string failed;
  Owner* none = &content;
  content.LoadFailed.Subscribe(none, [&](std::string name, std::string) { failed += name + ";"; });

  int done = 0;
  auto local = content.Get("games/here", [&](const Fetch&) { ++done; });
  auto missing = content.Get("games/nowhere");
  EXPECT_FALSE(local->IsDone());
  EXPECT_FALSE(content.ClearDownloads());
  world.Step(0.01f);
  EXPECT_EQ(local->status, Fetch::Status::Done);
  EXPECT_EQ(missing->status, Fetch::Status::Failed);
  EXPECT_EQ(failed, "games/nowhere;");

  int asked = 0;
  TinyServer server([&](const std::string& request) {
    if (++asked == 1) return std::string("HTTP/1.1 503 Later\r\nContent-Length: 0\r\n\r\n");
    return request.starts_with("GET /first/games/far%20away.json ") ? TinyServer::Ok("{\"far\":1}")
                                                                    : "HTTP/1.1 404 No\r\nContent-Length: 0\r\n\r\n";
  });
  content.server = server.url + "/first";
  auto stepUntil = [&](const FetchHandle& handle) { RunUntil(world, [&] { return handle->IsDone(); }); };
  auto far = content.Get("games/far away.json", [&](const Fetch&) { ++done; });
  EXPECT_EQ(content.Get("games/far away.json", [&](const Fetch&) { ++done; }), far);
  stepUntil(far);
  EXPECT_EQ(done, 3);
  EXPECT_EQ(ReadAssetText("games/far away.json"), "{\"far\":1}");
  stepUntil(content.Get("games/far away.json"));
  EXPECT_EQ(asked, 2);  // the first try failed
  auto outside = content.Get("../../outside.json");
  stepUntil(outside);
  stepUntil(content.Get("games/lost.json"));
  EXPECT_EQ(failed, "games/nowhere;../../outside.json;games/lost.json;");
  EXPECT_EQ(asked, 3);

  // Another version of the client begins without downloads.
  content.SetVersion("1");
  stepUntil(content.Get("games/far away.json"));
  content.SetVersion("1");
  EXPECT_TRUE(Content::Exists("games/far away.json"));
  content.SetVersion("2");
  EXPECT_FALSE(Content::Exists("games/far away.json"));

  // A page that somebody put in the place of a file is none, and what a server lacks doesn't count as a broken line.
  TinyServer portal([](const std::string& request) {
    if (request.find("/hollow") != std::string::npos) return TinyServer::Ok("");
    return request.find("/gone") == std::string::npos ? TinyServer::Ok("<html>Sign in</html>")
                                                      : "HTTP/1.1 404 No\r\nContent-Length: 0\r\n\r\n";
  });
  content.server = portal.url;
  for (const char* name : {"games/page.json", "page.png", "hollow.png", "gone.json"}) {
    auto fetch = content.Get(name);
    stepUntil(fetch);
    EXPECT_EQ(fetch->status, Fetch::Status::Failed) << name;
    EXPECT_FALSE(Content::Exists(name));
  }
  EXPECT_EQ(content.BrokenInRow(), 0);

  // The machine stopped before the last download was on its disk.
  WriteFile(CacheFolder() / "content/games/cut.png", "");
  Content next;
  EXPECT_FALSE(Content::Exists("games/cut.png"));
  RemoveAssetFolder(UserFolder() / "own");
}
