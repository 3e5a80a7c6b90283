#include <gtest/gtest.h>

#include "core/phone/Phone.h"
#include "engine/base/Codes.h"
#include "engine/draw/Bitmap.h"
#include "engine/files/Files.h"
#include "services/uploads/FileUploader.h"
#include "support/BuildObject.h"

using namespace services;

TEST(FileUploader, TakesPhotosAndDocumentsOfABoundedSize) {
  struct Gallery : core::Phone {
    std::filesystem::path file;
    void PickImage(std::function<void(const std::filesystem::path&)> done) override { done(file); }
  };
  auto owned = std::make_unique<Gallery>();
  Gallery* gallery = owned.get();
  core::Phone::Use(std::move(owned));
  World world;
  auto* uploader = BuildObject(R"([{"is": "FileUploader"}])")->Get<FileUploader>();
  std::string heard;
  uploader->FileSelected.Subscribe(&world,
                                   [&](std::string name, bool isPdf) { heard += name + (isPdf ? " pdf" : " photo"); });
  uploader->UploadError.Subscribe(&world, [&] { heard += "error"; });

  std::string photo = Bitmap(1000, 500, Color{1, 0, 0, 1}).EncodePng(), pdf(511'999, 'x');
  struct {
    const char* name;
    std::string bytes;
    const char* heard;
  } rows[] = {
      {"me.PNG", photo, "me.PNG photo"}, {"me.png", "no picture", "error"}, {"id.pdf", pdf, "id.pdf pdf"},
      {"id.pdf", pdf + "x", "error"},    {"id.PDF", pdf, "error"},          {"id.exe", photo, "error"},
  };
  for (const auto& row : rows) {
    SCOPED_TRACE(row.name);
    uploader->ClearUploadData();
    uploader->OnFileSelected(row.name + (";" + engine::ToBase64(row.bytes)));
    EXPECT_EQ(std::exchange(heard, ""), row.heard);
    EXPECT_EQ(uploader->FileCached(), std::string(row.heard) != "error");
    gallery->file = UserFolder() / "gallery" / row.name;
    ASSERT_TRUE(WriteFile(gallery->file, row.bytes));
    uploader->PickImage();
    EXPECT_EQ(std::exchange(heard, ""), row.heard);
  }
  uploader->OnFileSelected("nothing");
  EXPECT_EQ(heard, "");
  core::Phone::Use(nullptr);
}
