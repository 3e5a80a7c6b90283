/*
 * Turns JSON into trees of nodes, and those trees into live objects. Load keeps one tree per name,
 * and Expand makes it: first the base, then the changes to it, then what the template adds. Trees
 * share children through their pointers, so code that changes a node must first make sure that
 * nobody else holds it. To build, Builder reserves handles for a whole tree, State creates the
 * objects, GoOn adds their components in slices, and Place hangs the result into the scene and
 * wakes it. Place comes once, after GoOn has returned true.
 */
#include "engine/scene/Template.h"

#include <cstdlib>
#include <deque>

#include "engine/data/Assets.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

using Node = TemplateNode;
using NodePtr = std::shared_ptr<Node>;

// Made at the first call and not destroyed, so that code running before main or at exit can still
// use it. The same goes for Growers, which the constructor of Grows fills.
std::map<std::string, NodePtr, std::less<>>& Known() {
  static auto& known = *new std::map<std::string, NodePtr, std::less<>>;
  return known;
}

std::map<std::string, Template::Grower, std::less<>>& Growers() {
  static auto& growers = *new std::map<std::string, Template::Grower, std::less<>>;
  return growers;
}

NodePtr Load(const std::string& name, int depth);
NodePtr Expand(Json json, const std::string& file, int depth, NodePtr node = {});
void AddParts(Node& node, Json json, const std::string& file, int depth);
void Grow(Node& node, const Json& settings, const std::string& file, int depth);

bool keepsOrigins = false;

// This file says so from now on, and not those that did before.
void Note(Node& node, const std::string& what, const std::string& file) {
  if (!keepsOrigins) return;
  // What was noted for the same place or below it is replaced: "rect" removes "rect.size". The
  // added dots keep "1" from removing "10.color".
  std::erase_if(node.origins, [&](const auto& one) { return (one.first + ".").starts_with(what + "."); });
  node.origins.emplace_back(what, file);
}

void SetRect(Node& node, const Json& json, const std::string& file) {
  ReadRect(node.rect, json, file);
  for (const auto& [key, value] : json.Entries())
    if (key != "stretch") Note(node, "rect." + key, file);
    else
      for (const char* part : {"anchors", "position", "size"}) Note(node, std::string("rect.") + part, file);
}

// Templates share the children that they have in common: before one is changed it is copied.
Node& Own(NodePtr& node) {
  // The copy is shallow: its children now have one holder more, so they are copied in turn when a
  // change reaches them.
  if (node.use_count() > 1) node = std::make_shared<Node>(*node);
  return *node;
}

// Follows a path like "panel/icon" in order to change what it finds, so the nodes on the way are
// made unshared. `from` itself must already be so. An empty path gives `from`, a missing name
// null.
Node* Descend(Node& from, std::string_view path) {
  Node* at = &from;
  while (!path.empty()) {
    std::string_view step = path.substr(0, path.find('/'));
    path.remove_prefix(std::min(path.size(), step.size() + 1));
    auto next =
        std::find_if(at->children.begin(), at->children.end(), [&](const auto& child) { return child->name == step; });
    if (next == at->children.end()) return nullptr;
    at = &Own(*next);
  }
  return at;
}

// Former names count too, so a key written for a class still finds its part after a swap.
bool Is(const Node::Part& part, std::string_view name) {
  return part.is == name || std::find(part.was.begin(), part.was.end(), name) != part.was.end();
}

// "Class" or "Class#2", the latter counted from 0.
template <class Parts> auto FindPart(Parts& parts, std::string_view name) -> decltype(&parts[0]) {
  int wanted = 0;
  if (size_t hash = name.find('#'); hash != name.npos) {
    wanted = std::atoi(std::string(name.substr(hash + 1)).c_str());
    name = name.substr(0, hash);
  }
  // `wanted` goes down only at a match: for "Image#1" the first Image lowers it from 1 to 0 and
  // the second is returned.
  for (auto& part : parts)
    if (Is(part, name) && wanted-- == 0) return &part;
  return nullptr;
}

void SetField(Json& fields, std::string_view path, const Json& value) {
  Json* at = &fields;
  while (true) {
    size_t dot = path.find('.');
    at = &at->At(path.substr(0, dot));
    if (dot == path.npos) break;
    path.remove_prefix(dot + 1);
  }
  *at = value;
}

