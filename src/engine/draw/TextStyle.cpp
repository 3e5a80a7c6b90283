#include "engine/draw/TextStyle.h"

#include <map>

#include "engine/base/Log.h"
#include "engine/data/Assets.h"

namespace engine {
namespace {

void Read(const Json& styles, std::string_view name, TextStyle& style, int depth) {
  const Json& data = styles[name];
  if (data.Has("from") && depth < 8) Read(styles, data["from"].Text(), style, depth + 1);
  auto number = [&](const char* key, float& value) { value = static_cast<float>(data[key].Double(value)); };
  auto color = [&](const char* key, Color& value) { value = Color::Parse(data[key].Text(), value); };
  style.file = data["file"].Text(style.file);
  number("size", style.size);
  if (data.Has("color")) style.top = style.bottom = Color::Parse(data["color"].Text());
  color("top", style.top);
  color("bottom", style.bottom);
  number("outline", style.outline);
  color("outlineColor", style.outlineColor);
  if (data["shadow"].Size() == 2)
    style.shadow = {static_cast<float>(data["shadow"][0].Double()), static_cast<float>(data["shadow"][1].Double())};
  number("shadowBlur", style.shadowBlur);
  color("shadowColor", style.shadowColor);
  style.tabular = data["tabular"].Bool(style.tabular);
  number("letterSpacing", style.letterSpacing);
  number("lineSpacing", style.lineSpacing);
}

}  // namespace

const TextStyle& TextStyle::Find(std::string_view name) {
  static auto& known = *new std::map<std::string, TextStyle, std::less<>>();
  if (auto found = known.find(name); found != known.end()) return found->second;
  static const Json& styles = *new Json(ReadDataFile("text/styles.json").value_or(Json()));
  TextStyle style;
  style.name = name;
  style.file = "comfortaa/Comfortaa-Bold.ttf";
  if (!styles.Has(name)) MQLogger::LogWarning("There is no text style \"" + std::string(name) + "\"");
  Read(styles, styles.Has(name) ? name : "words", style, 0);
  return known.emplace(std::string(name), std::move(style)).first->second;
}

}  // namespace engine
