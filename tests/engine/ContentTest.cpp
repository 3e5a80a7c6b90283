#include <gtest/gtest.h>

#include "engine/data/Assets.h"
#include "engine/files/Content.h"
#include "engine/files/Files.h"
#include "engine/files/Zip.h"
#include "engine/net/Http.h"
#include "engine/scene/World.h"
#include "support/Frames.h"
#include "support/SmallDisk.h"
#include "support/TinyServer.h"

using namespace engine;

TEST(Content, FindsWhatIsHereAndDownloadsTheRestOnce) {
  World world;
  Content content;
  AddAssetFolder(UserFolder() / "own");
  WriteFile(UserFolder() / "own" / "games" / "here.json", "{}");
  {
    World ended;  // before it could answer
    content.Get("games/here");
  }
  auto again = content.Get("games/here");
  world.Step(0.01f);
  EXPECT_TRUE(again->IsDone());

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
  content.SetServer(server.url + "/first");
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
  content.SetServer(portal.url);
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

TEST(Content, TakesPackagesThatAreWhatTheirListPromises) {
  PatientWorld world;
  auto archive = [](const char* name, const char* text) { return Zip(std::vector<ZipEntry>{{name, text}}); };
  std::map<std::string, std::string> held;  // by the server
  auto note = [&](const std::string& name, const std::string& version, const std::string& bytes, bool isSound = true) {
    held["/" + name + "-" + version + ".zip"] = bytes;
    return Json::Object({{"version", version},
                         {"sha256", HashText(isSound ? bytes : bytes + "!")},
                         {"size", static_cast<double>(bytes.size())}});
  };
  auto list = [&](const Json& packages) {
    return held["/list.json"] = Json::Object({{"list", "list.json"}, {"packages", packages}}).Write();
  };
  const std::filesystem::path own = UserFolder() / "shipped";
  WriteFile(own / "packages.json",
            list(Json::Object({{"Good", note("Good", "v1", archive("games/good/Good.json", "1"))},
                               {"Sly", note("Sly", "v1", archive("../../../out.json", "1"))},
                               {"Torn", note("Torn", "v1", "no archive")},
                               {"Script", note("Script", "v1", archive("web/page.js", "1"))},
                               {"Full", note("Full", "v1", archive("games/f.json", "1"))},
                               {"Other", note("Other", "v1", archive("games/o.json", "1"), false)},
                               {"../up", note("up", "v1", archive("games/u.json", "1"))}})));
  AddAssetFolder(own);
  std::map<std::string, int> asked;
  TinyServer server([&](const std::string& request) {
    auto found = held.find(request.substr(4, request.find(' ', 4) - 4));
    if (found != held.end()) ++asked[found->first];
    return found == held.end() ? "HTTP/1.1 404 No\r\nContent-Length: 0\r\n\r\n" : TinyServer::Ok(found->second);
  });
  auto bring = [&](Content& content, const char* name) {
    auto fetch = content.Get(name);
    RunUntil(world, [&] { return fetch->IsDone(); }, 0.1f);
    return fetch->status == Fetch::Status::Done;
  };
  // As at the next start of the client.
  auto close = [&] {
    for (const auto& folder : std::vector(AssetFolders()))
      if (folder.string().starts_with(Packages::Folder().string())) RemoveAssetFolder(folder);
  };
  {
    Content content;
    content.SetServer(server.url);
    EXPECT_TRUE(content.HasToCome("Good"));
    EXPECT_TRUE(bring(content, "Good"));
    EXPECT_EQ(ReadAssetText("games/good/Good.json"), "1");
    // Something has tidied up here: it comes once more.
    std::filesystem::remove(Packages::Folder() / "Good/v1/games/good/Good.json");
    EXPECT_TRUE(content.HasToCome("Good"));
    EXPECT_TRUE(bring(content, "Good"));
    EXPECT_EQ(ReadAssetText("games/good/Good.json"), "1");
    // What can't be stored isn't the server's fault, and isn't downloaded again and again.
    WriteFile(Packages::Folder() / "Full", "no folder");
    auto full = content.Get("Full");
    RunUntil(world, [&] { return full->IsDone(); }, 0.1f);
    EXPECT_TRUE(full->hasNoRoom);
    EXPECT_EQ(asked["/Full-v1.zip"], 1);
    for (const char* name : {"Sly", "Torn", "Script", "Other"}) EXPECT_FALSE(bring(content, name)) << name;
    EXPECT_EQ(content.BrokenInRow(), 4);
    EXPECT_FALSE(std::filesystem::exists(CacheFolder() / "out.json"));
    EXPECT_FALSE(content.IsPackage("../up"));
  }
  // There is a newer one, but it doesn't come: the old one does until it can be had.
  close();
  WriteFile(Packages::Folder() / "Good/v0.part/half.json", "{");  // of a client that was killed
  Json newer = note("Good", "v2", archive("games/good/Good.json", "2"));
  std::string kept = std::exchange(held["/Good-v2.zip"], "half");
  list(Json::Object({{"Good", newer}}));
  for (const char* text : {"1", "2"}) {
    Content content;
    content.SetServer(server.url);
    RunUntil(world, [&] { return Http::Shared().InFlight() == 0; });
    EXPECT_TRUE(bring(content, "Good"));
    EXPECT_EQ(ReadAssetText("games/good/Good.json"), text);
    close();
    held["/Good-v2.zip"] = kept;
  }
  EXPECT_FALSE(std::filesystem::exists(Packages::Folder() / "Good/v1"));
  EXPECT_FALSE(std::filesystem::exists(Packages::Folder() / "Good/v0.part"));

  // Clearing waits for the next start.
  Content content;
  content.ClearAtNextStart();
  EXPECT_FALSE(content.HasToCome("Good"));
  Content last;
  EXPECT_TRUE(last.HasToCome("Good"));

  // The list takes one back while it is on its way.
  list(Json::Object({{"Other", newer}}));
  last.SetServer(server.url);
  EXPECT_FALSE(bring(last, "Good"));
  RemoveAssetFolder(own);
}

// Of a game that he has, and of one that is new to him, there is a version that the list he was shipped with doesn't
// know. The line breaks in the middle of each.
TEST(Content, OnlyTheNewestPackageComesAndGoesOnWhereItsLineBroke) {
  SmallDisk disk(CacheFolder());
  PatientWorld world;
  const std::string archive = Zip(std::vector<ZipEntry>{{"games/good/Good.json", "2"}});
  const size_t half = archive.size() / 2;
  auto list = [&](const char* known, const char* unknown) {
    auto package = [&](const char* version, size_t size) {
      return Json::Object({{"version", version}, {"sha256", HashText(archive)}, {"size", size}});
    };
    const Json packages = Json::Object({{"Known", package(known, archive.size())},
                                        {"New", package(unknown, archive.size())},
                                        {"Large", package("v1", 100 << 20)}});
    return Json::Object({{"list", "list.json"}, {"packages", packages}}).Write();
  };
  const std::filesystem::path own = UserFolder() / "shipped";
  WriteFile(own / "packages.json", list("v1", "v1"));
  AddAssetFolder(own);
  WriteFile(Packages::Folder() / "list.json", list("v2", "v1"));  // as it was at the last start
  WriteFile(Packages::Folder() / "Known/v1/games/good/Good.json", "1");
  std::string asked;
  TinyServer server([&](const std::string& request) {
    if (request.starts_with("GET /list.json ")) return TinyServer::Ok(list("v2", "v2"));
    const size_t from = std::stoul(request.substr(request.find("Range: bytes=") + 13));
    asked += request.substr(5, request.find(' ', 5) - 5) + (from ? " from " + std::to_string(from) : "") + ", ";
    return "HTTP/1.1 206 Part\r\nContent-Length: " + std::to_string(archive.size() - from) + "\r\n\r\n" +
           (from ? archive.substr(from) : archive.substr(0, half));
  });
  Content content;
  content.SetServer(server.url);
  auto bring = [&](const char* name) {
    auto fetch = content.Get(name);
    RunUntil(world, [&] { return fetch->IsDone(); }, 0.1f);
    return fetch;
  };
  const std::string rest = ".zip from " + std::to_string(half) + ", ";
  EXPECT_EQ(bring("New")->status, Fetch::Status::Done);
  EXPECT_EQ(std::exchange(asked, ""), "New-v2.zip, New-v2" + rest);
  EXPECT_EQ(bring("Known")->status, Fetch::Status::Done);
  EXPECT_EQ(std::exchange(asked, ""), "Known-v2.zip, Known-v2" + rest);
  if (disk.isThere) {
    EXPECT_TRUE(bring("Large")->hasNoRoom);
    EXPECT_EQ(asked, "") << "he pays for what he can't keep";
  }
  for (const auto& folder : std::vector(AssetFolders()))
    if (folder == own || folder.string().starts_with(Packages::Folder().string())) RemoveAssetFolder(folder);
}

// Its directory promises a few bytes, and sixteen megabytes come.
TEST(Zip, WhatHoldsMoreThanItSaysDoesNotFillTheDisk) {
  const std::string zeros(16'000'001, '\0');
  std::string archive = Zip(std::vector<ZipEntry>{{"games/a.json", zeros}});
  const uint32_t size = static_cast<uint32_t>(zeros.size()), said = 100;
  const std::string_view before(reinterpret_cast<const char*>(&size), 4);
  size_t found = 0;
  for (size_t at; (at = archive.find(before)) != archive.npos; ++found)
    archive.replace(at, 4, reinterpret_cast<const char*>(&said), 4);
  ASSERT_EQ(found, 2u);
  const std::filesystem::path folder = UserFolder() / "liar";
  EXPECT_EQ(Unzip(archive, folder), "it holds more than it says");
  EXPECT_LE(std::filesystem::file_size(folder / "games/a.json"), said);
}
