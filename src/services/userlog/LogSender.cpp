#include "services/userlog/LogSender.h"

#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "core/RemoteConfig.h"
#include "engine/base/Codes.h"
#include "engine/base/DateTime.h"
#include "engine/files/Files.h"
#include "engine/files/Zip.h"
#include "engine/net/Http.h"
#include "services/userlog/LogSaver.h"

namespace services {
namespace {

const Component::Known<LogSender> known("LogSender");

using Files = std::vector<ZipEntry>;

Files ReadLogs() {
  if (LogSaver* saver = LogSaver::Instance()) saver->Save();
  Files files;
  std::error_code error;
  for (const auto& entry : std::filesystem::directory_iterator(LogSaver::Folder(), error))
    if (auto bytes = ReadFile(entry.path())) files.push_back({entry.path().filename().string(), std::move(*bytes)});
  return files;
}

// Lines that were written while the upload ran wait for the next one.
void DeleteUploaded(const std::string& name, size_t size) {
  std::filesystem::path file = LogSaver::Folder() / name;
  auto bytes = ReadFile(file);
  std::error_code error;
  if (bytes && bytes->size() > size)
    WriteFile(file, std::string_view(*bytes).substr(size));
  else
    std::filesystem::remove(file, error);
}

}  // namespace

void LogSender::OnStart() {
  auto* remoteConfig = GetController<RemoteConfig>();
  if (!remoteConfig) return;
  if (remoteConfig->IsRemoteValuesReceivedOrError())
    OnRemoteValues();
  else
    remoteConfig->RemoteValuesReceived.Subscribe(this, &LogSender::OnRemoteValues);
}

void LogSender::OnRemoteValues() {
  auto* remoteConfig = GetController<RemoteConfig>();
  remoteConfig->RemoteValuesReceived.Unsubscribe(this, &LogSender::OnRemoteValues);
  std::string url = remoteConfig->GetStringValue(RemoteConfigParam::UserLogUrl);
  if (!url.empty()) Upload(url);
}

Routine LogSender::Upload(std::string url) {
  co_await Until([] { return IPlayer::Current && IPlayer::Current->UserId() > 0; });
  Files files = ReadLogs();
  std::string archive = Zip(files);
  if (files.empty() || archive.empty()) co_return;
  std::string name = "log_" + DateTime::Now().Text("yyyy-MMM-dd_HH-mm-ss") + ".zip";
  HttpRequest post{.method = "POST",
                   .url = url,
                   .headers = {{"Content-Type", "application/x-www-form-urlencoded"}},
                   .body = "data=" + EscapeUrl(ToBase64(archive)) + "&filename=" + EscapeUrl(name) +
                           "&userId=" + std::to_string(IPlayer::Current->UserId()),
                   .timeout = 0,
                   .stall = 29};
  std::vector<std::pair<std::string, size_t>> sent;
  for (const ZipEntry& file : files) sent.emplace_back(file.name, file.bytes.size());
  Http::Shared().Send(std::move(post), [name, sent](const HttpAnswer& answer) {
    if (!answer.IsSuccess())
      return LogError("The log was not uploaded: " +
                      (answer.error.empty() ? std::to_string(answer.status) : answer.error));
    LogInfo("File " + name + " uploaded successfully!");
    for (const auto& [file, size] : sent) DeleteUploaded(file, size);
  });
}

}  // namespace services