void Set(Node& root, const std::string& key, const Json& value, const std::string& file) {
  // In "panel/icon:Image.color" the colon is at 10 and the dot, looked for from there on, at 16:
  // path "panel/icon", part "Image", field "color". Without a colon the first dot ends the path,
  // so "panel/icon.rect.size" gives the field "rect.size", and ".active" means the root. A key
  // without a dot is refused.
  size_t colon = key.find(':'), dot = key.find('.', colon == key.npos ? 0 : colon);
  std::string path = key.substr(0, std::min(colon, dot));
  Node* node = dot == key.npos ? nullptr : Descend(root, path);
  if (!node) return MQLogger::LogError("\"" + key + "\" sets nothing in " + file);
  std::string field = key.substr(dot + 1);
  if (colon != key.npos) {
    auto* part = FindPart(node->parts, std::string_view(key).substr(colon + 1, dot - colon - 1));
    if (!part) return MQLogger::LogError("\"" + key + "\" sets a component that isn't there in " + file);
    SetField(part->fields, field, value);
    // Noted by index, not by class: a swap changes the class, while parts are only appended and
    // keep their index.
    Note(*node, std::to_string(part - node->parts.data()) + "." + field, file);
  } else if (field == "active" || field == "name") {
    if (field == "active") node->active = value.Bool();
    else node->name = value.Text();
    Note(*node, field, file);
  } else if (field == "rect") SetRect(*node, value, file);
  else if (field == "children" || field == "components") AddParts(*node, Json::Object({{field, value}}), file, 1);
  else if (field == "grow") Grow(*node, value, file, 1);
  else if (field.starts_with("rect.")) SetRect(*node, Json::Object({{field.substr(5), value}}), file);
  else MQLogger::LogError("\"" + key + "\" sets nothing in " + file);
}

// Classes that take the place of others, in this order, and whether they found them.
struct Swap {
  std::string from, to, file;
  Json name = from;
  bool found = false;
};
using Swaps = std::vector<Swap>;

bool IsNested(const Json& json) { return json.IsObject() || json.IsArray(); }

// Also in templates that stand in a field: the cells of a list.
bool HasInside(const Json& json, const Swaps& swaps) {
  // Looks without changing anything, so that SwapIn copies a shared node only if there is
  // something to swap in it.
  for (const auto& [key, value] : json.Entries())
    if (IsNested(value) ? HasInside(value, swaps)
                        : std::string_view(key) == "is" && std::ranges::find(swaps, value, &Swap::name) != swaps.end())
      return true;
  return std::ranges::any_of(json.Items(), [&](const Json& item) { return IsNested(item) && HasInside(item, swaps); });
}

void SwapInside(Json& json, Swaps& swaps) {
  for (auto& [key, value] : json.Entries()) {
    // The loop goes on after a match: if A to B stands before B to C, an A ends as C.
    if (std::string_view(key) != "is") SwapInside(value, swaps);
    else
      for (Swap& swap : swaps)
        if (value == swap.name) {
          value = swap.to;
          swap.found = true;
        }
  }
  for (Json& item : json.Items()) SwapInside(item, swaps);
}

// Whether the node is another one now. One that is shared stays as it is for the others.
bool SwapIn(NodePtr& node, Swaps& swaps, bool isOwn = true) {
  // A node may be changed in place only if it and the nodes above it have a single holder. One
  // holder isn't enough below a shared parent, since others reach the node through that parent.
  isOwn &= node.use_count() == 1;
  NodePtr changed = isOwn ? node : nullptr;
  // Copies at the first change, and later calls return the same copy. `node` keeps pointing to the
  // old one until the end, so the loops below run over parts and children that stay put.
  auto own = [&]() -> Node& { return changed ? *changed : *(changed = std::make_shared<Node>(*node)); };
  for (size_t i = 0; i < node->parts.size(); ++i) {
    if (HasInside(node->parts[i].fields, swaps)) SwapInside(own().parts[i].fields, swaps);
    for (Swap& swap : swaps) {
      // Reads the copy once there is one, so that a later swap sees what an earlier one did.
      if (!Is(changed ? changed->parts[i] : node->parts[i], swap.from)) continue;
      auto& part = own().parts[i];
      part.was.push_back(std::exchange(part.is, swap.to));
      Note(*changed, std::to_string(i) + ".is", swap.file);
      swap.found = true;
    }
  }
  for (size_t i = 0; i < node->children.size(); ++i) {
    // The child is passed by reference here, because a second pointer to it would make it look
    // shared. Otherwise a local pointer is tried, and the parent is copied only if that child was
    // replaced.
    if (isOwn) SwapIn(node->children[i], swaps);
    else if (NodePtr child = node->children[i]; SwapIn(child, swaps, false)) own().children[i] = std::move(child);
  }
  // False also after changes in place: the result tells whether the pointer was replaced, not
  // whether something was swapped.
  if (changed == node || !changed) return false;
  node = std::move(changed);
  return true;
}

