/*
 * Serves reskins of games from a JSON description: Ask answers the script app's questions, chosen
 * by "methodName", and File turns the path of a picture or sound into the file that stands in for
 * it. Both look up game and version through Find. The description is read once, when the object is
 * made, and a saved layout changes that copy in memory, where later questions see it.
 */
#include "engine/base/Home.h"
#include "engine/base/Text.h"
#include "engine/data/Assets.h"
#include "engine/files/Files.h"
#include "standin/Answers.h"
#include "standin/House.h"

namespace standin {
namespace {

// The script app and the storage of reskins. Their files are drawings and sounds of other games (reskins.json):
// whatever that doesn't name is missing, as in a reskin that an artist has only begun.
struct Reskins {
  House& house;
  Json all = ReadJsonFile(engine::ProjectHome() / "standin/reskins.json");

  // Callers go on with what this gives even for an unknown game or version: they then see an empty
  // layout or an empty name and answer accordingly.
  const Json& Find(const std::string& game, const std::string& version) const { return all["games"][game][version]; }

  Reply Ask(const Call& call) {
    auto value = [&](std::string_view name) { return QueryValue(call.query, name); };
    std::string method = value("methodName"), game = value("gameName"), version = value("reskinVersion");
    Json layout = Find(game, version)["layout"];
    if (method == "getStorageUrl") return Text(house.home + "/reskins/files");
    // Written twice on purpose: the answer is a JSON string that contains the layout as text, so
    // {"a":1} goes out as "{\"a\":1}". Without a layout the body is empty.
    if (method == "getRectTransforms") return Text(layout.IsNull() ? "" : Json(layout.Write()).Write());
    if (method == "getUseFullAnimations") return Text(Find(game, version)["useFullAnimations"].Text());
    // From here on it is about saving, the one method that asks for the token; other names end
    // here.
    if (method != "saveRectTransforms") return {.status = 404};
    if (call.Token() != all["token"].Text()) return {.status = 401};
    auto saved = Json::Parse(value("rectTransforms"));
    if (!saved) return {.status = 400};
    all.At("games").At(game).At(version).Set("layout", *saved);
    return Text("saved");
  }

  // "StaticSymbols/lion.png" is what "lion" names; "Animated/lion/lion_win_2.png" its second picture.
  Reply File(const std::string& game, const std::string& version, const std::string& path) const {
    const Json& reskin = Find(game, version);
    // The part between the last slash and the last dot: "lion_win_2" for
    // "Animated/lion/lion_win_2.png". The next step splits that into "lion" and "_win_2".
    std::string name = path.substr(path.rfind('/') + 1, path.rfind('.') - path.rfind('/') - 1), ending;
    if (size_t win = name.find("_win_"); path.starts_with("Animated/") && win != name.npos) {
      ending = name.substr(win);
      name.resize(win);
    }
    std::string source = reskin[path.substr(0, path.find('/'))][name].Text();
    // Animated pictures have no entries of their own: they use the source of the static symbol,
    // and the ending picks the picture.
    if (path.starts_with("Animated/")) source = reskin["StaticSymbols"][name].Text();
    if (source.empty()) return {.status = 404};
    bool isSound = path.ends_with(".ogg");
    // Sounds come from the assets, pictures from the build folder. If the file isn't there, the
    // answer is 404, as for a name without a source.
    auto bytes = isSound ? engine::ReadAssetText("sounds/" + source + ".ogg")
                         : engine::ReadFile(engine::BuildFolder() / "pictures" / (source + ending + ".png"));
    return bytes ? Reply{.body = *bytes, .type = isSound ? "audio/ogg" : "image/png"} : Reply{.status = 404};
  }

  static Reply Text(std::string text) { return {.body = std::move(text), .type = "text/plain"}; }
};

const bool reskins = House::Open([](House& house) {
  auto reskins = std::make_shared<Reskins>(house);
  house.Serve("GET /reskins/app", [reskins](const Call& call) { return reskins->Ask(call); });
  auto file = [reskins](const Call& call) {
    auto way = engine::Split(call.path, "/");  // "", "reskins", "files", game, version, ...
    std::string path = engine::Join(std::span(way).subspan(5), "/");
    return reskins->File(way[3], way[4], path);
  };
  // Two routes, because animated pictures lie one folder deeper than the others. Both have enough
  // parts for the indexes used above.
  house.Serve("GET /reskins/files/*/*/*/*", file);
  house.Serve("GET /reskins/files/*/*/*/*/*", file);
});

}  // namespace
}  // namespace standin
