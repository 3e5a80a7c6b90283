/*
 * Reads where chosen parts of a game's screen stand, moves them, and turns their places into JSON
 * and back. The constructor takes the present places as the default; Setup lays a JSON text over
 * them, and Set passes each change on to the objects. Two texts are kept beside the elements: the
 * default, to go back to, and the loaded one, which also holds entries for the other orientation.
 */
#include "features/developer/reskin/ReskinLayout.h"

#include "engine/base/Text.h"
#include "engine/device/Display.h"

namespace features::developer {
namespace {

constexpr std::pair<const char*, float ReskinLayout::Values::*> numbers[] = {{"x", &ReskinLayout::Values::x},
                                                                             {"y", &ReskinLayout::Values::y},
                                                                             {"width", &ReskinLayout::Values::width},
                                                                             {"height", &ReskinLayout::Values::height},
                                                                             {"scale", &ReskinLayout::Values::scale}};
constexpr const char* aspect = "preserveAspect";

// Whether its picture keeps its shape in a rectangle of another one.
bool KeepsAspect(const Image* image) {
  // A rectangle this flat shows the difference: a picture that keeps its shape can't fill it, so
  // its area comes out smaller than the one asked about.
  constexpr Area wide{{}, {1000, 1}};
  return image && image->GetPicture() && image->PictureArea(wide) != wide;
}

bool IsBlank(const std::string& text) { return Trim(text).empty(); }

}  // namespace

ReskinLayout::ReskinLayout(const Object& root, const std::vector<ReskinElement>& known, const std::string& former)
    : loadedRectTransforms(former) {
  std::string form = Display::Shared().IsPortrait() ? "Upright" : "";
  for (const ReskinElement& one : known) {
    Object* main = root.Child(one.main);
    if (!main) continue;  // this game has none
    // With the phone upright "Frame" is called "UprightFrame", so one text can hold both places
    // side by side.
    Element element{form + one.elementName, {main}, {}};
    for (const std::string& path : one.dependents)
      if (Object* dependent = root.Child(path)) element.objects.emplace_back(dependent);
    Vec2 place = main->LocalPosition(), size = main->Size();
    element.values = {place.x, place.y, size.x, size.y, main->Rect().scale.x, KeepsAspect(main->Get<Image>())};
    elements.push_back(std::move(element));
  }
  // This comes after the loop, since GetJson writes the elements found so far.
  defaultRectTransforms = GetJson();
}

std::string ReskinLayout::GetJson() const {
  Json all = Json::Object();
  // Entries that no element here answers to are carried over. Without this, saving on an upright
  // phone would drop the places for the other orientation.
  if (auto loaded = Json::Parse(loadedRectTransforms))
    for (const auto& [name, entry] : loaded->Entries())
      if (!Find(name)) all.Set(name, entry);
  for (const Element& element : elements) {
    Json one = Json::Object();
    for (auto [key, member] : numbers) one.Set(key, WriteNumber(element.values.*member));
    one.Set(aspect, element.values.preserveAspect ? "True" : "False");
    all.Set(element.name, std::move(one));
  }
  return all.Write();
}

void ReskinLayout::Setup(const std::string& json) {
  auto layout = Json::Parse(IsBlank(json) ? defaultRectTransforms : json);
  if (!layout) return;
  for (const auto& [name, entry] : layout->Entries()) {
    if (!Find(name)) continue;
    // Starts from the present values, so a key that is missing or no number changes nothing: {"x":
    // "20"} on a part at 0, 15 moves it to 20, 15 and leaves its size alone.
    Values values = Get(name);
    for (auto [key, member] : numbers)
      if (auto number = ReadNumber(entry[key].Text())) values.*member = *number;
    std::string flag = Lower(entry[aspect].Text());
    if (flag == "true" || flag == "false") values.preserveAspect = flag == "true";
    if (values != Get(name)) Set(name, values);
  }
}

void ReskinLayout::SetDefaults() {
  Setup(defaultRectTransforms);
  // Without a loaded text, SetReskin gives the default too, and GetJson no longer carries entries
  // of the other orientation.
  loadedRectTransforms.clear();
}

void ReskinLayout::SetLoadedRectTransforms(const std::string& answer) {
  loadedRectTransforms = answer;
  // Unwraps as often as needed: a JSON string that holds a layout becomes the layout itself. The
  // loop ends at the first text that is no JSON string.
  for (auto json = Json::Parse(answer); json && json->IsText(); json = Json::Parse(loadedRectTransforms))
    loadedRectTransforms = json->Text();
}

std::vector<std::string> ReskinLayout::Names() const {
  std::vector<std::string> names;
  for (const Element& element : elements) names.push_back(element.name);
  return names;
}

const ReskinLayout::Element* ReskinLayout::Find(std::string_view name) const {
  auto found = std::ranges::find(elements, name, &Element::name);
  return found == elements.end() ? nullptr : &*found;
}

ReskinLayout::Values ReskinLayout::Get(std::string_view name) const {
  const Element* element = Find(name);
  // An unknown name gives zeros and a scale of 1, while Set ignores such a name.
  return element ? element->values : Values();
}

void ReskinLayout::Set(std::string_view name, const Values& values) {
  auto found = std::ranges::find(elements, name, &Element::name);
  if (found == elements.end()) return;
  found->values = values;
  Apply(*found);
}

void ReskinLayout::Apply(const Element& element) {
  const Values& now = element.values;
  // Dependents get the very same place, size and scale as the main object, not an offset from it.
  // Objects that are gone by now are passed over.
  for (Object* object : element.objects) {
    if (!object) continue;
    object->SetLocalPosition({now.x, now.y});
    object->SetSize({now.width, now.height});
    object->SetScale(now.scale);
    if (auto* image = object->Get<Image>()) image->SetPreserveAspect(now.preserveAspect);
  }
}

}  // namespace features::developer