// "before" and "after" name a child that is there already.
std::vector<NodePtr>::iterator Place(Node& node, const Json& child, const std::string& file) {
  // "after" wins if both are given. An unknown name is logged and the child goes to the end. Two
  // children that both stand after X end up in reverse, X, second, first, since the place is
  // looked up anew for the second.
  const Json* after = child.Find("after");
  const Json* wanted = after ? after : child.Find("before");
  if (!wanted) return node.children.end();
  auto place = std::ranges::find(node.children, wanted->Text(), [](const auto& one) { return one->name; });
  if (place == node.children.end()) MQLogger::LogError("nothing stands beside \"" + wanted->Text() + "\" in " + file);
  else if (after) ++place;
  return place;
}

void AddParts(Node& node, Json json, const std::string& file, int depth) {
  for (Json& part : json.At("components").Items()) {
    std::string is = part["is"].Text();
    // The number of parts before the new one is added is the index that it gets.
    Note(node, std::to_string(node.parts.size()), file);
    node.parts.push_back({std::move(is), {}, std::move(part)});
  }
  for (Json& child : json.At("children").Items()) {
    auto place = Place(node, child, file);
    node.children.insert(place, Expand(std::move(child), file, depth + 1));
  }
}

void Grow(Node& node, const Json& settings, const std::string& file, int depth) {
  // A single object counts as a list of one.
  for (const Json& grow : settings.IsObject() ? Json::Array{settings} : settings.Items()) {
    auto grower = Growers().find(grow["by"].Text());
    if (grower == Growers().end()) MQLogger::LogError("nothing grows by \"" + grow["by"].Text() + "\" in " + file);
    else AddParts(node, grower->second(grow), file + " (" + grower->first + ")", depth);
  }
}

// A text that is nothing but "{name}" becomes the value itself.
void FillIn(Json& json, const Json& with) {
  if (json.IsText() && json.Text().find('{') != std::string::npos) {
    std::string text = json.Text();
    for (const auto& [name, value] : with.Entries()) {
      std::string mark = "{" + name + "}";
      // Keeps the type: "{size}" filled with the number 12 becomes a number, not a text.
      if (text == mark) return void(json = value);
      // The search goes on behind the inserted text, so a value that contains its own mark can't
      // loop forever.
      for (size_t at = 0; (at = text.find(mark, at)) != text.npos; at += value.Text().size())
        text.replace(at, mark.size(), value.Text());
    }
    json = text;
  }
  for (Json& item : json.Items()) FillIn(item, with);
  for (auto& [key, value] : json.Entries()) FillIn(value, with);
}

// Without "with" the known tree serves, and copying its top node is enough, since deeper ones are
// copied when they change. With "with" the result depends on the values, so the file is read and
// expanded anew and not kept under its name.
NodePtr Base(const Json& json, int depth) {
  const Json* from = json.Find("from");
  if (!from) return std::make_shared<Node>();
  if (!json.Has("with")) return std::make_shared<Node>(*Load(from->Text(), depth + 1));
  auto base = ReadDataFile(from->Text() + ".json");
  if (!base) return std::make_shared<Node>();
  FillIn(*base, json["with"]);
  NodePtr node = Expand(std::move(*base), from->Text(), depth + 1);
  node->file = from->Text();
  return node;
}

