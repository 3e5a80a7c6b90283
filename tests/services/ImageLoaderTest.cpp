#include <gtest/gtest.h>

#include <atomic>

#include "engine/files/Files.h"
#include "engine/ui/Image.h"
#include "services/images/ImageLoader.h"
#include "support/Frames.h"
#include "support/TinyServer.h"

using namespace services;

// The picture of an offer is a day old, and the new one takes longer than its server may be silent.
TEST(ImageLoader, WaitsForANewPictureAsLongAsItComes) {
  std::atomic<bool> isSlow = false;
  TinyServer server(nullptr, [&](int one) {
    char request[4096];
    recv(one, request, sizeof request, 0);
    const std::string text = TinyServer::Ok(Bitmap(isSlow ? 5 : 3, 2, Color{1, 0, 0, 1}).EncodePng());
    const size_t parts = isSlow ? 4 : 1, size = text.size() / parts + 1;
    for (size_t at = 0; at < text.size(); at += size) {
      if (at) std::this_thread::sleep_for(std::chrono::milliseconds(1800));
      send(one, text.data() + at, std::min(size, text.size() - at), MSG_NOSIGNAL);
    }
  });
  World world;
  struct Page : Owner {
  } page;
  auto load = [&] {
    int width = 0;
    ImageLoader::Load(&page, server.url + "/offer.png",
                      [&](const PicturePtr& picture) { width = picture ? int(picture->Size().x * 2) : -1; });
    EXPECT_TRUE(RunUntil(world, [&] { return width != 0; }));
    return width;
  };
  EXPECT_EQ(load(), 3);
  for (const auto& file : std::filesystem::directory_iterator(CacheFolder() / "images"))
    std::filesystem::last_write_time(file, std::filesystem::file_time_type::clock::now() - std::chrono::hours(25));
  isSlow = true;
  EXPECT_EQ(load(), 5);
}

TEST(ImageLoader, DownloadsEachAddressOnceAndKeepsOnlyPictures) {
  std::atomic<int> requests = 0;
  TinyServer server([&](const std::string& request) {
    ++requests;
    if (request.starts_with("GET /page/")) return TinyServer::Ok("<html>sign in first</html>");
    int width = request.starts_with("GET /a/") ? 3 : 5;
    return TinyServer::Ok(Bitmap(width, 2, Color{1, 0, 0, 1}).EncodePng());
  });
  World world;
  Owner* nobody = nullptr;
  struct Page : Owner {
  } page;
  std::vector<std::string> seen;
  auto show = [&](const std::string& path) {
    return [&seen, path](PicturePtr picture) {
      seen.push_back(path + (picture ? std::to_string(static_cast<int>(picture->Size().x * 2)) : "-"));
    };
  };
  auto load = [&](std::vector<std::string> paths) {
    seen.clear();
    for (const auto& path : paths) ImageLoader::Load(&page, path.empty() ? path : server.url + path, show(path));
    EXPECT_TRUE(seen.empty()) << "answered in the call that asked";
    ImageLoader::Load(nobody, server.url + paths[0], show("nobody"));
    EXPECT_TRUE(RunUntil(world, [&] { return seen.size() >= paths.size(); }));
    std::sort(seen.begin(), seen.end());
    return seen;
  };
  EXPECT_EQ(load({"/a/logo.png", "/a/logo.png", "/b/logo.png", "/page/logo.png", ""}),
            (std::vector<std::string>{"-", "/a/logo.png3", "/a/logo.png3", "/b/logo.png5", "/page/logo.png-"}));
  EXPECT_EQ(requests, 3);
  EXPECT_EQ(load({"/b/logo.png", "/page/logo.png"}), (std::vector<std::string>{"/b/logo.png5", "/page/logo.png-"}));
  EXPECT_EQ(requests, 4);  // the broken answer wasn't kept

  // A row of a list asks for one picture, is used again and asks for another: that one stays.
  auto* row = Object::New("Row", nullptr)->Add<Image>();
  int told = 0;
  for (const char* path : {"/c/slow.png", "/a/logo.png"})
    ImageLoader::GetSpriteForImage(&page, server.url + path, row, [&] { ++told; });
  EXPECT_TRUE(RunUntil(world, [&] { return told == 2; }));
  EXPECT_EQ(row->GetPicture()->Name(), server.url + "/a/logo.png");
}
