#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Component.h"

namespace engine {

// What objects are built from: JSON below assets/, by name without ".json".
//
//   {"from": "popups/Universal", "name": "ExitGame", "active": true,
//    "rect": {"anchors": [0, 1, 1, 1], "pivot": [0, 1], "position": [0, 0], "size": [0, 8], "scale": 1, "rotation": 0},
//    "set": {"Buttons/Ok:Button.interactable": false, "Title.rect.size": [0, 40], "Title.active": false},
//    "swap": {"SpinService": "BrellowSpinService"},
//    "components": [{"is": "PopupUniversal", "okBtb": "Buttons/Ok:Button"}],
//    "children": [...]}
//
// `from` grows from another template ("with": {"game": "x"} fills its "{game}"); `set` changes fields, `swap` classes;
// components and children are added to those of the base: behind them all, or {"before": "Reels", ...}, "after"; "set":
// {"Reels.children": [...]} adds to an object further down. "stretch": margin (or [left, right, top, bottom]) in a rect
// fills the parent. A reference is a path from the template's root and a class ("Buttons/Ok:Button", ":Image"); without
// a class it means the object, or its first component of the kind that the field wants. "Path:Class#1" is the second of
// that class.
// "./Icon:Image" counts from the object itself, "../Twins" from its parent.
// {"grow": {"by": "ReelGrid", ...}} asks a registered function for components and children: what repeats is never
// listed. Several stand in a list; "set": {"Reels.grow": {...}} lets an object further down grow.
struct TemplateNode {
  struct Part {
    std::string is;
    std::vector<std::string> was;  // the names it had before a swap: references still find it
    Json fields;
  };
  std::string name, file;  // `file` only at the root of a template
  bool active = true, survives = false;
  RectTransform rect;
  std::vector<Part> parts;
  std::vector<std::shared_ptr<TemplateNode>> children;
  // Which file says what: "rect.size", "0.picture" of the first component. Empty without `Template::KeepOrigins`.
  std::vector<std::pair<std::string, std::string>> origins;
};

class Template {
 public:
  Template() = default;
  explicit Template(std::string name);  // read now; a missing one is a log line and an empty object with its name
  static Template FromJson(const Json& json, std::string source = {});
  explicit Template(std::shared_ptr<const TemplateNode> node) : node(std::move(node)) {}

  explicit operator bool() const { return node != nullptr; }
  std::string Name() const { return node ? (node->file.empty() ? node->name : node->file) : ""; }
  static bool Exists(std::string_view name);

  // Builds the objects below `parent` (nullptr: as a root of the scene). Creation hooks have run when this returns;
  // `prepare` is called before them.
  Object* Build(Object* parent, const std::function<void(Object&)>& prepare = {}) const;
  template <class T> T* Build(Object* parent, const std::function<void(Object&)>& prepare = {}) const {
    Object* object = Build(parent, prepare);
    return object ? object->GetBelow<T>(Inactive::Include) : nullptr;
  }

  // The same over several frames, for large templates: none of its objects runs before `Place`.
  class Building {
   public:
    explicit Building(const Template& from);
    ~Building();
    bool GoOn(double seconds);  // whether it is whole
    Object* Place(Object* parent, const std::function<void(Object&)>& prepare = {});

   private:
    struct State;
    std::unique_ptr<State> state;
  };
  // Reads a large one in parts, one with each call: true once it is known. What it grows from is most of it.
  static bool Preload(const std::string& name);

  using Grower = Json (*)(const Json& settings);
  struct Grows {  // const Template::Grows reelGrid("ReelGrid", MakeReelGrid);
    Grows(const char* name, Grower grower);
  };
  static void Forget(const std::string& name);  // what was built from it lives on
  static void ForgetAll();                      // the next use reads the files again

  // The finished tree below an object, and beside each value the file that says it, or "(code)". Files are only known
  // of what was read after `KeepOrigins`.
  static std::string Tell(const Object& root);
  static void KeepOrigins();

 private:
  std::shared_ptr<const TemplateNode> node;
};

// A rectangle as templates write it; what isn't said stays.
void ReadRect(RectTransform& rect, const Json& json, const std::string& where);

template <> struct Reading<Template> {
  static Template Read(const Json& json) {
    if (json.IsText()) return json.Text().empty() ? Template() : Template(json.Text());
    return json.IsObject() ? Template::FromJson(json) : Template();
  }
};

}  // namespace engine
