#include <fmt/format.h>

#include <cstdio>

#include "core/Analytic.h"
#include "core/names/PageId.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/device/Display.h"
#include "engine/net/Http.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/Mixer.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Preview.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Stage.h"
#include "engine/ui/Toggle.h"
#include "shell/loading/GameLoader.h"
#include "support/Journey.h"
#include "support/LogEar.h"

using namespace shell;

namespace {

std::string Told(const char* name) { return getenv(name) ? getenv(name) : ""; }

struct Client : Journey {
  using Journey::Journey;
  void TestBody() override {}
};

// Taps everything on a page once, and on whatever opens there, and says what came of it: another place, a request, a
// sound, a changed look. What answers nothing is a line "DEAD"; a chosen tab, or the shade behind a question, does so
// rightly.
//   PLACES=Profile,Purchase tools/run tests --gtest_also_run_disabled_tests --gtest_filter='Thorough*' |
//     grep -aE '^(DEAD|FAULT|COVERED|LOADS)'
// SIZE=720x1280, THEME=day, DEMO=1 and SCENE=campaigns make him another player; DEPTH=1 keeps him near the entrance.
// The optimised build ("build fast" of tools/setup) is ten times quicker.
class ThoroughPlayer {
 public:
  void Visit(PageId page) {
    place = page;
    for (std::deque<Way> ways{{}}; !ways.empty(); ways.pop_front()) {
      const Way way = ways.front();
      if (!Arrive(way)) continue;  // it opens only once
      std::string room = Where();
      if (!room.starts_with(NameOf(place))) continue;  // has a visit of its own
      std::vector<std::string> wanted;
      for (const Control& control : Controls())
        if (known.insert(room + control.name).second) wanted.push_back(control.name);
      bool isFresh = true;
      for (const std::string& name : wanted) {
        if (!isFresh && !Arrive(way, wanted)) break;
        auto controls = Controls();
        auto found = std::ranges::find(controls, name, &Control::name);
        isFresh = found == controls.end() || !Try(*found);
        if (!isFresh && way.size() < depth && FindsSomethingNew()) {
          ways.push_back(way);
          ways.back().push_back(name);
        }
      }
    }
  }
  std::string faults;
  int taps = 0;

 private:
  using Way = std::vector<std::string>;
  using Looks = std::unordered_map<const Object*, size_t>;
  struct Control {
    std::string name;
    Ref<Object> object;
    std::optional<Vec2> reached;  // where a finger does
    std::string covered;          // by what, else
  };

  static void Say(const char* what, const std::string& line) {
    std::printf("%s %s\n", what, line.c_str());
    std::fflush(stdout);
  }

  // ---- ways

  void Start() {
    client.reset();
    if (!Told("THEME").empty()) Preview::Set("theme", Told("THEME"));
    int width = 1280, height = 720;
    std::sscanf(Told("SIZE").c_str(), "%dx%d", &width, &height);
    Display::Shared().SetSize({static_cast<float>(width), static_cast<float>(height)});
    standin::Options options{.demo = !Told("DEMO").empty(), .balance = "5000.00", .scene = Told("SCENE")};
    options.log = [this](const std::string& line) { Hear(line); };
    client.emplace(std::move(options));
    Mixer::Shared().Started.Subscribe(&*client->world, [this](const AudioSource& audio) {
      if (!audio.clip.Name().ends_with("Click")) Hear(audio.clip.Name());
    });
    Analytic::Sent.Subscribe(&*client->world, [this](const AnalyticEvent& event) { Hear(event.name); });
    EXPECT_TRUE(client->ArrivesInLobby());
    Breathe(1.5f);
    isWorn = false;
  }
  bool Arrive(const Way& way, const Way& expected = {}) {
    if (client && !isWorn && client->world->SceneName() == "MainScene" && Walks(way)) {
      auto there = Controls();
      if (std::ranges::all_of(expected,
                              [&](const auto& name) { return std::ranges::count(there, name, &Control::name) > 0; }))
        return true;
    }
    Start();
    return Walks(way);
  }
  bool Walks(const Way& way) {
    restless.clear();
    if (!client->PageIs(PageId::GameSelector)) {
      OpenPageAnyway(PageId::GameSelector);
      Breathe(1);
    }
    for (int i = 0; i < 8 && client->Popup(); ++i) {
      auto* popups = GetController<services::IPopupManager>();
      popups->HidePopup(popups->CurrentPopup());
      Breathe(1);
    }
    if (place != PageId::GameSelector) OpenPage(place);
    Settle();
    for (const std::string& step : way) {
      auto controls = Controls();
      auto found = std::ranges::find(controls, step, &Control::name);
      if (found == controls.end() || !BringIntoView(*found)) return false;
      Touch::Current().Tap(*found->reached);
      Settle();
    }
    return true;
  }
  std::string Where() const {
    auto* navigator = GetController<IPageNavigator>();
    if (!navigator) return "nowhere";
    std::string text = NameOf(navigator->VisiblePageId()) + "/" + NameOf(navigator->CurrentSubPageId());
    return client->Popup() ? text + " + " + client->Popup()->Host()->Name() : text;
  }

