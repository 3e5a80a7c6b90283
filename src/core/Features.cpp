#include "core/Features.h"

#include "engine/data/Assets.h"
#include "engine/scene/Template.h"

namespace core {
namespace {

std::string NameOfEntry(const Json& entry) {
  std::string from = entry["from"].Text();
  return entry["name"].Text(from.substr(from.rfind('/') + 1));
}

void Place(std::vector<Json>& entries, Json entry) {
  auto find = [&](const std::string& name) { return std::ranges::find(entries, name, NameOfEntry); };
  std::string after = entry["after"].Text();
  entry.Remove("after");
  if (auto same = find(NameOfEntry(entry)); same != entries.end()) {
    *same = std::move(entry);
  } else {
    auto before = after.empty() ? entries.end() : find(after);
    entries.insert(before == entries.end() ? before : before + 1, std::move(entry));
  }
}

Json MakeFeatures(const Json& settings) {
  Json components;
  std::vector<Json> children = settings["among"].Items();
  for (Json& entry : FeatureEntries(settings["of"].Text())) {
    if (entry.IsText()) entry = Json::Object({{"from", entry}});
    if (entry.Has("is"))
      components.Add(std::move(entry));
    else
      Place(children, std::move(entry));
  }
  return Json::Object({{"components", components}, {"children", children}});
}

const Template::Grows grows("Features", MakeFeatures);

}  // namespace

std::vector<Json> FeatureEntries(std::string_view place) {
  std::vector<Json> entries;
  for (const std::string& file : ListAssets("features", "/Feature.json"))
    if (auto feature = ReadDataFile(file))
      for (const Json& entry : (*feature)[place].Items()) entries.push_back(entry);
  return entries;
}

}  // namespace core
