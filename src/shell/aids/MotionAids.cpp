#include "engine/base/Text.h"
#include "engine/motion/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"

// Small things of scenes that move, light up or go by themselves.
namespace shell {
namespace {

// Turns without end. Data: "speed" (degrees a second; above 0: against the clock).
struct Rotator : Component {
  float speed = field("speed", 1.0f);
  void OnFrame() override { Host()->SetRotation(std::fmod(Host()->Rect().rotation + speed * Time().delta, 360.0f)); }
};

// Drifts to a place, again and again from where it stood. Data: "finalPos", "time".
struct BackgroundAnimatedLine : Component {
  Vec2 finalPos = field("finalPos", Vec2{});
  float time = field("time", 30.0f);
  void OnStart() override { MoveLocalTo(Host(), finalPos, time).SetLoops(-1); }
};

// Lights that go out one after the other. Data: "lights", "time" (between two), "fade".
struct GarlandController : Component {
  std::vector<Ref<CanvasGroup>> lights = field("lights");
  float time = field("time", 1.0f), fade = field("fade", 1.0f);
  void OnEnable() override { Blink(); }
  Routine Blink() {
    while (true) {
      for (size_t i = 0; i < lights.size(); ++i) {
        FadeTo(lights[i].Get(), 0, fade).SetEase(Ease::InOutQuad);
        co_await Seconds(time);
        FadeTo(lights[i].Get(), 1, fade).SetEase(Ease::InOutQuad);
      }
      co_await NextFrame();
    }
  }
};

// Others show while it does, or else only then not. Data: "targetObjects", "invertLogic".
struct StateBasedActivator : Component {
  std::vector<Ref<Object>> targetObjects = field("targetObjects");
  bool invertLogic = field("invertLogic", false);
  void OnEnable() override { Switch(!invertLogic); }
  void OnDisable() override { Switch(invertLogic); }
  void Switch(bool on) {
    for (const auto& one : targetObjects)
      if (one) one->SetActive(on);
  }
};

// Two lights run round the edge of their parent, always in opposite corners. Data: "lines" (both), "time" (for a side).
struct ParticleController : Component {
  std::array<Ref<Object>, 2> lines = field("lines");
  float time = field("time", 0.7f), passed = 0;
  void OnFrame() override {
    passed = std::fmod(passed + Time().delta / time, 4.0f);
    Area area = Host()->LocalArea();
    const Vec2 corners[] = {{area.min.x, area.Max().y}, area.Max(), {area.Max().x, area.min.y}, area.min};
    auto side = static_cast<size_t>(passed);
    float way = Eased(Ease::InOutQuad, passed - std::floor(passed));
    for (size_t i = 0; i < lines.size(); ++i) {
      Vec2 from = corners[(side + 2 * i) % 4], to = corners[(side + 2 * i + 1) % 4];
      lines[i]->SetLocalPosition(from + (to - from) * way);
    }
  }
};

// Some words have a look of their own. Data: "styles": {"MAJOR": "title"}, "style" (of all others).
struct TextMaterialChanger : Component {
  std::map<std::string, std::string> styles = field("styles");
  std::string style = field("style"), shown;
  void OnFrame() override {
    auto* text = Get<Text>();
    if (!text || std::exchange(shown, text->GetText()) == text->GetText()) return;
    auto found = std::ranges::find_if(styles, [&](const auto& one) { return Lower(one.first) == Lower(shown); });
    text->SetStyle(found == styles.end() ? style : found->second);
  }
};

const Component::Known<Rotator> rotator("Rotator");
const Component::Known<BackgroundAnimatedLine> line("BackgroundAnimatedLine");
const Component::Known<GarlandController> garland("GarlandController");
const Component::Known<StateBasedActivator> activator("StateBasedActivator");
const Component::Known<ParticleController> edge("ParticleController");
const Component::Known<TextMaterialChanger> material("TextMaterialChanger");

}  // namespace
}  // namespace shell