// Load passes a node when Preload has already made the base; otherwise the base is made here.
NodePtr Expand(Json json, const std::string& file, int depth, NodePtr node) {
  if (!node) node = Base(json, depth);
  for (const auto& [key, value] : json.Entries()) {
    if (key == "name" || key == "active") Note(*node, key, file);
    if (key == "name") node->name = value.Text();
    else if (key == "active") node->active = value.Bool();
    else if (key == "survives") node->survives = value.Bool();
    else if (key == "rect") SetRect(*node, value, file);
    else if (key != "from" && key != "with" && key != "set" && key != "swap" && key != "components" &&
             key != "children" && key != "grow" && key != "before" && key != "after" && !key.starts_with('/'))
      MQLogger::LogWarning("an object has no \"" + key + "\" in " + file);
  }
  // Swaps come before "set", and the object's own "grow", "components" and "children" after both.
  // So swaps and settings work on what the base brought and leave those additions alone. AddParts
  // must be last because it is given the JSON itself.
  Swaps swaps;
  for (const auto& [from, to] : json["swap"].Entries()) swaps.push_back({from, to.Text(), file});
  if (!swaps.empty()) SwapIn(node, swaps);
  for (const Swap& swap : swaps)
    if (!swap.found) MQLogger::LogError("there is no " + swap.from + " to swap in " + file);
  for (const auto& [key, value] : json["set"].Entries()) Set(*node, key, value, file);
  Grow(*node, json["grow"], file, depth);
  AddParts(*node, std::move(json), file, depth);
  return node;
}

NodePtr Load(const std::string& name, int depth) {
  NodePtr& known = Known()[name];
  // Preload may have left just the base here. That one carries the file of the base, or none, and
  // so isn't taken for a finished template.
  if (known && known->file == name) return known;
  NodePtr node;
  if (depth > 40) MQLogger::LogError(name + " grows from itself");
  else if (auto json = ReadDataFile(name + ".json")) node = Expand(std::move(*json), name, depth, std::move(known));
  if (!node) node = std::make_shared<Node>();
  node->file = name;
  if (node->name.empty()) node->name = name.substr(name.rfind('/') + 1);
  if (depth <= 40) known = node;
  return node;
}

// Builds one tree. Everything in it gets its place first, so that references may point to what is built later.
class Builder {
 public:
  explicit Builder(const Node& root) { Plan(root, -1); }

  struct Entry {
    const Node* node;
    int parent;
    Handle object;
    std::vector<Handle> parts;
    std::vector<int> children;
  };
  std::deque<Entry> entries;  // thousands: a vector would move them again and again

  // Numbers the tree with parents before their children; State and Place rely on that order. An
  // entry's `parts` match the parts of its node index by index.
  int Plan(const Node& node, int parent) {
    int index = static_cast<int>(entries.size());
    entries.push_back({&node, parent, Handle::Reserve(), {}, {}});
    for (size_t i = 0; i < node.parts.size(); ++i) entries[index].parts.push_back(Handle::Reserve());
    for (const auto& child : node.children) {
      int made = Plan(*child, index);
      entries[index].children.push_back(made);
    }
    return index;
  }

  std::unique_ptr<Component> Make(int index, size_t k) {
    const Node::Part& part = entries[index].node->parts[k];
    Component::Maker maker = Component::FindMaker(part.is);
    if (!maker) {
      MQLogger::LogError("there is no component \"" + part.is + "\" for " + FileOf(index));
      // Nothing will be made for this handle, so it is given back here.
      Handle::Release(entries[index].parts[k]);
      return nullptr;
    }
    Record::Resolver resolver = [this, index](std::string_view path, const std::type_info&) {
      return Resolve(index, path);
    };
    std::unique_ptr<Component> component;
    const Record::Source source = [&] { return part.is + " of " + FileOf(index); };
    try {
      // maker() takes no arguments; the record with the fields and the reserved handle are set up
      // around the call and must live until it returns. If it throws, the error is logged and the
      // caller goes on without this component.
      Record record(part.fields, &resolver, &source);
      Owner::Placing place(entries[index].parts[k]);
      component = maker();
    } catch (...) {
      LogCaught("making " + source(), std::source_location::current());
    }
    return component;
  }

