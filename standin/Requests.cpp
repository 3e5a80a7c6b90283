/*
 * Decides which calls exist and what they may carry. The constructor turns lists of routes into
 * addresses (method, words of the path, names in the query, form of the body) and maps the
 * spellings of games to their ids. Has walks the addresses in the order in which they were added,
 * compares words through Is and GameOf, and lets Check hold the body against the first address
 * that fits.
 */
#include "standin/Requests.h"

#include "engine/base/Home.h"
#include "engine/base/Text.h"
#include "engine/data/Assets.h"
#include "standin/Answers.h"

namespace standin {

Requests::Requests(const std::filesystem::path& folder, const Games& known) {
  Add(ReadJsonFile(engine::ProjectHome() / "standin/requests.json"));
  for (const std::string& feature : engine::ListAssets("features", "/Feature.json"))
    Add(engine::ReadDataFile(feature).value_or(Json())["requests"]);
  // With an error code, a folder that can't be opened gives an empty loop instead of an exception.
  std::error_code none;
  for (const auto& entry : std::filesystem::directory_iterator(folder, none)) {
    std::string id = entry.path().filename();
    if (!known.Has(id) || !exists(entry.path() / "game.json")) continue;
    const Json data = ReadJsonFile(entry.path() / "game.json");
    if (data.Has("reskinOf")) continue;  // it only looks different
    std::string own = data["serverId"].Text(id);
    games[{"game", own}] = id;
    games[{"played", data["urlPrefix"].Text("/" + own + "/")}] = id;
    games[{"lobby", data["lobbyPath"].Text("/lobby/" + own)}] = id;
  }
}

void Requests::Add(const Json& requests) {
  for (const auto& [route, body] : requests.Entries()) {
    if (route.starts_with('$')) {
      shared.Set(route, body);
      continue;
    }
    // In "GET /a/b?c&d" space is 3 and query is 8, so the path is the 4 characters "/a/b". Without
    // a "?" query is the length of the route.
    size_t space = route.find(' '), query = std::min(route.find('?'), route.size());
    Address address{route.substr(0, space), engine::Split(route.substr(space + 1, query - space - 1), "/"), {}, body};
    if (query < route.size()) address.query = engine::Split(route.substr(query + 1), "&");
    all.push_back(std::move(address));
  }
}

std::string Requests::GameOf(const std::string& kind, const std::string& word) const {
  auto game = games.find({kind, kind == "played" ? "/" + word + "/" : kind == "lobby" ? "/lobby/" + word : word});
  return game == games.end() ? "" : game->second;
}

bool Requests::Is(const std::string& pattern, const std::string& word) const {
  if (pattern == "*") return !word.empty();
  // This has to come before the general case, which would look for a kind of game called "n" and
  // find none.
  if (pattern == "{n}") return engine::ParseWhole(word).has_value();
  return pattern.starts_with('{') ? !GameOf(pattern.substr(1, pattern.size() - 2), word).empty() : pattern == word;
}

bool Requests::Has(const Call& call, const Json& body) const {
  auto path = engine::Split(call.path, "/");
  auto fits = [&](const Address& one) {
    if (one.method != call.method || one.path.size() != path.size()) return false;
    for (size_t i = 0; i < path.size(); ++i)
      if (!Is(one.path[i], path[i])) return false;
    // Names may be left out of a query, but one that isn't listed rules the address out. Values
    // aren't compared.
    for (const std::string& part : engine::Split(call.query, "&"))
      if (!part.empty() && std::ranges::find(one.query, part.substr(0, part.find('='))) == one.query.end())
        return false;
    return true;
  };
  auto address = std::ranges::find_if(all, fits);
  if (address == all.end()) return false;
  if (body.IsNull() || (body.IsObject() && body.Size() == 0)) return true;
  if (address->body.IsNull()) throw Refusal(400, "INCORRECT_REQUEST: nobody reads a body here");
  Check(body, address->body, "the body");
  return true;
}

// Missing keys pass, since only the keys of the value are looked up. The form is a copy because a
// "$" name is replaced by the shared form.
void Requests::Check(const Json& value, Json form, const std::string& name) const {
  if (form.Text().starts_with('$')) form = shared[form.Text()];
  if (value.IsNull() || form.IsNull()) return;
  if (value.Type() != form.Type()) throw Refusal(400, "INCORRECT_REQUEST: " + name + " is of another kind");
  if (form.Size() == 0) return;
  for (const auto& [key, inner] : value.Entries()) {
    if (!form.Has(key)) throw Refusal(400, "INCORRECT_REQUEST: nobody knows " + key);
    Check(inner, form[key], key);
  }
}

}  // namespace standin
