#pragma once
#include <filesystem>
#include <string>

#include "api/ReqEvtArgs.h"
#include "core/Manager.h"

namespace engine {
struct Bitmap;
}

namespace services {

struct UploadFileData {
  std::string Name = field("name");
  std::string Url = field("url");
  int ImageUploadId = field("imageUploadId");
};

// Takes a photo or a PDF document of the player and sends it when the page asks, one at a time. Photos become JPEG of a
// bounded size. What wasn't sent waits for another try, and goes with its player.
class FileUploader : public Manager {
 public:
  bool PickImage();                              // from the phone's gallery; false: this device can't offer a choice
  void OnFileSelected(const std::string& data);  // from a web page: the name, ";" and the bytes in Base64
  void UploadFile();
  bool FileCached() const { return !bytes.empty(); }
  void ClearUploadData();  // also what is on its way: nobody hears of that any more

  Event<std::string, bool> FileSelected;  // its name, and whether it is a PDF
  Event<const UploadFileData&, bool> UploadFinished;
  Event<> UploadError;

  void OnCreate() override;

 private:
  void OnPicked(const std::filesystem::path& file);
  void ProcessSelectedFile(const std::string& name, std::string content, bool alwaysFit);
  void OnUploaded(const ReqEvtArgs& answer, int file, bool isPdf);

  std::string bytes, fileName;  // what waits
  int chosen = 0;               // counts the files
  int uploading = 0;            // which of them is on its way
};

}  // namespace services
