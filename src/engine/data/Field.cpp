/*
 * Keeps track of which record the fields of an object under construction read from, and caches
 * configuration that several share. Records nest like the constructors that open them: each
 * remembers the one before and puts it back when it ends.
 */
#include "engine/data/Field.h"

#include <typeindex>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/data/Assets.h"

namespace engine {
namespace {

// One for each thread, so objects built on different threads don't read each other's keys.
thread_local Record* open = nullptr;

struct Shared {
  std::string name;
  std::type_index type;
  std::shared_ptr<void> value;
};
std::vector<Shared>& SharedAssets() {
  static auto& assets = *new std::vector<Shared>;
  return assets;
}

}  // namespace

Record::Record(const Json& json, const Resolver* resolver, const Source* source)
    : json(json), resolver(resolver), source(source), outer(std::exchange(open, this)) {}

Record::~Record() {
  open = outer;
  if (!source) return;
  // Compares addresses, not keys, so the JSON must outlive the record and stay unchanged
  // meanwhile. Keys that begin with "/" and the key "is" are never reported.
  for (const auto& [key, value] : json.Entries())
    if (key != "is" && !key.starts_with('/') && std::ranges::find(asked, &value) == asked.end())
      MQLogger::LogWarning("nobody reads \"" + key + "\" in " + (*source)());
}

Record* Record::Open() { return open; }

Record::Closed::Closed() : outer(std::exchange(open, nullptr)) {}
Record::Closed::~Closed() { open = outer; }

const Json* Record::Find(std::string_view key) {
  const Json* value = json.FindAnyCase(key);
  // Noted even when the value is null: the key was known, though the caller gets nothing.
  if (value && source) asked.push_back(value);
  return value && !value->IsNull() ? value : nullptr;
}

Decimal Reading<Decimal>::Read(const Json& json, Decimal fallback) {
  std::string text(Trim(json.Text()));
  auto exact = Decimal::Parse(text);
  if (!exact) return fallback;
  // 0.30000000000000004 has a point and 18 digits, more than 15, so it goes through a double; 1.50
  // stays exact.
  bool isBinary =
      text.find('.') != text.npos && std::ranges::count_if(text, [](char c) { return c >= '0' && c <= '9'; }) > 15;
  return isBinary ? Decimal(exact->ToDouble()) : exact->Trimmed();
}

std::shared_ptr<void> FindSharedAsset(const std::string& name, const std::type_info& type,
                                      std::shared_ptr<void> (*read)(const Json&)) {
  if (name.empty()) return nullptr;
  for (const Shared& asset : SharedAssets())
    if (asset.name == name && asset.type == type) return asset.value;
  auto json = ReadDataFile(name + ".json");
  Record::Closed closed;
  std::shared_ptr<void> value = json ? read(*json) : nullptr;
  // A failed read is kept as null too, so it is not tried again until ForgetSharedAssets.
  SharedAssets().push_back({name, type, value});
  return value;
}

void ForgetSharedAssets() { SharedAssets().clear(); }

}  // namespace engine
