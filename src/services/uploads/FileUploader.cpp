/*
 * Takes a chosen file through checks and conversion into memory, and sends it from there on
 * request. Both sources, the gallery and the web page, meet in ProcessSelectedFile. Each choice or
 * clearing raises a number, by which UploadFile notices a repeated tap and OnUploaded an outdated
 * answer. A failed upload leaves the bytes for another try.
 */
#include "services/uploads/FileUploader.h"

#include "api/Asking.h"
#include "api/INetworkTransportSystem.h"
#include "api/requests/AccountRequests.h"
#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "core/phone/Phone.h"
#include "engine/base/Codes.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/draw/Bitmap.h"
#include "engine/files/Files.h"

namespace services {
namespace {

const Component::Known<FileUploader> known;

constexpr size_t maxFileSize = 512000;
constexpr int imageQuality = 65;
constexpr int maxSide = 2048;

bool IsPdf(const std::string& name) { return name.ends_with(".pdf"); }
bool IsImage(const std::string& name) {
  std::string lower = Lower(name);
  auto is = [&](const char* ending) { return lower.ends_with(ending); };
  return is(".png") || is(".jpg") || is(".jpeg") || is(".heic");
}

Bitmap Fit(const Bitmap& picture) {
  auto side = static_cast<float>(maxSide);
  // The smaller ratio keeps the proportions and fits both sides: 4096 x 3072 becomes 2048 x 1536.
  // Small pictures are enlarged the same way.
  float scale = std::min(side / static_cast<float>(picture.width), side / static_cast<float>(picture.height));
  auto scaled = [&](int length) {
    // A very thin picture, such as 5000 x 1, would otherwise round to a height of 0.
    return std::max(1, static_cast<int>(std::nearbyint(static_cast<float>(length) * scale)));
  };
  return picture.Resampled(scaled(picture.width), scaled(picture.height));
}

// The picture as JPEG; empty when it can't be read.
std::string Encode(std::string_view content, bool alwaysFit) {
  auto picture = Bitmap::Decode(content, nullptr, 16384);
  if (!picture) return {};
  bool large = picture->width > maxSide || picture->height > maxSide;
  return (alwaysFit || large ? Fit(*picture) : *picture).EncodeJpeg(imageQuality);
}

}  // namespace

void FileUploader::OnCreate() { IPlayer::Changed.Subscribe(this, &FileUploader::ClearUploadData); }

bool FileUploader::PickImage() {
  return Phone::Current().PickImage(WhileAlive(this, [this](const std::filesystem::path& file) { OnPicked(file); }));
}

void FileUploader::OnPicked(const std::filesystem::path& file) {
  auto content = ReadFile(file);
  if (!content) MQLogger::Log("FileUploader: cannot pick up file: " + file.string());
  ProcessSelectedFile(file.filename().string(), content.value_or(""), true);
}

void FileUploader::OnFileSelected(const std::string& data) {
  auto parts = Split(data, ";");
  // Text without a ";" is ignored in silence; bytes that can't be decoded become empty and end in
  // UploadError.
  if (parts.size() > 1) ProcessSelectedFile(parts[0], FromBase64(parts[1]).value_or(""), false);
}

void FileUploader::ProcessSelectedFile(const std::string& name, std::string content, bool alwaysFit) {
  if (IsImage(name)) content = Encode(content, alwaysFit);
  if ((!IsImage(name) && !IsPdf(name)) || content.empty()) return UploadError.Raise();
  // For pictures this measures the JPEG, not the file picked. Exactly 512000 bytes are already too
  // many, and a refused file leaves the one chosen before in place.
  if (content.size() >= maxFileSize) {
    MQLogger::Log(Format("FileUploader: file size exceeds the maximum limit of {0}B. The file size is {1}.",
                         maxFileSize, content.size()));
    return UploadError.Raise();
  }
  bytes = std::move(content);
  fileName = name;
  ++chosen;
  FileSelected.Raise(name, IsPdf(name));
}

void FileUploader::ClearUploadData() {
  bytes.clear();
  fileName.clear();
  ++chosen;
}

void FileUploader::UploadFile() {
  if (!GetController<INetworkTransportSystem>() || !IPlayer::Current || !FileCached()) return UploadError.Raise();
  // The first tap on file 3 changes `uploading` from 0 to 3 and goes on; the second finds 3 and
  // stops.
  if (std::exchange(uploading, chosen) == chosen) return;  // a double tap
  // Remembered with the request, since the name is cleared before UploadFinished is raised.
  bool isPdf = IsPdf(fileName);
  // Pictures were encoded anew when chosen, so the type is JPEG even if the name ends in ".png".
  HttpPart part{"file", bytes, fileName, IsPdf(fileName) ? "application/pdf" : "image/jpeg"};
  auto uploaded = [this, file = chosen, isPdf](const ReqEvtArgs& answer) { OnUploaded(answer, file, isPdf); };
  Ask(Once(AccountRequests::UpdateFile({std::move(part)})), WhileAlive(this, std::move(uploaded)));
}

void FileUploader::OnUploaded(const ReqEvtArgs& answer, int file, bool isPdf) {
  // Leaves `uploading` alone, as it may already stand for a newer file.
  if (file != chosen) return;  // the player has removed or replaced it since
  // No waiting file has the number 0, so after an error the same file can be sent again.
  uploading = 0;
  if (!answer.IsSuccessResponse()) return UploadError.Raise();
  ClearUploadData();
  UploadFinished.Raise(ReadRecord<UploadFileData>(answer.parsedContent), isPdf);
}

}  // namespace services
