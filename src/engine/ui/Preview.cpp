/*
 * Opens something by its name for a preview and applies named settings. Constructing a Known or a
 * Setting registers a function in a shared map, and Open and Set look there. Open tries a scene
 * first, then the registered openers, then a bare template, and returns false if none fits.
 */
#include "engine/ui/Preview.h"

#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"

namespace engine {
namespace {

std::map<std::string, Preview::Opener>& Openers() {
  // Created on first use and never destroyed, so that static objects elsewhere can register in
  // whatever order they are constructed.
  static auto& openers = *new std::map<std::string, Preview::Opener>;
  return openers;
}
std::map<std::string, std::function<void(const std::string&)>>& Settings() {
  static auto& settings = *new std::map<std::string, std::function<void(const std::string&)>>;
  return settings;
}
std::function<bool()>& Condition() {
  static auto& condition = *new std::function<bool()>;
  return condition;
}

// A template that is no screen of its own is shown on a plain one.
void ShowTemplate(const std::string& name) {
  Object* screen = Object::New("Screen", nullptr);
  screen->Add<Canvas>();
  screen->Add<Image>()->SetGradient(Color::Parse("#2B0F57"), Color::Parse("#120726"));
  Template(name).Build(screen)->SetActive(true);
}

}  // namespace

// Registering the same kind again replaces the earlier opener.
Preview::Known::Known(const char* kind, Opener opener) { Openers()[kind] = std::move(opener); }
Preview::Setting::Setting(const char* name, std::function<void(const std::string&)> set) {
  Settings()[name] = std::move(set);
}

bool Preview::Set(const std::string& name, const std::string& value) {
  auto found = Settings().find(name);
  if (found == Settings().end()) return false;
  found->second(value);
  return true;
}

void Preview::OpensWhen(std::function<bool()> isThere) { Condition() = std::move(isThere); }
// Without a condition it counts as open.
bool Preview::IsOpen() { return !Condition() || Condition()(); }

bool Preview::Open(const std::string& name) {
  if (Template::Exists("scenes/" + name)) {
    World::Current().LoadScene(name);
    return true;
  }
  // Openers are asked in the alphabetical order of their kinds, and the first to return true ends
  // the search.
  for (auto& [kind, open] : Openers())
    if (open(name)) return true;
  if (!Template::Exists(name)) return false;
  ShowTemplate(name);
  return true;
}

}  // namespace engine