  // ---- time

  void Breathe(float seconds) {
    for (float passed = 0; passed < seconds; passed += 1.0f / 30) {
      client->world->Step(1.0f / 30);
      std::this_thread::sleep_for(std::chrono::microseconds(200));
    }
  }
  void Settle() {
    Breathe(1);
    for (int i = 0; i < 24 && IsLoading(); ++i) Breathe(0.5f);  // 12 s
    Breathe(0.5f);
  }
  bool IsLoading() const {
    auto* loader = GetController<GameLoader>();
    bool found = loader && loader->IsActive();
    Walk([&](const Object& object) {
      for (Component* component : object.Components())
        found |= Component::NameOfClass(*component) == "CircularAlphaAnimation" && IsPartlyVisible(&object);
    });
    return found;
  }

  // ---- what can be tapped

  void Walk(const std::function<void(const Object&)>& visit) const {
    std::function<void(const Object&)> down = [&](const Object& object) {
      if (!object.IsActive() || !object.IsShown()) return;
      visit(object);
      for (int i = 0; Object* child = object.ChildAt(i); ++i) down(*child);
    };
    for (Object* root : client->world->Roots()) down(*root);
  }
  static bool Hears(const Object& object) {
    bool hears = false;
    for (Component* component : object.Components()) {
      if (!component->IsActive()) continue;
      if (auto* control = dynamic_cast<Selectable*>(component); control && !control->IsInteractable()) return false;
      bool moves = dynamic_cast<ScrollView*>(component) || dynamic_cast<Scrollbar*>(component);
      hears |= dynamic_cast<IPointerClick*>(component) || (!moves && dynamic_cast<IPointerDown*>(component));
    }
    return hears;
  }
  static void Reach(Control& control) {
    control.reached.reset();
    control.covered.clear();
    Object* object = control.object;
    if (!object) return;
    Area area = object->LocalArea(), screen{{1, 1}, Stage::Current().ToPlace(Display::Shared().Size()) - Vec2{2, 2}};
    for (Vec2 part : {Vec2{0.5f, 0.5f},
                      {0.3f, 0.5f},
                      {0.7f, 0.5f},
                      {0.5f, 0.25f},
                      {0.5f, 0.75f},
                      {0.1f, 0.5f},
                      {0.9f, 0.5f},
                      {0.5f, 0.08f},
                      {0.5f, 0.92f}}) {
      Vec2 at = object->World()(area.min + area.size * part);
      if (!screen.Contains(at)) continue;
      Graphic* top = Stage::Current().At(at);
      const Object* taker = top ? top->Host() : nullptr;
      while (taker && !Hears(*taker)) taker = taker->Parent();
      if (taker == object) return void(control.reached = at);
      if (control.covered.empty()) control.covered = top ? top->Host()->Path() : "nothing";
    }
  }
  std::vector<Control> Controls() const {
    std::vector<Control> all;
    std::map<std::string, int> seen;
    Component* popup = client->Popup();
    auto* navigator = GetController<IPageNavigator>();
    auto* above = navigator ? dynamic_cast<Component*>(navigator->CurrentOverlappedPage()) : nullptr;
    Walk([&](const Object& object) {
      if (!Hears(object)) return;
      std::string path = object.Path();
      int number = seen[path]++;
      if (number >= (path.find("LobbyTile") != path.npos ? 1 : 7)) return;  // of a long list the first rows tell enough
      Control control{number ? fmt::format("{}#{}", path, number) : path, const_cast<Object*>(&object)};
      Reach(control);
      bool isBehind = (popup && !object.IsBelow(popup->Host())) || (above && !object.IsBelow(above->Host())) ||
                      path.find("/Menu/Panel") != path.npos || path.find("Popups/Dark") != path.npos;
      if (control.reached || !isBehind) all.push_back(control);
    });
    return all;
  }
  bool FindsSomethingNew() const {
    std::string room = Where();
    return std::ranges::any_of(Controls(),
                               [&](const Control& one) { return one.reached && !known.contains(room + one.name); });
  }
  // Lists are moved until it stands in their middle.
  bool BringIntoView(Control& control) {
    if (control.reached) return true;
    for (Object* above = control.object ? control.object->Parent() : nullptr; above; above = above->Parent()) {
      auto* view = above->Get<ScrollView>();
      if (!view || !view->Content() || !control.object->IsBelow(view->Content())) continue;
      Vec2 by = view->Viewport()->WorldCenter() - control.object->WorldCenter();
      view->Content()->SetWorldPosition(view->Content()->WorldPosition() +
                                        by * Vec2{view->horizontal ? 1.0f : 0.0f, view->vertical ? 1.0f : 0.0f});
    }
    Breathe(0.7f);
    Reach(control);
    return control.reached.has_value();
  }

  // ---- what comes of it

