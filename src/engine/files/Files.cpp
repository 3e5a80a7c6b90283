#include "engine/files/Files.h"

#include <fcntl.h>
#include <openssl/sha.h>
#include <sys/file.h>
#include <unistd.h>

#include <atomic>
#include <chrono>
#include <cstdlib>
#include <fstream>
#include <ios>
#include <thread>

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

bool IsSpare(const std::filesystem::path& file) { return file.string().starts_with(CacheFolder().string()); }
constexpr off_t reserveSize = 1 << 20;
std::filesystem::path Reserve() { return UserFolder() / "reserve"; }

// A file or folder that is open as long as this lives.
struct Opened {
  int descriptor;
  explicit Opened(const std::filesystem::path& path, int how) : descriptor(open(path.c_str(), how | O_CLOEXEC, 0666)) {}
  ~Opened() {
    if (descriptor >= 0) close(descriptor);
  }
  Opened(const Opened&) = delete;
  Opened& operator=(const Opened&) = delete;
  explicit operator bool() const { return descriptor >= 0; }
  // A name may reach the disk long before what the file holds: after a power cut it would be empty.
  bool Settle(int (*how)(int)) const { return how(descriptor) == 0 || errno == EINVAL; }  // not every disk can
};

std::error_code Fault() { return {errno, std::generic_category()}; }

std::error_code WriteWhole(const std::filesystem::path& file, std::string_view bytes, bool settles) {
  Opened part(file, O_WRONLY | O_CREAT | O_TRUNC);
  if (!part) return Fault();
  while (!bytes.empty()) {
    ssize_t written = write(part.descriptor, bytes.data(), bytes.size());
    if (written > 0) bytes.remove_prefix(static_cast<size_t>(written));
    else if (errno != EINTR) return Fault();
  }
  return settles && !part.Settle(fdatasync) ? Fault() : std::error_code();
}

std::error_code Replace(const std::filesystem::path& file, std::string_view bytes) {
  static std::atomic<int> count = 0;
  std::error_code fault;
  if (file.has_parent_path()) std::filesystem::create_directories(file.parent_path(), fault);
  if (fault) return fault;
  std::filesystem::path part = file;
  part += "." + std::to_string(getpid()) + "-" + std::to_string(++count) + ".part";
  const bool lasts = !IsSpare(file);
  fault = WriteWhole(part, bytes, lasts);
  if (!fault) std::filesystem::rename(part, file, fault);
  std::error_code ignored;
  if (fault) std::filesystem::remove(part, ignored);
  else if (lasts)
    if (Opened folder(file.parent_path(), O_RDONLY | O_DIRECTORY); folder) folder.Settle(fsync);  // its new name
  return fault;
}

bool IsFull(const std::error_code& fault) { return fault == std::errc::no_space_on_device || fault.value() == EDQUOT; }

}  // namespace

std::filesystem::path UserFolder() { return FolderFor("user", "XDG_DATA_HOME", ".local/share"); }
std::filesystem::path CacheFolder() { return FolderFor("cache", "XDG_CACHE_HOME", ".cache"); }

bool OwnUserFolder(double patience) {
  std::error_code error;
  for (const auto& own : {CacheFolder(), UserFolder()}) {
    std::filesystem::create_directories(own, error);
    std::filesystem::permissions(own, std::filesystem::perms::owner_all, error);
  }
  static const Opened folder(UserFolder(), O_RDONLY | O_DIRECTORY);  // programs that it starts don't get it
  const auto latest = std::chrono::steady_clock::now() + std::chrono::duration<double>(patience);
  while (flock(folder.descriptor, LOCK_EX | LOCK_NB) != 0) {
    if (errno != EWOULDBLOCK) return true;  // not every disk knows how
    if (std::chrono::steady_clock::now() >= latest) return false;
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
  }
  return true;
}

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
  std::error_code fault = Replace(file, bytes), none;
  const bool mayTakeIt = !IsSpare(file) && bytes.size() < static_cast<size_t>(reserveSize);
  if (IsFull(fault) && mayTakeIt && std::filesystem::remove(Reserve(), none)) fault = Replace(file, bytes);
  if (fault) MQLogger::LogError("can't write " + file.string() + ": " + fault.message());
  return !fault;
}

void KeepReserve() {
  if (HasReserve()) return;
  std::error_code error;
  std::filesystem::create_directories(UserFolder(), error);
  Opened file(Reserve(), O_WRONLY | O_CREAT);
  if (!file || posix_fallocate(file.descriptor, 0, reserveSize) != 0) std::filesystem::remove(Reserve(), error);
}

bool HasReserve() {
  std::error_code error;
  return std::filesystem::exists(Reserve(), error);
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
