/*
 * Binds texts in scene data to C++ methods. Known objects file their methods under a name while
 * the program starts, Read splits a text into target and name, and Run tries the methods of that
 * name until one accepts the target's class.
 */
#include "engine/ui/Action.h"

namespace engine {
namespace {

// Made on first use, because static Known objects in different source files are built in no fixed
// order.
std::multimap<std::string, Action::Call, std::less<>>& Calls() {
  static auto& calls = *new std::multimap<std::string, Action::Call, std::less<>>;
  return calls;
}

const Action::Known setActive("SetActive", &Object::SetActive);
const Action::Known setEnabled("SetEnabled", &Component::SetEnabled);

}  // namespace

void Action::Register(std::string name, Call call) { Calls().emplace(std::move(name), std::move(call)); }

void Action::Run(const Json& given) const {
  Owner* owner = target.Get();
  // Without a target, nothing is run and nothing logged.
  if (!owner) return;
  auto [from, to] = Calls().equal_range(name);
  for (; from != to; ++from)
    if (from->second(*owner, with ? *with : given)) return;
  MQLogger::LogError("nothing there does \"" + name + "\"");
}

// "Path:Class.Operation": the operation follows the last dot.
Action Reading<Action>::Read(const Json& json) {
  Action action;
  std::string text = json.IsObject() ? json["call"].Text() : json.Text();
  if (json.IsObject() && json.Has("with")) action.with = json["with"];
  // "Panel:AnimatedMenu.Toggle" gives the place "Panel:AnimatedMenu" and the name "Toggle".
  size_t dot = text.rfind('.');
  if (dot == text.npos) {
    if (!text.empty()) MQLogger::LogError("\"" + text + "\" names no operation");
    return action;
  }
  action.name = text.substr(dot + 1);
  std::string place = text.substr(0, dot);
  action.target = ReadValue<Ref<Owner>>(Json(place.empty() ? ":" : place));
  return action;
}

Actions Reading<Actions>::Read(const Json& json) {
  Actions actions;
  if (json.IsArray()) actions.list = ReadValue<std::vector<Action>>(json);
  else actions.list.push_back(ReadValue<Action>(json));
  return actions;
}

}  // namespace engine
