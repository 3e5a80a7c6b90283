/*
 * Gathers what the feature files bring to a named place. Features reads the files and leaves out
 * those switched off, FeatureEntries filters the rest by build and market, and MakeFeatures,
 * registered under the name that templates use, merges the entries into a template's own children
 * and components.
 */
#include "core/Features.h"

#include "core/ModuleStatusConfig.h"
#include "core/Names.h"
#include "core/market/InfoMQContainer.h"
#include "engine/base/EnumNames.h"
#include "engine/base/Lists.h"
#include "engine/data/Assets.h"
#include "engine/scene/Template.h"

namespace core {
namespace {

std::string NameOfEntry(const Json& entry) {
  std::string from = entry["from"].Text();
  // Without a name the last part of the path serves: "features/vip/Page" gives "Page". In a text
  // without a slash npos + 1 wraps to 0, and the whole text stays.
  return entry["name"].Text(from.substr(from.rfind('/') + 1));
}

void Place(std::vector<Json>& entries, Json entry) {
  auto find = [&](const std::string& name) { return std::ranges::find(entries, name, NameOfEntry); };
  std::string after = entry["after"].Text();
  entry.Remove("after");
  // A replacement keeps the place of the entry it replaces, whatever its "after" said. A new entry
  // goes behind the named one, or to the end when that isn't there.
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
    // A bare text is short for an object with only "from".
    if (entry.IsText()) entry = Json::Object({{"from", entry}});
    if (entry.Has("is")) components.Add(std::move(entry));
    else Place(children, std::move(entry));
  }
  return Json::Object({{"components", components}, {"children", children}});
}

// Neither players nor the last tests before them have such a build.
bool IsBuiltForDevelopers() {
  std::string servers = NameOf(InfoMQContainer::Instance().typeServer);
  return !servers.ends_with("_Prod") && servers.find("_Preprod") == servers.npos;
}

Json ReadFeature(const std::string& file) {
  Json feature = ReadDataFile(file).value_or(Json());
  // Page names join PageId as the file is read, even when the feature is then switched off.
  for (const auto& [page, number] : feature["pageIds"].Entries())
    AddToEnum<PageId>(static_cast<int>(number.Int()), page, file);
  return feature;
}

std::string FolderOf(const std::string& file) { return std::filesystem::path(file).parent_path().filename(); }

std::set<std::string> OffWithWhatNeedsThem(const std::map<std::string, Json>& features) {
  std::set<std::string> off = ModulesSwitchedOff();
  // Passes repeat until one adds nothing, so chains are followed in whatever order the files come:
  // with A off, B needing A and C needing B, both B and C go off. Starting from size + 1 makes the
  // first pass run.
  for (size_t before = off.size() + 1; before != off.size();) {
    before = off.size();
    for (const auto& [file, feature] : features)
      for (const Json& needed : feature["needs"].Items())
        if (off.contains(needed.Text())) off.insert(FolderOf(file));
  }
  return off;
}

// Every game that opens asks for places that features fill: each file is read once.
const std::vector<Json>& Features() {
  static AssetList list("features", "/Feature.json");
  static std::map<std::string, Json> known;
  static std::vector<Json> features;
  auto files = list.IfChanged();
  if (!files) return features;
  features.clear();
  for (const std::string& file : *files)
    if (!known.contains(file)) known.emplace(file, ReadFeature(file));
  std::set<std::string> off = OffWithWhatNeedsThem(known);
  // The order of the files is kept, and it matters: of two features' entries with the same name,
  // Place lets the later one win.
  for (const std::string& file : *files)
    if (!off.contains(FolderOf(file))) features.push_back(known[file]);
  return features;
}

const Template::Grows grows("Features", MakeFeatures);

}  // namespace

std::vector<Json> FeatureEntries(std::string_view place) {
  std::vector<Json> entries;
  const bool isForDevelopers = IsBuiltForDevelopers();
  const Json market = NameOf(InfoMQContainer::Instance().GetCurrentCountry());
  for (const Json& feature : Features())
    if ((!feature["forDevelopers"].Bool() || isForDevelopers) && !Contains(feature["notIn"].Items(), market))
      for (const Json& entry : feature[place].Items()) entries.push_back(entry);
  return entries;
}

}  // namespace core
