#include "core/prefs/CustomPrefsCleanerDebugOptions.h"

#include "engine/base/Text.h"

namespace core {
namespace {

bool DeleteFolder(const std::filesystem::path& folder) {
  std::error_code error;
  std::filesystem::remove_all(folder, error);
  if (error) MQLogger::LogError("Failed to delete " + folder.string() + ": " + error.message());
  return !error;
}

}  // namespace

void CustomPrefsCleanerDebugOptions::DeleteUserDataByID() {
  // Typed by hand: anything but digits could name another folder.
  bool digits = !UserId.empty() && UserId.find_first_not_of("0123456789") == UserId.npos;
  if (UserId.empty()) return MQLogger::LogError("Error! User ID cannot be empty!");
  std::filesystem::path folder = CustomPrefsManager::Instance().Folder() / UserId;
  if (!digits || !std::filesystem::is_directory(folder))
    return MQLogger::LogError("Error! Folder for User ID '" + UserId + "' not found!");
  if (DeleteFolder(folder)) MQLogger::Log("Successfully deleted user data: " + (folder / "prefs.json").string());
  CustomPrefsManager::Instance().Reload();
}

void CustomPrefsCleanerDebugOptions::DeleteAllUserData() {
  const std::filesystem::path& all = CustomPrefsManager::Instance().Folder();
  if (!std::filesystem::is_directory(all))
    return MQLogger::LogError("Custom data directory not found: " + all.string());
  std::vector<std::filesystem::path> folders;
  for (const auto& entry : std::filesystem::directory_iterator(all)) {
    std::string name = Lower(entry.path().filename().string());
    if (entry.is_directory() && name != "common" && name != "demo") folders.push_back(entry.path());
  }
  if (folders.empty()) MQLogger::Log("No user data folders found to delete.");
  for (const auto& folder : folders)
    if (DeleteFolder(folder)) MQLogger::Log("Deleted user data folder: " + folder.string());
  CustomPrefsManager::Instance().Reload();
}

}  // namespace core
