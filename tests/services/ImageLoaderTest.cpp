#include <gtest/gtest.h>

#include <atomic>

#include "engine/ui/Image.h"
#include "services/images/ImageLoader.h"
#include "support/Frames.h"
#include "support/TinyServer.h"

using namespace services;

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
