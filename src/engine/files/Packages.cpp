#include "engine/files/Packages.h"

#include <fcntl.h>
#include <unistd.h>

#include <cctype>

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

bool IsOpen(const std::string& name) {
  const std::filesystem::path own = Packages::Folder() / name;
  return std::ranges::any_of(AssetFolders(), [&](const auto& folder) { return folder.parent_path() == own; });
}

}  // namespace

std::filesystem::path Packages::Folder() { return CacheFolder() / "packages"; }

Packages::Packages() {
  auto file = FindAssetFile("packages.json");
  if (!file) return;
  shipped = newest = Read(ReadFile(*file).value_or(""));
  if (auto copy = ReadFile(ListCopy()); copy && !TakeList(*copy)) DropUseless();
}

Packages::List Packages::Read(const std::string& text) {
  List list = ReadRecord<List>(Json::Parse(text).value_or(Json()));
  std::erase_if(list.packages, [](const auto& one) { return !IsSound(one.first, one.second); });
  return list;
}

void Packages::DropUseless() const {
  Remove(ListCopy());
  for (const auto& [name, package] : newest.packages)
    for (const auto& version : VersionsOf(name))
      if (version.filename() != package.version) Remove(version);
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
  return package && (IsOpen(name) || std::filesystem::is_directory(Folder() / name / package->version));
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
  if (!versions.empty()) AddAssetFolder(versions.front());
  return !versions.empty();
}

std::future<std::string> Packages::Unpack(const std::string& name, std::string archive) const {
  auto unpack = [package = *Find(name), folder = Folder() / name, archive = std::move(archive)]() -> std::string {
    if (HashText(archive) != package.sha256) return "it isn't what the list promises";
    const std::filesystem::path part = folder / (package.version + ".part");
    Remove(part);
    std::string error = Unzip(archive, part);
    if (error.empty()) WaitForDisk(part);
    std::error_code failed;
    if (error.empty()) std::filesystem::rename(part, folder / package.version, failed);
    if (failed) error = failed.message();
    if (!error.empty()) Remove(part);
    return error;
  };
  return std::async(std::launch::async, std::move(unpack));
}

}  // namespace engine
