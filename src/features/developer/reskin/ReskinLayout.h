#pragma once
#include <string>
#include <vector>

#include "engine/ui/Image.h"
#include "features/developer/Developer.h"
#include "shell/debug/DebugList.h"

namespace features::developer {

// A part of a game's screen that a reskin may move, resize and scale, and what follows it. Paths count from the root.
struct ReskinElement {
  std::string elementName = field("name");
  std::string main = field("main");
  std::vector<std::string> dependents = field("dependents");
};

// Where these parts stand, as one JSON text that is kept with the reskin:
//   {"Frame": {"x": "0", "y": "15", "width": "928", "height": "586", "scale": "1", "preserveAspect": "False"}}
// A phone that stands upright has places of its own, and names of its own for them: "UprightFrame".
class ReskinLayout {
 public:
  struct Values {
    float x = 0, y = 0, width = 0, height = 0, scale = 1;
    bool preserveAspect = false;
    friend bool operator==(const Values&, const Values&) = default;
  };

  ReskinLayout() = default;
  // What is on the screen now becomes the default. From `former`, the places for the phone's other orientation are
  // kept.
  ReskinLayout(const Object& root, const std::vector<ReskinElement>& elements, const std::string& former = {});

  std::string GetJson() const;
  void Setup(const std::string& json);  // blank: the default. What is no layout changes nothing
  void SetDefaults();
  // Takes an answer of the script app: a layout, or a JSON string that holds one.
  void SetLoadedRectTransforms(const std::string& answer);
  void SetReskin() { Setup(loadedRectTransforms); }

  std::vector<std::string> Names() const;
  Values Get(std::string_view name) const;
  void Set(std::string_view name, const Values& values);

 private:
  struct Element {
    std::string name;
    std::vector<Ref<Object>> objects;  // the main one first
    Values values;
  };
  const Element* Find(std::string_view name) const;  // the first of that name
  static void Apply(const Element& element);

  std::vector<Element> elements;
  std::string defaultRectTransforms, loadedRectTransforms;
};

}  // namespace features::developer
