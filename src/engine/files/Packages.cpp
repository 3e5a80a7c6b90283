#include "engine/files/Packages.h"

#include <fcntl.h>
#include <signal.h>
#include <unistd.h>

#include <cctype>
#include <set>

#include "engine/data/Assets.h"
#include "engine/files/Files.h"
#include "engine/files/Zip.h"

namespace engine {
namespace {

constexpr double largest = 512 << 20;  // bytes

std::filesystem::path ListCopy() { return Packages::Folder() / "list.json"; }

bool IsPlain(std::string_view text, std::string_view more = "") {
  return !text.empty() && std::ranges::all_of(text, [&](char c) {
    return std::isalnum(static_cast<unsigned char>(c)) || more.find(c) != more.npos;
  });
}

// They become folders: "Brellow", "skins/winter".
bool IsSound(const std::string& name, const Package& package) {
  return IsPlain(name, "/_") && name.front() != '/' && IsPlain(package.version) && package.sha256.size() == 64 &&
         package.size > 0 && package.size <= largest;
}

std::vector<std::filesystem::path> VersionsOf(const std::string& name) {
  std::vector<std::filesystem::path> folders;
  std::error_code error;
  for (const auto& entry : std::filesystem::directory_iterator(Packages::Folder() / name, error))
    if (IsPlain(entry.path().filename().string())) folders.push_back(entry.path());
  return folders;
}

void Remove(const std::filesystem::path& folder) {
  std::error_code error;
  std::filesystem::remove_all(folder, error);
}

// A folder may have its name on the disk long before its files have what they hold.
void WaitForDisk(const std::filesystem::path& folder) {
  int descriptor = open(folder.c_str(), O_RDONLY | O_CLOEXEC);
  if (descriptor < 0) return;
  syncfs(descriptor);
  close(descriptor);
}

// Programs that tidy up take single files away. Each package says what it was unpacked with; those of older clients
// don't.
constexpr const char* inventory = "package.files";

void TakeInventory(const std::filesystem::path& folder) {
  std::string text;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
    if (entry.is_regular_file())
      text += std::to_string(entry.file_size()) + " " + entry.path().lexically_relative(folder).generic_string() + "\n";
  WriteFile(folder / inventory, text);
}

bool IsWhole(const std::filesystem::path& folder) {
  std::error_code error;
  auto text = ReadFile(folder / inventory);
  if (!text) return std::filesystem::is_directory(folder, error) && !std::filesystem::is_empty(folder, error);
  std::istringstream lines(*text);
  std::string name;
  for (uintmax_t size = 0; lines >> size && std::getline(lines >> std::ws, name);)
    if (std::filesystem::file_size(folder / name, error) != size || error) return false;
  return true;
}

// What the client itself is made of comes with it alone, such as the script that works in a bank's page.
bool HoldsOnlyGames(const std::filesystem::path& folder) {
  static const std::set<std::string> allowed = {"games", "skins", "pictures", "sounds"};
  return std::ranges::all_of(std::filesystem::directory_iterator(folder),
                             [](const auto& entry) { return allowed.contains(entry.path().filename().string()); });
}

bool IsOpen(const std::string& name) {
  const std::filesystem::path own = Packages::Folder() / name;
  return std::ranges::any_of(AssetFolders(),
                             [&](const auto& folder) { return folder.parent_path() == own && IsWhole(folder); });
}

// What a client was unpacking when it ended. Another one may be at it right now: the folder names its process.
void DropRests() {
  std::error_code error;
  std::vector<std::filesystem::path> rests;
  for (std::filesystem::recursive_directory_iterator entry(Packages::Folder(), error), end; !error && entry != end;
       entry.increment(error)) {
    const std::filesystem::path& folder = entry->path();
    if (entry.depth() >= 2 || folder.extension() == ".part") entry.disable_recursion_pending();
    if (folder.extension() != ".part") continue;
    const std::string owner = folder.stem().extension().string();
    const pid_t process = owner.empty() ? 0 : std::atoi(owner.c_str() + 1);
    if (process <= 0 || process == getpid() || kill(process, 0) != 0) rests.push_back(folder);
  }
  for (const auto& folder : rests) Remove(folder);
}

}  // namespace

std::filesystem::path Packages::Folder() { return CacheFolder() / "packages"; }

Packages::Packages() {
  auto file = FindAssetFile("packages.json");
  if (!file) return;
  DropRests();
  shipped = newest = Read(ReadFile(*file).value_or(""));
  if (auto copy = ReadFile(ListCopy()); copy && !TakeList(*copy)) DropUseless();
}

Packages::List Packages::Read(const std::string& text) {
  List list = ReadRecord<List>(Json::Parse(text).value_or(Json()));
  std::erase_if(list.packages, [](const auto& one) { return !IsSound(one.first, one.second); });
  return list;
}

// The list goes last: as long as it is there, another start goes on with what this one doesn't get done.
void Packages::DropUseless() const {
  for (const auto& [name, package] : newest.packages)
    for (const auto& version : VersionsOf(name))
      if (version.filename() != package.version) Remove(version);
  Remove(ListCopy());
}

// A list for another client tells of games that this one may not understand.
bool Packages::TakeList(const std::string& text) {
  List list = Read(text);
  if (list.file != shipped.file || list.packages.empty()) return false;
  newest = std::move(list);
  if (ReadFile(ListCopy()) != text) WriteFile(ListCopy(), text);
  return true;
}

const Package* Packages::Find(const std::string& name) const {
  auto found = newest.packages.find(name);
  return found == newest.packages.end() ? nullptr : &found->second;
}

bool Packages::IsHere(const std::string& name) const {
  const Package* package = Find(name);
  return package && (IsOpen(name) || IsWhole(Folder() / name / package->version));
}

bool Packages::Open(const std::string& name) {
  if (!IsHere(name)) return false;
  if (IsOpen(name)) return true;
  const std::filesystem::path newestOne = Folder() / name / Find(name)->version;
  for (const auto& version : VersionsOf(name))
    if (version != newestOne) Remove(version);
  AddAssetFolder(newestOne);
  return true;
}

bool Packages::OpenOlder(const std::string& name) {
  auto versions = VersionsOf(name);
  std::erase_if(versions, [](const auto& one) { return !IsWhole(one); });
  if (!versions.empty()) AddAssetFolder(versions.front());
  return !versions.empty();
}

std::future<Packages::Unpacked> Packages::Unpack(const std::string& name, std::string archive) const {
  return std::async(std::launch::async, UnpackInto, Folder() / name, *Find(name), std::move(archive));
}

Packages::Unpacked Packages::UnpackInto(const std::filesystem::path& folder, const Package& package,
                                        const std::string& archive) try {
  if (HashText(archive) != package.sha256) return {"it isn't what the list promises"};
  const std::filesystem::path whole = folder / package.version;
  const std::filesystem::path part = folder / (package.version + "." + std::to_string(getpid()) + ".part");
  Remove(part);
  Unpacked result;
  result.error = Unzip(archive, part, &result.isFull);
  if (result.error.empty() && !HoldsOnlyGames(part)) result.error = "it holds more than games and skins";
  if (result.error.empty()) {
    TakeInventory(part);
    WaitForDisk(part);
    if (!IsWhole(whole)) Remove(whole);  // else another client has been quicker
    std::error_code failed;
    std::filesystem::rename(part, whole, failed);
    if (failed && !IsWhole(whole)) result = {failed.message(), true};
  }
  Remove(part);
  return result;
} catch (const std::exception& fault) {  // whoever tidies this machine up is at it right now
  return {fault.what()};
}

}  // namespace engine
