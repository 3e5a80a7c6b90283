/*
 * Fetches the files of one reskin, from disk or over HTTP, and keeps the usable ones in a cache
 * folder that is added to the asset folders. Want queues a file, Next starts what may run at once,
 * and Take checks the bytes, stores them and tells the asker the new name. Queue and running calls
 * together decide IsDone, so a file that fails leaves them just like one that arrives.
 */
#include "features/developer/reskin/ReskinFiles.h"

#include <fmt/format.h>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/data/Assets.h"
#include "engine/draw/Bitmap.h"
#include "engine/files/Files.h"
#include "engine/scene/World.h"

namespace features::developer {
namespace {

constexpr size_t callsAtOnce = 8, maxBytes = 8 << 20;
constexpr float maxSide = 4096;
constexpr double timeLimit = 15;  // seconds

bool IsGood(const std::string& kind, const std::string& bytes) {
  if (bytes.size() > maxBytes) return false;
  if (kind == "sounds") return bytes.starts_with("OggS");
  auto size = Bitmap::SizeOf(bytes);
  return size && std::min(size->x, size->y) >= 1 && std::max(size->x, size->y) <= maxSide;
}

std::string Escape(const std::string& path) {
  std::vector<std::string> steps = Split(path, "/");
  for (std::string& step : steps) step = EscapeUrl(step);
  return Join(steps, "/");
}

}  // namespace

ReskinFiles::ReskinFiles(std::string from) : base(std::move(from)) {
  static int loaded = 0;
  // The number grows with each object, so two reskins of one run never share a name: "reskins/1",
  // then "reskins/2".
  name = "reskins/" + std::to_string(++loaded);
  folder = CacheFolder() / name;
  Clear();  // an earlier client may have ended without doing so
  AddAssetFolder(folder);
}

ReskinFiles::~ReskinFiles() {
  // Calls end before the folder goes, so that no answer writes into it again.
  GiveUp();
  RemoveAssetFolder(folder);
  Clear();
}

void ReskinFiles::Clear() const {
  std::error_code none;
  std::filesystem::remove_all(folder, none);
}

void ReskinFiles::GiveUp() {
  waiting.clear();
  for (uint64_t call : std::exchange(calls, {})) Http::Shared().Cancel(call);
}

void ReskinFiles::Want(File file) {
  waiting.push_back(std::move(file));
  Next();
}

void ReskinFiles::Next() {
  while (!waiting.empty() && calls.size() < callsAtOnce) {
    File file = std::move(waiting.front());
    waiting.pop_front();
    std::string path = file.path + file.ending;
    // A file on disk is read and handed over right here, so `arrived` may run before WantPicture
    // or WantSound returns.
    if (base.starts_with("/")) {
      auto bytes = ReadFile(std::filesystem::path(base) / path);
      Take(file, bytes.value_or(""), bytes ? "" : "there is no such file");
      continue;
    }
    // The callback needs the number that Send returns only after taking the callback, so the two
    // share it through a pointer.
    auto call = std::make_shared<uint64_t>();
    *call = Http::Shared().Send({.url = base + "/" + Escape(path), .timeout = timeLimit, .maxBytes = maxBytes},
                                WhileAlive(this, [this, file, call](const HttpAnswer& answer) {
                                  calls.erase(*call);
                                  Take(file, answer.IsSuccess() ? answer.body : "",
                                       answer.status ? std::to_string(answer.status) : answer.error);
                                  Next();
                                }));
    calls.insert(*call);
  }
}

void ReskinFiles::Take(const File& file, const std::string& bytes, const std::string& error) {
  // In the first reskin "StaticSymbols/lion" becomes "reskins/1/StaticSymbols/lion", stored as
  // pictures/reskins/1/StaticSymbols/lion.png below the folder.
  std::string path = file.path + file.ending, own = name + "/" + file.path;
  if (!IsGood(file.kind, bytes) || !WriteFile(folder / file.kind / (own + file.ending), bytes))
    return MQLogger::Log(fmt::format("File {} not loaded: {}", path, bytes.empty() ? error : "it can't be used"));
  MQLogger::Log(fmt::format("{}: {} Kb", path, bytes.size() / 1000));
  ++count;
  file.arrived(own);
}

}  // namespace features::developer
