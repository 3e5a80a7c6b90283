#include "shell/helpers/MotionHelpers.h"

#include "engine/motion/TweenAnimation.h"
#include "engine/ui/Action.h"

// Small things of scenes that move, light up or go by themselves.
namespace shell {
namespace {

// Others show while it does, or else only then not.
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

// Two lights run round the edge of their parent, always in opposite corners. Data: "lines" (both), "time" (for a side;
// 0: they stay in their corners).
struct ParticleController : Component {
  std::array<Ref<Object>, 2> lines = field("lines");
  float time = field("time", 0.7f), passed = 0;
  void OnFrame() override {
    if (time > 0) passed = std::fmod(passed + Time().delta / time, 4.0f);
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

const Component::Known<CustomFxActivator> effects;
const Action::Known playParticles("PlayParticles", &CustomFxActivator::PlayParticles);
const Action::Known stopParticles("StopParticles", &CustomFxActivator::StopParticles);
const Component::Known<StateBasedActivator> activator;
const Component::Known<ParticleController> edge;

}  // namespace

void CustomFxActivator::Switch(bool on) {
  if (auto* group = fxCanvasGroup ? fxCanvasGroup.Get() : Get<CanvasGroup>()) group->SetAlpha(on ? 1 : 0);
  for (auto* one : GetAllBelow<Particles>(Inactive::Include))
    if (on) one->Play();
    else one->Stop();
}

}  // namespace shell