  void Hear(std::string sign) {
    std::lock_guard lock(guard);
    signs.insert(std::move(sign));
  }
  Looks See() const {
    Looks looks;
    Walk([&](const Object& object) {
      size_t hash = 0;
      auto mix = [&](size_t more) { hash = hash * 1099511628211ull + more + 1; };
      auto number = [&](float value) { mix(static_cast<size_t>(std::lround(value))); };
      for (Component* component : object.Components()) {
        auto* graphic = dynamic_cast<Graphic*>(component);
        if (!graphic || !graphic->IsEnabled() || graphic->GetColor().a <= 0.01f) continue;
        Color color = graphic->GetColor();
        for (float part : {color.r, color.g, color.b, color.a}) number(part * 60);
        if (auto* text = dynamic_cast<Text*>(graphic)) mix(std::hash<std::string>{}(text->GetText()));
        if (auto* image = dynamic_cast<Image*>(graphic)) {
          mix(std::hash<const void*>{}(image->GetPicture().get()));
          number(image->GetFill() * 100);
        }
      }
      if (!hash || !IsPartlyVisible(&object)) return;
      Vec2 center = object.WorldCenter(), size = object.Size();
      for (float part : {center.x, center.y, size.x, size.y, object.World().a * 40, object.World().b * 40})
        number(part);
      looks[&object] = hash;
    });
    return looks;
  }
  static std::set<const Object*> Difference(const Looks& a, const Looks& b) {
    std::set<const Object*> all;
    for (auto& [object, look] : a)
      if (auto found = b.find(object); found == b.end() || found->second != look) all.insert(object);
    for (auto& [object, look] : b)
      if (!a.contains(object)) all.insert(object);
    return all;
  }

  // True: the client is no longer as it was.
  bool Try(Control control) {
    std::string room = Where(), line = room + " | " + control.name;
    if (!BringIntoView(control)) {
      if (!control.covered.empty()) Say("COVERED", line + " | " + control.covered);
      return false;
    }
    Looks before = See();
    for (int i = restless.empty() ? 6 : 0; i > 0; --i) {  // what moves by itself doesn't count
      Breathe(0.2f);
      Looks now = See();
      restless.merge(Difference(before, now));
      before = std::move(now);
    }
    restless.insert(nullptr);
    std::set<const Object*> own, changed;  // its pressed look doesn't count either
    for (auto& [object, look] : before)
      if (object->IsBelow(control.object)) own.insert(object);
    {
      std::lock_guard lock(guard);
      signs.clear();
    }
    LogEar ear([this](const LogLine& said) {
      if (said.type != LogType::Log && said.type != LogType::Warning) Hear("FAULT " + said.text);
    });
    ++taps;
    Touch::Current().Tap(*control.reached);
    auto look = [&](bool withOwn) {
      for (const Object* object : Difference(before, See()))
        if (!restless.contains(object) && (withOwn || !own.contains(object))) changed.insert(object);
      auto* field = control.object ? control.object->Get<InputField>() : nullptr;
      if (field && field->IsFocused()) Hear("writes");
    };
    for (int i = 0; i < 8; ++i) {
      Breathe(0.2f);
      look(false);
    }
    Touch::Current().Move({-100, -100});
    Breathe(0.5f);
    for (int i = 0; i < 100 && Http::Shared().InFlight() > 0; ++i) Breathe(0.03f);
    look(true);
    if (IsLoading()) Settle();
    if (IsLoading()) Say("LOADS", line);
    std::string there = Where(), effect;
    if (there != room) effect += " " + there;
    if (!changed.empty()) effect += fmt::format(" {} change", changed.size());
    bool isChanged = !effect.empty();
    std::lock_guard lock(guard);
    for (const std::string& sign : signs) {
      effect += " " + sign.substr(0, 80);
      if (sign.starts_with("FAULT ")) {
        Say("FAULT", line + " | " + sign);
        faults += line + " | " + sign + "\n";
      }
      isWorn |= sign.starts_with("POST ") || sign.starts_with("PATCH ");
    }
    isWorn |= client->world->SceneName() != "MainScene" || (control.object && control.object->Get<Toggle>());
    Say(effect.empty() ? "DEAD" : "ok", line + " |" + effect);
    return isChanged || isWorn;
  }

  std::mutex guard;
  std::set<std::string> signs, known;
  std::set<const Object*> restless;
  PageId place = PageId::GameSelector;
  size_t depth = Told("DEPTH").empty() ? 3 : static_cast<size_t>(std::atoi(Told("DEPTH").c_str()));
  bool isWorn = false;  // something happened that only a new start takes back
  std::optional<Client> client;
};

}  // namespace

TEST(ThoroughPlayer, DISABLED_TapsEverythingOnce) {
  ThoroughPlayer player;
  for (const std::string& name : Split(Told("PLACES").empty() ? "GameSelector" : Told("PLACES"), ","))
    player.Visit(*ParseEnum<PageId>(name));
  EXPECT_GT(player.taps, 0);
  EXPECT_EQ(player.faults, "");
}