  // A path counts from the root of the template it was written in; what isn't there is looked for further out.
  Handle Resolve(int from, std::string_view text) const {
    size_t colon = text.find(':');
    std::string_view path = text.substr(0, colon), part = colon == text.npos ? "" : text.substr(colon + 1);
    bool near = path.starts_with('.');
    // Each ".." climbs one object: "../icon:Image" starts at the parent and looks there for the
    // child "icon" and its Image. A path that begins with a dot is tried at that one place only.
    for (; path.starts_with("..") && from >= 0; from = entries[from].parent)
      path.remove_prefix(std::min<size_t>(path.size(), 3));
    if (path.starts_with('.')) path.remove_prefix(std::min<size_t>(path.size(), 2));
    for (int at = from; at >= 0; at = near ? -1 : entries[at].parent) {
      // Other paths are tried at the objects that have a file, which are the roots of templates,
      // from the inside out. The topmost counts even without a file. If the object is there but
      // lacks the component, the search goes on outwards as well.
      if (!near && entries[at].node->file.empty() && entries[at].parent >= 0) continue;
      int found = Descend(at, path);
      if (found < 0) continue;
      if (part.empty()) return entries[found].object;
      const auto& parts = entries[found].node->parts;
      if (auto* one = FindPart(parts, part)) return entries[found].parts[one - parts.data()];
    }
    MQLogger::LogError("\"" + std::string(text) + "\" refers to nothing in " + FileOf(from));
    return {};
  }

 private:
  int Descend(int at, std::string_view path) const {
    while (!path.empty()) {
      std::string_view step = path.substr(0, path.find('/'));
      path.remove_prefix(std::min(path.size(), step.size() + 1));
      const auto& children = entries[at].children;
      auto next =
          std::find_if(children.begin(), children.end(), [&](int child) { return entries[child].node->name == step; });
      if (next == children.end()) return -1;
      at = *next;
    }
    return at;
  }
  std::string FileOf(int index) const {
    std::string place = entries[index].node->name;
    for (int at = index; at >= 0; at = entries[at].parent)
      if (!entries[at].node->file.empty()) return place + " (" + entries[at].node->file + ")";
    return place;
  }
};

}  // namespace

void ReadRect(RectTransform& rect, const Json& json, const std::string& where) {
  for (const auto& [key, value] : json.Entries()) {
    auto pair = [&](Vec2 fallback) { return Reading<Vec2>::Read(value, fallback); };
    if (key == "anchors") {
      rect.anchorMin = pair(rect.anchorMin);
      // Two numbers make both anchors the same point; four give the lower and the upper one.
      rect.anchorMax = value.Size() >= 4 ? Vec2(value[2].Double(), value[3].Double()) : rect.anchorMin;
    } else if (key == "pivot") rect.pivot = pair(rect.pivot);
    else if (key == "position") rect.position = pair(rect.position);
    else if (key == "size") rect.size = pair(rect.size);
    else if (key == "scale") rect.scale = pair(rect.scale);
    else if (key == "rotation") rect.rotation = static_cast<float>(value.Double());
    else if (key == "stretch") {  // fills the parent but for these margins
      Insets margin = ReadValue<Insets>(value);
      rect.anchorMin = {0, 0};
      rect.anchorMax = {1, 1};
      // With a pivot of 0.5, a left margin of 10 and a right one of 30, the width is -40 and the
      // position 10 * 0.5 - 30 * 0.5 = -10. In a parent 100 wide that is a width of 60 around 40,
      // so from 10 to 70.
      rect.size = {-margin.left - margin.right, -margin.top - margin.bottom};
      rect.position =
          Vec2{margin.left, margin.bottom} * (Vec2{1, 1} - rect.pivot) - Vec2{margin.right, margin.top} * rect.pivot;
    } else MQLogger::LogWarning("a rectangle has no \"" + key + "\" in " + where);
  }
}

Template::Template(std::string name) : node(Load(name, 0)) {}

Template Template::FromJson(const Json& json, std::string source) {
  auto node = Expand(json, source, 0);
  node->file = std::move(source);
  return Template(std::shared_ptr<const Node>(node));
}

bool Template::Exists(std::string_view name) { return FindAssetFile(std::string(name) + ".json").has_value(); }

