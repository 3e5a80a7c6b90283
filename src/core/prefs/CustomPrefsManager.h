#pragma once
#include <charconv>
#include <filesystem>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <system_error>

#include "core/IPlayer.h"
#include "engine/base/Enum.h"
#include "engine/data/Json.h"

namespace core {

NAMED_ENUM(PrefsDataType, Common = 0, Demo = 1, Custom = 2)  // of this phone, of anonymous play, of who is signed in
NAMED_ENUM(CustomPrefType, Int = 0, Float = 1, Long = 2, Bool = 3, String = 4, Double = 5)

template <class T> constexpr CustomPrefType PrefTypeOf() {
  if constexpr (std::is_same_v<T, bool>) return CustomPrefType::Bool;
  else if constexpr (std::is_same_v<T, int>) return CustomPrefType::Int;
  else if constexpr (std::is_same_v<T, long long>) return CustomPrefType::Long;
  else if constexpr (std::is_same_v<T, float>) return CustomPrefType::Float;
  else if constexpr (std::is_same_v<T, double>) return CustomPrefType::Double;
  else {
    static_assert(std::is_same_v<T, std::string>, "keep flags, numbers and texts");
    return CustomPrefType::String;
  }
}

// Small values that features remember: what a player saw, chose or was told. Each player has a file of their own, so
// nobody sees another's: custom_data/<common | demo | user id>/prefs.json. A value is on disk when `SetPrefValue`
// returns; what a full disk doesn't take is written with the next one, and when the client pauses or ends.
class CustomPrefsManager : public Owner {
 public:
  static CustomPrefsManager& Instance();
  explicit CustomPrefsManager(std::filesystem::path folder);

  // The fallback when the key is unknown; zero when its value is of another type.
  template <class T> T GetPref(std::string_view key, T fallback, PrefsDataType prefType) {
    auto text = Find(key, PrefTypeOf<T>(), prefType);
    if (!text) return fallback;
    if constexpr (std::is_same_v<T, std::string>) return *text;
    else return Parse<T>(*text);
  }
  std::string GetPref(std::string_view key, const char* fallback, PrefsDataType prefType) {
    return GetPref(key, std::string(fallback), prefType);
  }
  template <class T>
  void SetPrefValue(std::string_view key, const T& value, PrefsDataType prefType, bool needLog = false) {
    if constexpr (std::convertible_to<T, std::string_view>)
      Store(key, std::string(value), CustomPrefType::String, prefType, needLog);
    else if constexpr (std::is_same_v<T, bool>)
      Store(key, value ? "True" : "False", CustomPrefType::Bool, prefType, needLog);
    else Store(key, Json(value).Text(), PrefTypeOf<T>(), prefType, needLog);
  }

  void ClearCommonPrefs() { Clear(PrefsDataType::Common); }
  void ClearDemoPrefs() { Clear(PrefsDataType::Demo); }
  void Reload() {  // somebody else changed the files
    files.clear();
    unwritten.clear();
  }

  const std::filesystem::path& Folder() const { return folder; }
  std::filesystem::path PathOf(PrefsDataType prefType) const;
  void LogPaths() const;

  Event<std::string, PrefsDataType> PrefSet;

 private:
  template <class T> static T Parse(const std::string& text) {
    if constexpr (std::is_same_v<T, bool>) return text == "True" || text == "true" || text == "TRUE";
    else {
      T value{};
      auto [end, fault] = std::from_chars(text.data(), text.data() + text.size(), value);
      return fault != std::errc() || end != text.data() + text.size() || value != value ? T{} : value;
    }
  }
  // Nothing when unknown; an empty text when of another type.
  std::optional<std::string> Find(std::string_view key, CustomPrefType type, PrefsDataType prefType);
  void Store(std::string_view key, std::string value, CustomPrefType type, PrefsDataType prefType, bool needLog);
  void Clear(PrefsDataType prefType);
  Json& ValuesOf(const std::filesystem::path& file);
  void Save();

  std::filesystem::path folder;
  std::map<std::filesystem::path, Json> files;  // one map a file, whoever asks for it
  std::set<std::filesystem::path> unwritten;
};

}  // namespace core
