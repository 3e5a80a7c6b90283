#include "slots/config/SlotLook.h"

#include "engine/data/Assets.h"
#include "engine/draw/Picture.h"

namespace slots {
namespace {

SlotLook Find(const std::string& game) {
  auto all = ReadDataFile("pictures/games/looks.json"), own = ReadDataFile("games/" + game + "/game.json");
  Json row = all ? (*all)[game] : Json();
  if (own)
    for (const auto& [key, value] : (*own)["look"].Entries()) row.Set(key, value);
  if (own) row.Set("popupTerms", (*own)["popupTerms"]);
  if (auto hues = ReadDataFile("pictures/letters/hues.json"))
    row.Set("letters", (*hues)[(*hues)[game].IsNull() ? "usual" : game]);
  SlotLook look = ReadRecord<SlotLook>(row);
  std::string folder = "games/" + game + "/";
  if (look.weather.empty()) look.weather = look.background.substr(look.background.rfind('/') + 1);
  if (Picture::Exists(folder + "background")) look.background = folder + "background";
  if (Picture::Exists(folder + "background_free")) look.freeBackground = folder + "background_free";
  if (look.character.empty() && Picture::Exists(folder + "hero")) look.character = folder + "hero";
  if (own)
    for (const Json& symbol : (*own)["symbols"].Items())
      if (look.character.empty() && symbol["type"].Text() == "High")
        look.character = look.Symbol(game, symbol["icon"].Text());
  return look;
}

}  // namespace

const SlotLook& SlotLook::Of(const std::string& game) {
  static auto& known = *new std::map<std::string, SlotLook>;
  auto look = known.find(game);
  return look != known.end() ? look->second : known.emplace(game, Find(game)).first->second;
}

Color SlotLook::Tone(float value) const {
  float most = std::max({color.r, color.g, color.b}), least = std::min({color.r, color.g, color.b}),
        span = most - least;
  if (span <= 0) return Color::FromHsv(0, 0, value);
  float hue = most == color.r   ? (color.g - color.b) / span
              : most == color.g ? 2 + (color.b - color.r) / span
                                : 4 + (color.r - color.g) / span;
  return Color::FromHsv(hue / 6, std::min(0.78f, span / most * 1.06f), value);
}

std::string SlotLook::Symbol(const std::string& game, const std::string& name) const {
  if (name.empty() || name.find('/') != name.npos) return name;
  std::string own = "games/" + game + "/symbols/" + name;
  auto letter = letters.find(name);
  return letter != letters.end() && !Picture::Exists(own) ? "letters/" + letter->second + "/" + name : own;
}

}  // namespace slots
