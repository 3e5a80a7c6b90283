/*
 * Finds data files by name in one list of folders, which is filled at its first use and searched
 * from the last added back to the first. ReadDataFile stands on ReadAssetText, and that on
 * FindAssetFile, while ListAssets walks every folder and merges the names. Both ways into the
 * folders pass the name through Outside first.
 */
#include "engine/data/Assets.h"

#include <cstdlib>
#include <set>

#include "engine/base/Home.h"
#include "engine/base/Log.h"
#include "engine/base/Program.h"
#include "engine/files/Files.h"

namespace engine {
namespace {

// While developing, the pictures that the build has made of our drawings lie in its own folder.
std::vector<std::filesystem::path> OwnFolders() {
  if (IsInstalled()) return {AssetRoot()};
  // The search runs backwards, so a file in assets/ wins over one of the same name in the build
  // folder.
  return {BuildFolder(), AssetRoot()};
}

std::vector<std::filesystem::path>& Folders() {
  // Never destroyed, so destructors that run at exit may still use the list.
  static auto& folders = *new std::vector<std::filesystem::path>(OwnFolders());
  return folders;
}

bool Outside(std::string_view name) {
  // Joining a folder with an absolute path would drop the folder, so such names are refused here.
  // Parts are compared whole: "a/../b" is refused, "a..b" is not.
  if (name.empty() || name.front() == '/') return true;
  for (const auto& part : std::filesystem::path(name))
    if (part == "..") return true;
  return false;
}

}  // namespace

std::filesystem::path AssetRoot() {
  const char* given = std::getenv("MARQUELL_ASSETS");
  if (given && *given) return given;
  return (IsInstalled() ? ProgramFolder() : ProjectHome()) / "assets";
}

void AddAssetFolder(std::filesystem::path folder) { Folders().push_back(std::move(folder)); }
void RemoveAssetFolder(const std::filesystem::path& folder) { std::erase(Folders(), folder); }
const std::vector<std::filesystem::path>& AssetFolders() { return Folders(); }

std::optional<std::filesystem::path> FindAssetFile(std::string_view name) {
  if (Outside(name)) return {};
  for (auto folder = Folders().rbegin(); folder != Folders().rend(); ++folder) {
    // With an error code, a folder that doesn't exist means "not here" and not an exception.
    std::error_code error;
    if (auto file = *folder / name; std::filesystem::is_regular_file(file, error)) return file;
  }
  return {};
}

std::optional<std::string> ReadAssetText(std::string_view name) {
  auto file = FindAssetFile(name);
  return file ? ReadFile(*file) : std::nullopt;
}

std::vector<std::string> ListAssets(std::string_view folder, std::string_view suffix) {
  // The set sorts the names and keeps one that stands in several folders only once.
  std::set<std::string> names;
  if (Outside(folder)) return {};
  for (const auto& root : Folders()) {
    std::error_code error;
    for (std::filesystem::recursive_directory_iterator entry(root / folder, error), end; !error && entry != end;
         entry.increment(error))
      if (entry->is_regular_file() && entry->path().string().ends_with(suffix))
        names.insert(entry->path().lexically_relative(root).generic_string());
  }
  return {names.begin(), names.end()};
}

std::optional<std::vector<std::string>> AssetList::IfChanged() {
  // The first call finds its own list still empty and so different. Later only the list of folders
  // is compared: a file added inside one of them goes unnoticed.
  if (listed == Folders()) return {};
  listed = Folders();
  return ListAssets(folder, suffix);
}

namespace {
// Only the first of them counts, so that a value may stand there without effect.
void TellDoubled(const Json& json, std::string_view file) {
  const auto& members = json.Entries();
  for (auto one = members.begin(); one != members.end(); ++one) {
    // Looks only at the members before this one, so a key that stands there three times is logged
    // twice.
    if (std::any_of(members.begin(), one, [&](const auto& before) { return before.first == one->first; }))
      MQLogger::LogError(std::string(file) + " says \"" + one->first + "\" twice");
    TellDoubled(one->second, file);
  }
  for (const Json& one : json.Items()) TellDoubled(one, file);
}
}  // namespace

std::optional<Json> ReadDataFile(std::string_view name) {
  auto text = ReadAssetText(name);
  if (!text) {
    MQLogger::LogError("there is no data file " + std::string(name));
    return {};
  }
  std::string error;
  auto json = Json::Parse(*text, &error);
  if (json) TellDoubled(*json, name);
  else MQLogger::LogError(std::string(name) + " can't be read: " + error);
  return json;
}

}  // namespace engine
