#include "core/prefs/CustomPrefsManager.h"

#include "engine/device/AppLifecycle.h"
#include "engine/files/Files.h"

namespace core {

CustomPrefsManager& CustomPrefsManager::Instance() {
  static CustomPrefsManager& instance = *new CustomPrefsManager(UserFolder() / "custom_data");
  return instance;
}

CustomPrefsManager::CustomPrefsManager(std::filesystem::path place) : folder(std::move(place)) {
  AppLifecycle::Shared().Paused.Subscribe(this, [this](bool) { Save(); });
  AppLifecycle::Shared().Quit.Subscribe(this, &CustomPrefsManager::Save);
}

std::filesystem::path CustomPrefsManager::PathOf(PrefsDataType prefType) const {
  std::string owner = "common";
  if (prefType == PrefsDataType::Demo) owner = "demo";
  if (prefType == PrefsDataType::Custom) owner = IsDemo() ? "demo" : std::to_string(IPlayer::Current->UserId());
  return folder / owner / "prefs.json";
}

void CustomPrefsManager::LogPaths() const {
  for (PrefsDataType type : {PrefsDataType::Custom, PrefsDataType::Common, PrefsDataType::Demo})
    MQLogger::Log("CustomPrefsManager: " + NameOf(type) + " prefs: " + PathOf(type).string());
}

Json& CustomPrefsManager::ValuesOf(const std::filesystem::path& file) {
  auto [known, added] = files.try_emplace(file, Json::Object());
  if (!added) return known->second;
  auto text = ReadFile(file);
  if (!text) {
    MQLogger::Log("CustomPrefsManager: Prefs file not found. " + file.string());
    return known->second;
  }
  std::string fault = "it is no map";
  auto values = Json::Parse(*text, &fault);
  if (values && values->IsObject()) return known->second = std::move(*values);

  std::filesystem::path aside = file;
  aside += ".bad";
  std::error_code error;
  std::filesystem::rename(file, aside, error);
  MQLogger::LogError("CustomPrefsManager: unreadable, begins anew: " + file.string() + " (" + fault + ")");
  return known->second;
}

std::optional<std::string> CustomPrefsManager::Find(std::string_view key, CustomPrefType type, PrefsDataType prefType) {
  std::filesystem::path file = PathOf(prefType);
  const Json* entry = ValuesOf(file).Find(key);
  if (!entry) return {};
  const Json& value = (*entry)["Value"];
  if ((*entry)["Type"].Int(-1) != static_cast<int>(type)) return "";
  if (value.IsNull() && type == CustomPrefType::String) return {};
  return value.Text();
}

void CustomPrefsManager::Store(std::string_view key, std::string value, CustomPrefType type, PrefsDataType prefType,
                               bool needLog) {
  std::filesystem::path file = PathOf(prefType);
  Json& values = ValuesOf(file);
  if (needLog) MQLogger::Log("PrefSet to " + NameOf(prefType) + ": " + std::string(key) + ", " + value);
  Json entry = Json::Object({{"Type", static_cast<int>(type)}, {"Value", std::move(value)}});
  values.Set(key, std::move(entry));
  unwritten.insert(file);
  Save();
  PrefSet.Raise(std::string(key), prefType);
}

void CustomPrefsManager::Save() {
  std::erase_if(unwritten, [this](const auto& file) { return WriteFile(file, files[file].Write()); });
}

void CustomPrefsManager::Clear(PrefsDataType prefType) {
  std::filesystem::path file = PathOf(prefType);
  if (unwritten.erase(file)) files.erase(file);
  std::error_code error;
  if (std::filesystem::remove(file, error)) {
    files.erase(file);
    MQLogger::Log("CustomPrefsManager: Prefs file deleted successfully. " + file.string());
  } else if (error) {
    MQLogger::LogError("CustomPrefsManager: Failed to delete prefs file. " + file.string() +
                       " Error: " + error.message());
  } else {
    MQLogger::Log("CustomPrefsManager: Prefs file not found, cannot delete. " + file.string());
  }
}

}  // namespace core
