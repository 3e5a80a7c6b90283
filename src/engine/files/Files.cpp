#include "engine/files/Files.h"

#include <fcntl.h>
#include <openssl/sha.h>
#include <unistd.h>

#include <atomic>
#include <cstdlib>
#include <fstream>
#include <ios>

#include "engine/base/Home.h"
#include "engine/base/Log.h"
#include "engine/base/Program.h"

namespace engine {
namespace {

std::string Setting(const char* name) {
  const char* value = std::getenv(name);
  return value ? value : "";
}

// "user" or "cache" while developing; players have the desktop's own folders for both.
std::filesystem::path FolderFor(const char* what, const char* setting, const char* usual) {
  if (std::string given = Setting("MARQUELL_DATA"); !given.empty()) return std::filesystem::path(given) / what;
  if (!IsInstalled()) return BuildFolder() / "data" / what;
  std::filesystem::path own = Setting(setting);
  return (own.is_absolute() ? own : std::filesystem::path(Setting("HOME")) / usual) / "marquell";
}

// A name may reach the disk long before what the file holds: after a power cut it would be empty.
bool Settle(const std::filesystem::path& file) {
  int descriptor = open(file.c_str(), O_RDONLY | O_CLOEXEC);
  bool isSettled = descriptor >= 0 && (fdatasync(descriptor) == 0 || errno == EINVAL);  // not every disk knows how
  if (descriptor >= 0) close(descriptor);
  return isSettled;
}

bool IsSpare(const std::filesystem::path& file) { return file.string().starts_with(CacheFolder().string()); }

}  // namespace

std::filesystem::path UserFolder() { return FolderFor("user", "XDG_DATA_HOME", ".local/share"); }
std::filesystem::path CacheFolder() { return FolderFor("cache", "XDG_CACHE_HOME", ".cache"); }

std::optional<std::string> ReadFile(const std::filesystem::path& file) {
  std::error_code error;
  if (!std::filesystem::is_regular_file(file, error)) return {};
  std::ifstream stream(file, std::ios::binary);
  if (!stream) return {};
  // At once: a text that grows while it is read takes and gives back the memory of a long file several times.
  const auto size = std::filesystem::file_size(file, error);
  std::string bytes(error ? 0 : static_cast<size_t>(size), '\0');
  stream.read(bytes.data(), static_cast<std::streamsize>(bytes.size()));
  bytes.resize(static_cast<size_t>(stream.gcount()));
  if (stream) bytes.append(std::istreambuf_iterator<char>(stream), {});  // some files don't say their length
  if (stream.bad()) return {};
  return bytes;
}

bool WriteFile(const std::filesystem::path& file, std::string_view bytes) {
  static std::atomic<int> count = 0;
  std::error_code error;
  std::filesystem::create_directories(file.parent_path(), error);
  std::filesystem::path part = file;
  part += "." + std::to_string(getpid()) + "-" + std::to_string(++count) + ".part";
  std::ofstream stream(part, std::ios::binary);
  stream.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
  stream.close();
  bool written = !stream.fail() && (IsSpare(file) || Settle(part));
  if (written) std::filesystem::rename(part, file, error);
  if (written && !error) return true;
  MQLogger::LogError("can't write " + file.string() + (error ? ": " + error.message() : ""));
  std::filesystem::remove(part, error);
  return false;
}

std::string HashText(std::string_view text) {
  unsigned char hash[SHA256_DIGEST_LENGTH];
  SHA256(reinterpret_cast<const unsigned char*>(text.data()), text.size(), hash);
  std::string digits;
  for (unsigned char byte : hash)
    for (int half : {byte >> 4, byte & 15}) digits += "0123456789abcdef"[half];
  return digits;
}

}  // namespace engine
