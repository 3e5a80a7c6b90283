#include "services/userlog/LogSender.h"

#include <future>

#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "core/RemoteConfig.h"
#include "core/names/RemoteConfigParam.h"
#include "engine/base/Codes.h"
#include "engine/base/DateTime.h"
#include "engine/files/Files.h"
#include "engine/files/Zip.h"
#include "engine/net/Http.h"
#include "services/userlog/LogSaver.h"

namespace services {
namespace {

const Component::Known<LogSender> known;

// On a thread of its own: who plays most has the longest log.
struct Packed {
  std::string archive;
  std::vector<std::pair<std::string, size_t>> files;  // that are whole in it, and how long they were
};
Packed Pack(const std::filesystem::path& folder) {
  std::vector<std::filesystem::path> days;
  std::error_code error;
  for (const auto& entry : std::filesystem::directory_iterator(folder, error)) days.push_back(entry.path());
  std::ranges::sort(days, std::greater());
  std::vector<ZipEntry> files;
  Packed packed;
  size_t room = LogSaver::mostBytes;
  for (const auto& day : days) {
    auto bytes = ReadFile(day);
    if (!bytes) break;
    std::string name = day.filename().string();
    bool isWhole = bytes->size() <= room;
    if (isWhole) packed.files.emplace_back(name, bytes->size());
    else bytes->erase(0, bytes->find('\n', bytes->size() - room));  // of a long day its last hours
    room -= std::min(room, bytes->size());
    files.push_back({name, std::move(*bytes)});
    if (!isWhole) break;
  }
  if (!files.empty()) packed.archive = Zip(files);
  return packed;
}

// Lines that were written while the upload ran wait for the next one.
void DeleteUploaded(const std::string& name, size_t size) {
  std::filesystem::path file = LogSaver::Folder() / name;
  auto bytes = ReadFile(file);
  std::error_code error;
  if (bytes && bytes->size() > size) WriteFile(file, std::string_view(*bytes).substr(size));
  else std::filesystem::remove(file, error);
}

}  // namespace

void LogSender::OnStart() {
  auto* remoteConfig = GetController<RemoteConfig>();
  if (!remoteConfig) return;
  if (remoteConfig->IsRemoteValuesReceivedOrError()) OnRemoteValues();
  else remoteConfig->RemoteValuesReceived.Subscribe(this, &LogSender::OnRemoteValues);
}

void LogSender::OnRemoteValues() {
  auto* remoteConfig = GetController<RemoteConfig>();
  remoteConfig->RemoteValuesReceived.Unsubscribe(this, &LogSender::OnRemoteValues);
  std::string url = remoteConfig->GetStringValue(RemoteConfigParam::UserLogUrl);
  if (!url.empty()) Upload(url);
}

Routine LogSender::Upload(std::string url) {
  co_await Until([] { return IPlayer::Current && IPlayer::Current->UserId() > 0; });
  if (LogSaver* saver = LogSaver::Instance()) saver->Save();
  auto packing = std::make_shared<std::future<Packed>>(std::async(std::launch::async, Pack, LogSaver::Folder()));
  co_await Until([packing] { return packing->wait_for(std::chrono::seconds(0)) == std::future_status::ready; });
  Packed packed = packing->get();
  const std::string& archive = packed.archive;
  if (archive.empty()) co_return;
  std::string name = "log_" + DateTime::Now().Text("yyyy-MMM-dd_HH-mm-ss") + ".zip";
  HttpRequest post{.method = "POST",
                   .url = url,
                   .headers = {{"Content-Type", "application/x-www-form-urlencoded"}},
                   .body = "data=" + EscapeUrl(ToBase64(archive)) + "&filename=" + EscapeUrl(name) +
                           "&userId=" + std::to_string(IPlayer::Current->UserId()),
                   .timeout = 0,
                   .stall = 29};
  Http::Shared().Send(std::move(post), [name, sent = packed.files](const HttpAnswer& answer) {
    if (!answer.IsSuccess())
      return MQLogger::LogError("The log was not uploaded: " +
                                (answer.error.empty() ? std::to_string(answer.status) : answer.error));
    MQLogger::Log("File " + name + " uploaded successfully!");
    for (const auto& [file, size] : sent) DeleteUploaded(file, size);
  });
}

}  // namespace services
