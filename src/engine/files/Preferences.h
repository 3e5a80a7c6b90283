#pragma once
#include <filesystem>
#include <string>

#include "engine/data/Json.h"

namespace engine {

// Settings of this device by key. Changes are kept in memory until `Save`. Secrets don't belong here: see
// SecureStorage.h.
class Preferences {
 public:
  static Preferences& Shared();
  explicit Preferences(std::filesystem::path file);

  bool Has(std::string_view key) const { return values.Has(key); }
  int GetInt(std::string_view key, int fallback = 0) const;
  float GetFloat(std::string_view key, float fallback = 0) const;
  std::string GetText(std::string_view key, std::string_view fallback = {}) const;
  void Set(std::string_view key, int value) { Store(key, value); }
  void Set(std::string_view key, float value) { Store(key, value); }
  void Set(std::string_view key, std::string_view value) { Store(key, value); }
  void Set(std::string_view key, const char* value) { Store(key, value); }
  void Set(std::string_view key, bool value) = delete;  // say 1 or 0

  void Delete(std::string_view key);
  void DeleteAll();
  bool Save();  // returns at once when no value has changed

 private:
  void Store(std::string_view key, Json value);

  std::filesystem::path file;
  Json values = Json::Object();
  bool changed = false;
};

}  // namespace engine
