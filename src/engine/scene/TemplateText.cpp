// What Template::Tell writes: the finished tree of an object, and beside each value the file that says it.
#include <algorithm>

#include "engine/scene/Component.h"
#include "engine/scene/Template.h"

namespace engine {
namespace {

using Origins = std::vector<std::pair<std::string, std::string>>;

// The file that says this or what it is a part of; the last one that did so counts.
std::string OriginOf(const Origins& origins, const std::string& what) {
  for (auto one = origins.rbegin(); one != origins.rend(); ++one)
    if (what == one->first || what.starts_with(one->first + ".")) return one->second;
  return {};
}

struct Writer {
  std::string text;

  void Line(int depth, std::string line, const std::string& origin) {
    line.insert(0, static_cast<size_t>(2 * depth), ' ');
    constexpr size_t column = 80;
    if (!origin.empty()) line.resize(std::max(line.size() + 2, column), ' ');
    text += line + origin + "\n";
  }

  void Fields(int depth, const Json& fields, const Origins& origins, const std::string& path) {
    for (const auto& [key, value] : fields.Entries()) {
      std::string here = path + "." + key;
      bool isMixed = std::ranges::any_of(origins, [&](const auto& one) { return one.first.starts_with(here + "."); });
      if (key == "is" || key.starts_with('/')) continue;
      if (isMixed && value.IsObject()) {
        Line(depth, key, OriginOf(origins, here));
        Fields(depth + 1, value, origins, here);
      } else Line(depth, key + " " + value.Write(), OriginOf(origins, here));
    }
  }
};

Json Pair(Vec2 value) { return Json::List({value.x + 0.0f, value.y + 0.0f}); }  // not "-0"

// As a template writes it. Only what differs from what every object has.
std::vector<std::pair<std::string, Json>> ValuesOf(const RectTransform& rect) {
  const RectTransform usual;
  std::vector<std::pair<std::string, Json>> values;
  if (rect.anchorMin != usual.anchorMin || rect.anchorMax != usual.anchorMax)
    values.emplace_back("anchors",
                        Json::List({rect.anchorMin.x, rect.anchorMin.y, rect.anchorMax.x, rect.anchorMax.y}));
  if (rect.pivot != usual.pivot) values.emplace_back("pivot", Pair(rect.pivot));
  if (rect.position != usual.position) values.emplace_back("position", Pair(rect.position));
  if (rect.size != usual.size) values.emplace_back("size", Pair(rect.size));
  if (rect.scale != usual.scale) values.emplace_back("scale", Pair(rect.scale));
  if (rect.rotation != usual.rotation) values.emplace_back("rotation", rect.rotation);
  return values;
}

}  // namespace

std::string Template::Tell(const Object& root) {
  Writer writer;
  const std::string code = "(code)";
  auto tell = [&](auto& self, const Object& object, int depth) -> void {
    const TemplateNode* node = object.source.get();
    const Origins& origins = node ? node->origins : Origins();
    writer.Line(depth, object.name + "/" + (object.active ? "" : "  (inactive)"),
                !node || object.active != node->active ? code : OriginOf(origins, object.active ? "name" : "active"));
    const auto before = node ? ValuesOf(node->rect) : ValuesOf({});
    for (const auto& value : ValuesOf(object.rect))
      writer.Line(depth + 2, value.first + " " + value.second.Write(),
                  std::ranges::find(before, value) == before.end() ? code : OriginOf(origins, "rect." + value.first));
    size_t told = 0;
    for (; node && told < node->parts.size(); ++told) {
      const TemplateNode::Part& part = node->parts[told];
      std::string index = std::to_string(told);
      writer.Line(depth + 1, ":" + part.is + (part.was.empty() ? "" : "  (in place of " + part.was.back() + ")"),
                  OriginOf(origins, index + ".is"));
      writer.Fields(depth + 2, part.fields, origins, index);
    }
    for (; told < object.components.size(); ++told)
      writer.Line(depth + 1, ":" + Component::NameOfClass(*object.components[told]), code);
    for (const auto& child : object.children) self(self, *child, depth + 1);
  };
  tell(tell, root, 0);
  return writer.text;
}

}  // namespace engine
