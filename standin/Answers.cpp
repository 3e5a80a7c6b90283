/*
 * Reads routes with their answers from JSON files, finds the answer for a route and fills in its
 * placeholders. Load sorts the entries into the shared objects and the route list, which Find
 * searches from its end. Fill then makes the content to send, and Keep applies the steering keys
 * that change what is kept for a player. Both resolve names through the function that the caller
 * passes in.
 */
#include "standin/Answers.h"

#include <fstream>
#include <ios>

#include "engine/base/Text.h"

namespace standin {
namespace {

std::string FillText(std::string text, const Answers::Values& values) {
  for (size_t open = 0; (open = text.find("{{", open)) != text.npos;) {
    size_t close = text.find("}}", open);
    if (close == text.npos) break;
    std::string value = values(std::string_view(text).substr(open + 2, close - open - 2)).Text();
    text.replace(open, close + 2 - open, value);
    // Goes on behind the inserted value, so a "{{" that came with it is not filled in again.
    open += value.size();
  }
  return text;
}

// Works on the top level alone: a nested object is handed over whole, not merged with the earlier
// one.
void Merge(Json& into, const Json& from) {
  for (const auto& [key, value] : from.Entries()) into.Set(key, value);
}

bool Matches(const Json& value, const Json& wanted) {
  // Values of different kinds also match by equal text. Empty texts don't count, or values without
  // any text would match each other.
  if (!wanted.IsArray()) return value == wanted || (!value.Text().empty() && value.Text() == wanted.Text());
  return std::ranges::any_of(wanted.Items(), [&](const Json& one) { return Matches(value, one); });
}

// {"id": 5} takes out the records with that id, a plain value the item itself.
bool Drop(Json& list, const Json& wanted) {
  // Tells whether anything was taken out, which "$toggle" relies on. An object without keys fits
  // every item and so empties the list.
  return std::erase_if(list.Items(), [&](const Json& item) {
    if (!wanted.IsObject()) return Matches(item, wanted);
    return std::ranges::all_of(wanted.Entries(),
                               [&](const auto& part) { return Matches(item[part.first], part.second); });
  });
}

}  // namespace

bool Fits(std::string_view pattern, std::string_view route, std::vector<std::string>* stars) {
  if (pattern == "*") return true;
  auto wanted = engine::Split(pattern, "/"), parts = engine::Split(route, "/");
  if (wanted.size() != parts.size()) return false;
  std::vector<std::string> met;
  for (size_t i = 0; i < parts.size(); ++i) {
    if (wanted[i] == "*") met.push_back(parts[i]);
    else if (wanted[i] != parts[i]) return false;
  }
  if (stars) *stars = std::move(met);
  return true;
}

Json ReadJsonFile(const std::filesystem::path& file) {
  std::ifstream in(file, std::ios::binary);
  if (!in) throw std::runtime_error("cannot read " + file.string());
  std::string text{std::istreambuf_iterator<char>(in), {}}, error;
  if (auto json = Json::Parse(text, &error)) return *json;
  throw std::runtime_error(file.string() + ": " + error);
}

std::vector<std::filesystem::path> JsonFilesIn(const std::filesystem::path& folder) {
  std::vector<std::filesystem::path> files;
  std::error_code none;
  // With the error code a missing folder gives an empty list instead of an exception.
  for (const auto& entry : std::filesystem::directory_iterator(folder, none))
    if (entry.path().extension() == ".json") files.push_back(entry.path());
  // A directory has no order of its own, and the order of loading decides which answer wins.
  std::ranges::sort(files);
  return files;
}

void Answers::Load(const std::filesystem::path& file) {
  const Json json = ReadJsonFile(file);
  for (const auto& [route, answer] : json.Entries()) {
    if (route == "$account") Merge(account, answer);
    else if (route == "$start") Merge(start, answer);
    else if (route == "$player") Merge(player, answer);
    else if (route == "$config") Merge(config, answer);
    else if (route == "$market") Merge(market, answer);
    else Add(route, answer);
  }
}

void Answers::LoadFolder(const std::filesystem::path& folder) {
  for (const auto& file : JsonFilesIn(folder)) Load(file);
}

Answers::Found Answers::Find(const std::string& route) {
  Found found;
  auto entry =
      std::find_if(routes.rbegin(), routes.rend(), [&](Route& r) { return Fits(r.pattern, route, &found.stars); });
  if (entry == routes.rend()) return found;
  found.answer = &entry->answer;
  const Json& turns = entry->answer["$next"];
  // With three answers the turns go 0, 1, 2, 2 and so on. The counter belongs to the route, so all
  // who ask share it. The pointer leads into the route list, and a later Add may make it invalid.
  if (turns.Size() > 0) found.answer = &turns[std::min(entry->turn++, turns.Size() - 1)];
  return found;
}

Json Answers::Fill(const Json& pattern, const Values& values) {
  if (pattern.IsText()) {
    std::string text = pattern.Text();
    // The first "}}" must be the end of the text for the value to keep its kind. "{{a}}{{b}}" has
    // one earlier, at 3, and is filled in as text.
    if (text.starts_with("{{") && text.find("}}") == text.size() - 2)
      return values(std::string_view(text).substr(2, text.size() - 4));
    return FillText(std::move(text), values);
  }
  if (pattern.IsArray()) {
    Json::Array items;
    for (const Json& item : pattern.Items()) items.push_back(Fill(item, values));
    return items;
  }
  if (pattern.IsObject()) {
    Json::Members members;
    for (const auto& [key, value] : pattern.Entries())
      if (!key.starts_with('$')) members.emplace_back(key, Fill(value, values));
    return members;
  }
  return pattern;
}

// The order counts: an item added here can be dropped again by the same answer.
void Answers::Keep(const Json& answer, const Values& values, Json& kept) {
  for (const auto& [name, value] : answer["$set"].Entries()) kept.Set(name, Fill(value, values));
  for (const auto& [list, item] : answer["$add"].Entries()) kept.At(list).Add(Fill(item, values));
  for (const auto& [list, item] : answer["$drop"].Entries()) Drop(kept.At(list), Fill(item, values));
  for (const auto& [list, item] : answer["$toggle"].Entries()) {
    Json value = Fill(item, values);
    // Drop has already taken the item out if it was there, so adding is left for the case where
    // nothing matched.
    if (!Drop(kept.At(list), value)) kept.At(list).Add(value);
  }
}

}  // namespace standin
