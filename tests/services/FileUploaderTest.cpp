/*
 * Drives a FileUploader from choosing a file to the server's answer. A file comes either as text,
 * its name and base64 bytes joined by a semicolon, or from the phone's gallery, and both ways have
 * to judge it alike. An accepted file is cached until it is cleared, and UploadFile sends it as a
 * request. The tests replace the gallery and the transport, so they decide what is picked and when
 * an answer arrives.
 */
#include <gtest/gtest.h>

#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "core/phone/Phone.h"
#include "engine/base/Codes.h"
#include "engine/draw/Bitmap.h"
#include "engine/files/Files.h"
#include "services/uploads/FileUploader.h"
#include "support/BuildObject.h"
#include "support/FakePlayer.h"
#include "support/QuietTransport.h"

using namespace services;

TEST(FileUploader, TakesPhotosAndDocumentsOfABoundedSize) {
  // Answers at once with the file the test has set, within the call to PickImage.
  struct Gallery : core::Phone {
    std::filesystem::path file;
    bool PickImage(std::function<void(const std::filesystem::path&)> done) override {
      done(file);
      return true;
    }
  };
  auto owned = std::make_unique<Gallery>();
  // The phone takes over ownership, so this pointer is good only until Use is called again at the
  // end.
  Gallery* gallery = owned.get();
  core::Phone::Use(std::move(owned));
  World world;
  auto* uploader = BuildObject(R"([{"is": "FileUploader"}])")->Get<FileUploader>();
  std::string heard;
  uploader->FileSelected.Subscribe(&world,
                                   [&](std::string name, bool isPdf) { heard += name + (isPdf ? " pdf" : " photo"); });
  uploader->UploadError.Subscribe(&world, [&] { heard += "error"; });

  // 511,999 bytes are still accepted and one more is refused, which the rows with the PDF check
  // from both sides.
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
    // Reading empties the text, so the next check hears only its own events.
    EXPECT_EQ(std::exchange(heard, ""), row.heard);
    EXPECT_EQ(uploader->FileCached(), std::string(row.heard) != "error");
    gallery->file = UserFolder() / "gallery" / row.name;
    ASSERT_TRUE(WriteFile(gallery->file, row.bytes));
    uploader->PickImage();
    EXPECT_EQ(std::exchange(heard, ""), row.heard);
  }
  // Without a semicolon there is no file in the text, and neither event is raised.
  uploader->OnFileSelected("nothing");
  EXPECT_EQ(heard, "");
  core::Phone::Use(nullptr);
}

// He chose another photo while the first was on its way: only the second arrives.
TEST(FileUploader, WhatWasTakenBackIsToldToNobody) {
  // Holds the requests back, so that the first answer can come after the second file was chosen.
  struct Wire : Component, QuietTransport {
    std::vector<api::Request> sent;
    void SendRequest(api::Request request) override { sent.push_back(request); }
  };
  World world;
  FakePlayer player;
  auto* wire = Object::New("Wire", nullptr)->Add<Wire>();
  core::ControllersManager::Instance().AddController(wire);
  auto* uploader = BuildObject(R"([{"is": "FileUploader"}])")->Get<FileUploader>();
  std::string heard;
  uploader->UploadFinished.Subscribe(&world, [&](const UploadFileData& file, bool) { heard += file.Name; });
  for (const char* name : {"first.pdf", "second.pdf"}) {
    uploader->ClearUploadData();
    uploader->OnFileSelected(name + (";" + engine::ToBase64("x")));
    uploader->UploadFile();
    // While the file is on its way another call sends nothing, so two files make two requests and
    // not four.
    uploader->UploadFile();  // a double tap
  }
  ASSERT_EQ(wire->sent.size(), 2u);
  for (const char* answer : {R"({"name": "first"})", R"({"name": "second"})"}) {
    // Copied and removed before the callback runs, so the list is already in order if the callback
    // sends something.
    auto request = wire->sent.front();
    wire->sent.erase(wire->sent.begin());
    request->callback(api::ReqEvtArgs(request->route, 200, answer));
  }
  EXPECT_EQ(heard, "second");
}