// Spreads the work over two calls, to be repeated until it returns true. If the template fills in
// a base through "with", the first call makes that base alone and returns false; the second finds
// it and lets Load finish. Others are loaded in one call.
bool Template::Preload(const std::string& name) {
  NodePtr& known = Known()[name];  // until it is whole, what it grows from
  if (auto json = known ? std::nullopt : ReadDataFile(name + ".json"); json && json->Has("with")) {
    known = Base(*json, 0);
    return false;
  }
  Load(name, 0);
  return true;
}

Object* Template::Build(Object* parent, const std::function<void(Object&)>& prepare) const {
  if (!node) return nullptr;
  Building building(*this);
  // Without a limit of time GoOn finishes in one call.
  building.GoOn(std::numeric_limits<double>::infinity());
  return building.Place(parent, prepare);
}

struct Template::Building::State {
  explicit State(std::shared_ptr<const Node> from) : node(std::move(from)), builder(*node) {
    for (auto& entry : builder.entries) {
      Owner::Placing place(entry.object);
      auto object = std::make_unique<Object>(entry.node->name);
      object->rect = entry.node->rect;
      object->active = entry.node->active;
      object->survives = entry.node->survives;
      // Points to one node but shares ownership of the whole tree, so the tree lives as long as
      // one of its objects holds on to it.
      object->source = std::shared_ptr<const Node>(node, entry.node);
      objects.push_back(object.get());
      if (entry.parent < 0) root = std::move(object);
      else {
        // The parent has a lower index, so its object is there already.
        object->parent = objects[entry.parent];
        objects[entry.parent]->children.push_back(std::move(object));
      }
    }
  }
  ~State() {  // given up
    // Handles of objects before `made` went through Make; those from there on are still reserved
    // and would otherwise not be given back.
    for (; made < objects.size(); ++made) std::ranges::for_each(builder.entries[made].parts, Handle::Release);
  }

  std::shared_ptr<const Node> node;
  Builder builder;
  std::vector<Object*> objects;
  std::unique_ptr<Object> root;
  size_t made = 0;  // so many have their components
};

Template::Building::Building(const Template& from) : state(std::make_unique<State>(from.node)) {}
Template::Building::~Building() = default;

bool Template::Building::GoOn(double seconds) {
  using Clock = std::chrono::steady_clock;
  // The names are bound to the members of State in the order of their declaration, so a change
  // there must be repeated here.
  auto& [node, builder, objects, root, made] = *state;
  const size_t before = made;
  for (auto start = Clock::now(); made < objects.size(); ++made) {
    // At least 32 objects are done per call, so that building gets on even with a limit of 0.
    // `made` remembers where the next call starts.
    if (made >= before + 32 && std::chrono::duration<double>(Clock::now() - start).count() > seconds) return false;
    for (size_t k = 0; k < builder.entries[made].parts.size(); ++k)
      if (auto component = builder.Make(static_cast<int>(made), k)) {
        // The host is set after maker() has returned, so the component's constructor can't count
        // on it here.
        component->host = objects[made];
        objects[made]->components.push_back(std::move(component));
      }
  }
  return true;
}

Object* Template::Building::Place(Object* parent, const std::function<void(Object&)>& prepare) {
  Object* built = state->root.get();
  auto& world = World::Current();
  if (parent) parent->Attach(std::move(state->root));
  else world.AddRoot(std::move(state->root));
  for (Object* object : state->objects) object->shown = object->FindShown();  // from above to below
  // The tree already hangs in its place, but nothing in it has been woken, so `prepare` can still
  // change what the components will find.
  if (prepare) prepare(*built);
  // The components are gathered before the first one wakes, and as references, since one that
  // wakes may destroy another.
  std::vector<Ref<Component>> woken;
  built->Spread(!parent || parent->activeInTree, woken);
  world.Wake(woken);
  return built;
}

// A second grower with the same name replaces the first.
Template::Grows::Grows(const char* name, Grower grower) { Growers()[name] = grower; }

// Templates in use keep their tree, and known ones that grew from this one keep what they took
// over; they must be forgotten too if they are to change.
void Template::Forget(const std::string& name) { Known().erase(name); }
void Template::ForgetAll() { Known().clear(); }
// Nodes made earlier get no notes afterwards, so this has to come before loading.
void Template::KeepOrigins() { keepsOrigins = true; }

}  // namespace engine
