#include "engine/files/Preferences.h"

#include "engine/base/Log.h"
#include "engine/files/Files.h"

namespace engine {

Preferences& Preferences::Shared() {
  static Preferences& shared = *new Preferences(UserFolder() / "preferences.json");
  return shared;
}

Preferences::Preferences(std::filesystem::path place) : file(std::move(place)) {
  auto text = ReadFile(file);
  if (!text) return;
  auto json = Json::Parse(*text);
  if (json && json->IsObject()) values = std::move(*json);
  else MQLogger::LogError("the preferences can't be read and start anew: " + file.string());
}

int Preferences::GetInt(std::string_view key, int fallback) const {
  return static_cast<int>(std::clamp<long long>(values[key].Int(fallback), INT_MIN, INT_MAX));
}

float Preferences::GetFloat(std::string_view key, float fallback) const {
  return static_cast<float>(values[key].Double(fallback));
}

std::string Preferences::GetText(std::string_view key, std::string_view fallback) const {
  return values[key].Text(fallback);
}

void Preferences::Store(std::string_view key, Json value) {
  const Json* old = values.Find(key);
  if (old && *old == value) return;
  values.Set(key, std::move(value));
  changed = true;
}

void Preferences::Delete(std::string_view key) {
  if (!values.Has(key)) return;
  values.Remove(key);
  changed = true;
}

void Preferences::DeleteAll() {
  changed |= values.Size() > 0;
  values = Json::Object();
}

bool Preferences::Save() {
  if (!changed) return true;
  changed = !WriteFile(file, values.Write(1));
  return !changed;
}

}  // namespace engine
