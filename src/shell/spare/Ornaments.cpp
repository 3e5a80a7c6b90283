#include "engine/base/Text.h"
#include "engine/motion/TweenAnimation.h"
#include "engine/ui/Action.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"

// Small things of scenes that move, light up or go by themselves. No page uses them yet.
namespace shell {
namespace {

// Turns without end. Data: "speed" (degrees a second; above 0: against the clock).
struct Rotator : Component {
  float speed = field("speed", 1.0f);
  void OnFrame() override { Host()->SetRotation(std::fmod(Host()->Rect().rotation + speed * Time().delta, 360.0f)); }
};

// Drifts to a place, again and again from where it stood.
struct BackgroundAnimatedLine : Component {
  Vec2 finalPos = field("finalPos", Vec2{});
  float time = field("time", 30.0f);
  void OnStart() override { MoveLocalTo(Host(), finalPos, time).SetLoops(-1); }
};

// Lights that go out one after the other. "time": between two.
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

// Everything below it moves while it shows, and a bar fills. "id": of the motions.
struct TweenSwitcher : Component {
  Ref<Slider> slider = field("slider");
  float fillDuration = field("fillDuration", 2.0f);
  std::string id = field("id", "show");
  void OnEnable() override {
    for (auto* one : GetAllBelow<TweenAnimation>())
      if (one->Has(id)) one->Play(id);
    if (slider) TweenValue(slider.Get(), 0, 1, fillDuration, [this](float part) { slider->SetValue(part); });
  }
  void OnDisable() override {
    for (auto* one : GetAllBelow<TweenAnimation>(Inactive::Include)) one->StopAll();
  }
};

// Moves while a finger holds it, and back. Data: "tweenObj" (its motion "press").
struct TweenEventActivator : Component, IPointerDown, IPointerUp {
  Ref<TweenAnimation> tweenObj = field("tweenObj");
  void OnPointerDown(PointerEvent&) override { tweenObj->Play("press"); }
  void OnPointerUp(PointerEvent&) override { tweenObj->PlayBackwards("press"); }
};

// Its children lie round it like the sectors of a wheel.
struct WheelSectors : Component {
  void OnStart() override {
    for (int i = 0, count = Host()->ChildCount(); i < count; ++i)
      Host()->ChildAt(i)->SetRotation(-360.0f * static_cast<float>(i) / static_cast<float>(count));
  }
};

const Component::Known<Rotator> rotator;
const Component::Known<BackgroundAnimatedLine> line;
const Component::Known<GarlandController> garland;
const Component::Known<TextMaterialChanger> material;
const Component::Known<TweenSwitcher> switcher;
const Component::Known<TweenEventActivator> held;
const Component::Known<WheelSectors> sectors;

}  // namespace
}  // namespace shell
