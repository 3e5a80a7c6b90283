#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <vector>

#include "engine/data/Json.h"

namespace engine {

// Where the data of the program stands: the folder assets/, and before it any folder that was put on top (tests bring
// their own scenes that way; the last one on top wins).
std::filesystem::path AssetRoot();
void AddAssetFolder(std::filesystem::path folder);
void RemoveAssetFolder(const std::filesystem::path& folder);
const std::vector<std::filesystem::path>& AssetFolders();
std::optional<std::filesystem::path> FindAssetFile(std::string_view name);  // no way leads out of the folders
std::optional<std::string> ReadAssetText(std::string_view name);
std::vector<std::string> ListAssets(std::string_view folder, std::string_view suffix);  // names below assets/, sorted

// The same list for who keeps what stands in the files: it comes at first, and again once folders have been put on top
// or taken away.
class AssetList {
 public:
  AssetList(std::string folder, std::string suffix) : folder(std::move(folder)), suffix(std::move(suffix)) {}
  std::optional<std::vector<std::string>> IfChanged();

 private:
  std::string folder, suffix;
  std::vector<std::filesystem::path> listed;
};

// JSON with comments. A missing or broken file is one log line and no value.
std::optional<Json> ReadDataFile(std::string_view name);

}  // namespace engine
